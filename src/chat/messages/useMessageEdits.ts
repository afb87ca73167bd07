import { useCallback } from 'react';
import { create } from 'zustand';
import { failureText } from '@/core/api/failureText';
import { keepTexts, keptText, store } from '@/core/state/keptTexts';
import { withEntry } from '@/core/state/records';
import { guardWork } from '@/core/ui/unsavedWork';
import type { MessageRecord } from '@/core/wire/messages';
import { tooLong } from '../composer/tooLong';

export interface MessageEdit {
  /** As the message was when the edit began. */
  original: string;
  text: string;
  /** Why the last attempt to save was refused. */
  error?: string;
}

type Edits = Readonly<Record<number, MessageEdit>>;

/** By place and message. They outlive the view, so that leaving a channel in the middle of an edit loses nothing. */
const useEditsStore = create<Readonly<Record<string, Edits>>>()(() => ({}));
/** Changes by place and message, until the server has them. */
const underway = new Map<string, { place: string; id: number; edit: MessageEdit }>();

const isChanged = ({ text, original }: MessageEdit) => text !== original;

// Phones end a page that is out of sight, and ask nobody.
const editsIn = (place: string) => `edits in ${place}`;
keepTexts(
  () =>
    Object.entries(useEditsStore.getState()).map(([place, edits]) => {
      const sent = [...underway.values()].filter((change) => change.place === place);
      const changed = Object.entries(edits).filter(([, edit]) => isChanged(edit));
      const kept = [...sent.map(({ id, edit }) => [id, edit]), ...changed];
      return [editsIn(place), kept.length > 0 ? JSON.stringify(Object.fromEntries(kept)) : ''];
    }),
  () => underway.size > 0,
);
/**
 * Those that were just asked for or refused, until their box has asked for the keyboard. Rows leave the page when they
 * are scrolled away, and a box that comes back does not ask again.
 */
export const newEdits = new WeakSet<MessageEdit>();
/** The same as an earlier page has left them. */
const left = new Map<string, Edits>();
function openIn(place: string, all = useEditsStore.getState()): Edits {
  if (!left.has(place)) left.set(place, JSON.parse(keptText(editsIn(place)) || '{}'));
  return all[place] ?? (left.get(place) as Edits);
}

guardWork(
  () =>
    underway.size > 0 ||
    Object.values(useEditsStore.getState()).some((edits) => Object.values(edits).some(isChanged)),
);

/** What messages of a place are being changed to, and nobody has saved. */
export const unsavedEdits = (place: string): string[] =>
  Object.values(openIn(place))
    .filter(isChanged)
    .map(({ text }) => text.trim());

/** The messages of a place that are being edited, each in its own box. */
export function useMessageEdits(place: string, save: (messageId: number, content: string) => Promise<void>) {
  const edits = useEditsStore((state) => openIn(place, state));

  const change = useCallback(
    (update: (edits: Edits) => Edits) =>
      useEditsStore.setState((state) => withEntry(state, place, update(openIn(place, state)))),
    [place],
  );
  /** Tells whether it was still open: a call's chat may show the same one over the conversation. */
  const end = (id: number): boolean => {
    const wasOpen = id in openIn(place);
    change(({ [id]: _ended, ...others }) => others);
    // A copy of this tab, or the page after a crash, would go on with it.
    store();
    return wasOpen;
  };
  const keyOf = (id: number) => `${place} ${id}`;

  return {
    edits,
    start({ id, content }: MessageRecord) {
      const text = underway.get(keyOf(id))?.edit.text ?? content;
      change((open) => {
        // Also into a box that is open already: whoever has gone on to the next message would post the change there.
        const begun = { ...(open[id] ?? { original: text, text }) };
        newEdits.add(begun);
        // Boxes that were opened and left as they were close by themselves.
        const others = Object.entries(open).filter(([, edit]) => isChanged(edit));
        return { ...Object.fromEntries(others), [id]: begun };
      });
    },
    write: (id: number, text: string) =>
      change((open) => (open[id] ? { ...open, [id]: { ...open[id], text } } : open)),
    cancel: end,
    /** An earlier page may have ended between a change and the answer. Whoever writes on in its words keeps them. */
    hasArrived: ({ id, content }: MessageRecord) =>
      edits[id]?.text === content && edits[id] === left.get(place)?.[id],
    /** The box closes at once, and comes back when the server refuses the change. */
    async save({ id, content: current }: MessageRecord, onClose?: () => void): Promise<void> {
      const edit = openIn(place)[id];
      if (!edit) return;
      const content = edit.text.trim();
      const isKnown = current === edit.original || underway.has(keyOf(id));
      if (isChanged(edit) && content !== current && !isKnown) {
        const error = 'It has been changed elsewhere. Save again to replace that, or cancel to see it.';
        return change((open) => ({ ...open, [id]: { ...edit, original: current, error } }));
      }
      const error = isChanged(edit) && tooLong(content);
      if (error) return change((open) => ({ ...open, [id]: { ...edit, error } }));
      end(id);
      onClose?.();
      if (!content || content === edit.original) return;
      const sent = { place, id, edit: { original: edit.original, text: content } };
      underway.set(keyOf(id), sent);
      try {
        await save(id, content);
      } catch (error) {
        const { original } = sent.edit;
        const newer = underway.get(keyOf(id));
        // Its writer has changed the message again since. These words are out of date, and it never got them.
        if (newer !== sent) {
          if (newer) newer.edit.original = original;
          return;
        }
        const refused = { original, error: failureText(error, 'The change was not saved.') };
        // Whatever has been begun since then goes on from these words.
        change((open) => {
          const back = { ...(open[id] ?? edit), ...refused };
          newEdits.add(back);
          return { ...open, [id]: back };
        });
      } finally {
        if (underway.get(keyOf(id)) === sent) underway.delete(keyOf(id));
      }
    },
  };
}
