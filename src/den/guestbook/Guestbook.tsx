/*
 * Shows one Den's notes in a side panel with a form for leaving another, made of text, a gift or
 * both. The draft is kept per owner, while the list comes from `useDenList`. Sending goes through
 * `run`, `addTraced` and `addOnce`, which share the test in `isThis` for recognising the new note.
 * Removing goes through the same `run`, so its `busy` flag disables the send button and the remove
 * buttons together.
 */
import { X } from 'lucide-react';
import type { FormEvent } from 'react';
import { api } from '@/core/api/api';
import { GUESTBOOK_GIFTS } from '@/core/den/guestbookGifts';
import { addOnce } from '@/core/messages/addOnce';
import { addTraced, useArrivedWords } from '@/core/messages/arrivals';
import { useKeptText } from '@/core/state/useKeptText';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { IconButton } from '@/core/ui/IconButton';
import { isSecondClick } from '@/core/ui/secondPress';
import { sendNoHalf } from '@/core/ui/sendNoHalf';
import { settleMoved } from '@/core/ui/settleMoved';
import type { DenNote } from '@/core/wire/rooms';
import { SidePanel } from '@/visit/SidePanel';
import { useDenList } from '../useDenList';
import styles from './Guestbook.module.css';

const MAX_NOTE = 140;
const FAILED = 'Something went wrong.';

interface GuestbookProps {
  ownerId: string;
  /** Grows when somebody changed the notes. */
  version: number;
  onClose: () => void;
}

/** Notes and small gifts that visitors leave in a Den. */
export function Guestbook({ ownerId, version, onClose }: GuestbookProps) {
  // The draft, the action and the tracing share this key. It holds the owner's id, so what is
  // typed for one Den does not turn up in another.
  const place = `guestbook ${ownerId}`;
  const [text, setText] = useKeptText(place);
  const [chosen, choose] = useKeptText(`gift for ${ownerId}`);
  // A kept choice that is not among the gifts on offer counts as none, so what gets sent is a
  // listed gift or null.
  const gift = GUESTBOOK_GIFTS.find((one) => one === chosen) ?? null;
  const { busy, error, run } = useAction(place);
  const book = useDenList(() => api.denNotes(ownerId), version);
  // The draft is compared trimmed: “ hi ” without a gift matches the person's own note “hi” whose
  // gift is null. The same words with another gift are another note.
  const isThis = (note: DenNote) => note.mine && note.text === text.trim() && note.gift === gift;
  // Unlike the end of `leave`, this empties both fields without comparing them to what was sent.
  useArrivedWords(place, book.value?.notes, isThis, () => {
    setText('');
    choose('');
  });

  async function leave(event: FormEvent) {
    event.preventDefault();
    // This closes over the text, gift and `isThis` of the render that was submitted, so typing on
    // does not change what is sent or looked for.
    const leaveNote = () =>
      addTraced(place, book.value?.notes, () =>
        addOnce(() => api.addDenNote(ownerId, text, gift), {
          known: book.value?.notes,
          // Unwrapped to the bare array, the same shape as `known`.
          load: async () => (await api.denNotes(ownerId)).notes,
          isThis,
        }),
      );
    const done = await run(leaveNote, FAILED, 'Your guestbook note was not saved');
    // After a failure the draft stays as it is, ready for another try.
    if (!done) return;
    // What was typed meanwhile stays.
    setText((now) => (now === text ? '' : now));
    // The gift is compared apart from the text, so changing just one of them while the request
    // runs keeps that one and still clears the other.
    choose((now) => (now === chosen ? '' : now));
  }

  return (
    <SidePanel
      label="Guestbook"
      closeLabel="Close guestbook"
      onClose={onClose}
      header={
        <>
          <small>GUESTBOOK</small>
          <h2>Notes and gifts</h2>
          <p>Leave something small for the room.</p>
        </>
      }
    >
      <form className={styles.form} onSubmit={leave}>
        <span className="input">
          <input
            placeholder="Write a note…"
            aria-label="Note"
            maxLength={MAX_NOTE}
            autoComplete="off"
            value={text}
            onChange={(event) => setText(event.target.value)}
            onKeyDown={sendNoHalf}
          />
        </span>
        <Button variant="primary" type="submit" disabled={busy || (!text.trim() && !gift)}>
          Leave it
        </Button>
        <fieldset className={styles.gifts} aria-label="Gift">
          {GUESTBOOK_GIFTS.map((one) => (
            <button
              key={one}
              type="button"
              aria-pressed={one === gift}
              onClick={() => choose(one === gift ? '' : one)}
            >
              {one}
            </button>
          ))}
        </fieldset>
      </form>
      <ul ref={settleMoved} className={styles.notes}>
        {!book.value ? (
          !book.failed && <li className={styles.none}>Loading…</li>
        ) : book.value.notes.length === 0 ? (
          <li className={styles.none}>Nothing here yet. Be the first.</li>
        ) : (
          book.value.notes.map((note) => (
            <li key={note.id}>
              <span className={styles.gift} aria-hidden>
                {note.gift ?? '💬'}
              </span>
              <p title={note.text || undefined}>
                <b>{note.authorName}</b>
                {note.text ? `: ${note.text}` : ' left a gift'}
              </p>
              {(book.value?.canModerate || note.mine) && (
                <IconButton
                  size="s"
                  icon={<X />}
                  label="Remove entry"
                  title="Remove"
                  disabled={busy}
                  // The next note comes in the place of the one that has gone.
                  onClick={() =>
                    isSecondClick() ||
                    void run(() => api.deleteDenNote(ownerId, note.id), FAILED, 'The note was not removed')
                  }
                />
              )}
            </li>
          ))
        )}
      </ul>
      {(error || book.failed) && (
        <ErrorNote className={styles.error}>{error ?? 'Could not load the guestbook.'}</ErrorNote>
      )}
    </SidePanel>
  );
}
