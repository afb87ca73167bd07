import { useCallback } from 'react';
import { create } from 'zustand';
import { failureText } from '@/core/api/failureText';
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
const NONE: Edits = {};

const isChanged = ({ text, original }: MessageEdit) => text !== original;
guardWork(() =>
  Object.values(useEditsStore.getState()).some((edits) => Object.values(edits).some(isChanged)),
);

/** The messages of a place that are being edited, each in its own box. */
export function useMessageEdits(place: string, save: (messageId: number, content: string) => Promise<void>) {
  const edits = useEditsStore((state) => state[place]) ?? NONE;

  const change = useCallback(
    (update: (edits: Edits) => Edits) =>
      useEditsStore.setState((state) => withEntry(state, place, update(state[place] ?? NONE))),
    [place],
  );
  const end = (id: number) => change(({ [id]: _ended, ...others }) => others);

  return {
    edits,
    start({ id, content }: MessageRecord) {
      change((open) => ({
        // Boxes that were opened and left as they were close by themselves.
        ...Object.fromEntries(Object.entries(open).filter(([, edit]) => isChanged(edit))),
        [id]: open[id] ?? { original: content, text: content },
      }));
    },
    write: (id: number, text: string) =>
      change((open) => (open[id] ? { ...open, [id]: { ...open[id], text } } : open)),
    cancel: end,
    /** The box closes at once, and comes back when the server refuses the change. */
    async save({ id, content: current }: MessageRecord): Promise<void> {
      const edit = useEditsStore.getState()[place]?.[id];
      if (!edit) return;
      const content = edit.text.trim();
      if (isChanged(edit) && content !== current && current !== edit.original) {
        const error = 'It has been changed elsewhere. Save again to replace that, or cancel to see it.';
        return change((open) => ({ ...open, [id]: { ...edit, original: current, error } }));
      }
      end(id);
      if (!content || content === edit.original) return;
      try {
        const refusal = tooLong(content);
        if (refusal) throw new Error(refusal);
        await save(id, content);
      } catch (error) {
        const refused = { ...edit, error: failureText(error, 'The change was not saved.') };
        // Whatever has been begun since then is newer.
        change((open) => (open[id] ? open : { ...open, [id]: refused }));
      }
    },
  };
}
