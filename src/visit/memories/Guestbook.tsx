/*
 * Draws the guestbook's notes and the form that adds one, as two components that take the same
 * props and that the panel places apart. Deleting and signing both go through `actions.run`, which
 * gets the request and the words for its failure, and both are blocked while `isBusy` is set. The
 * note being written is kept under a name made from the room's id.
 */
import { X } from 'lucide-react';
import type { FormEvent } from 'react';
import { api } from '@/core/api/api';
import { addOnce } from '@/core/messages/addOnce';
import { addTraced, useArrivedWords } from '@/core/messages/arrivals';
import { useKeptText } from '@/core/state/useKeptText';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { sendNoHalf } from '@/core/ui/sendNoHalf';
import { settleMoved } from '@/core/ui/settleMoved';
import type { RoomMemory } from '@/core/wire/rooms';
import { formatMemoryAge } from './formatMemoryAge';
import styles from './MemoriesPanel.module.css';
import type { MemoryActions } from './useMemories';

interface GuestbookProps {
  /** Undefined until they are loaded. */
  notes: RoomMemory[] | undefined;
  roomId: string;
  userId: string | undefined;
  canModerate: boolean;
  actions: MemoryActions;
}

/**
 * While `notes` is undefined, neither a count nor the line for an empty guestbook appears; that
 * line needs a loaded list of length 0.
 */
export function Guestbook({ notes, roomId, userId, canModerate, actions }: GuestbookProps) {
  return (
    <section>
      <h3>
        Guestbook <span>{notes?.length}</span>
      </h3>
      {notes?.length === 0 && (
        <p className={styles.empty}>
          <b aria-hidden>✍️</b> No notes yet. Be the first to sign.
        </p>
      )}
      <ul ref={settleMoved} className={styles.notes}>
        {notes?.map(({ id, authorId, authorName, text, createdAt }) => (
          <li key={id}>
            <i aria-hidden>{[...authorName][0]?.toUpperCase()}</i>
            <div>
              <b>{authorName}</b> <time dateTime={createdAt}>{formatMemoryAge(createdAt)}</time>
              <p dir="auto">{text}</p>
            </div>
            {(canModerate || authorId === userId) && (
              <IconButton
                icon={<X />}
                label="Delete note"
                size="s"
                disabled={actions.isBusy}
                onClick={() =>
                  actions.run(() => api.deleteMemory(roomId, String(id)), 'The note was not deleted')
                }
              />
            )}
          </li>
        ))}
      </ul>
    </section>
  );
}

export function SignForm({ notes, roomId, userId, actions }: GuestbookProps) {
  // Holds the room's id, so that a note begun in one room does not turn up in another's field.
  const place = `room guestbook ${roomId}`;
  const [note, setNote] = useKeptText(place);
  // The form knows no id for the note it sends, so it recognises it by author and text. The text
  // is trimmed just as it is when sent: " Hi " in the field matches a stored "Hi".
  const isThis = (one: RoomMemory) => one.authorId === userId && one.text === note.trim();
  // Uses the same place and the same check as the signing below; both must stay alike for the two
  // to mean the same note.
  useArrivedWords(place, notes, isThis, () => setNote(''));

  async function sign(event: FormEvent) {
    event.preventDefault();
    // Repeats the button's own condition, since a submit event on the form need not come from the
    // button.
    if (!note.trim() || actions.isBusy) return;
    // `note` remains the text as it was on submitting. The field is compared with it afterwards:
    // "Hi" is cleared if still "Hi", but stays once it has become "Hi there".
    const isSigned = await actions.run(
      () =>
        addTraced(place, notes, () =>
          addOnce(() => api.addMemory(roomId, { text: note.trim() }), {
            known: notes,
            // Asks the server anew, as `notes` is only what the panel had when the form was
            // submitted.
            load: async () => (await api.memories(roomId)).notes,
            isThis,
          }),
        ),
      'Your guestbook note was not saved',
    );
    // What was written meanwhile is another note.
    if (isSigned) setNote((now) => (now === note ? '' : now));
  }
  return (
    <form className={styles.sign} onSubmit={sign}>
      <span className="input">
        <input
          aria-label="Guestbook note"
          placeholder="Leave a note for the host..."
          maxLength={200}
          autoComplete="off"
          value={note}
          onChange={(event) => setNote(event.target.value)}
          onKeyDown={sendNoHalf}
        />
      </span>
      <Button type="submit" disabled={!note.trim() || actions.isBusy}>
        Sign
      </Button>
    </form>
  );
}
