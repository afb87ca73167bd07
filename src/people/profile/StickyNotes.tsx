/*
 * Shows the sticky notes on a profile, lets their authors and moderators remove them, and offers a
 * form for a new one where that is allowed. Adding and removing both go through `change`, which
 * performs the request, reloads the extras and reports failures, so the list shown is the one that
 * comes back through the `extras` prop. The form keeps its text and colour under names derived
 * from the user id, so a draft outlasts the form being unmounted.
 */
import { X } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { addOnce } from '@/core/messages/addOnce';
import { addTraced, useArrivedWords } from '@/core/messages/arrivals';
import { useKeptText } from '@/core/state/useKeptText';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { useAction } from '@/core/ui/hooks/useAction';
import { sendNoHalf } from '@/core/ui/sendNoHalf';
import { settleMoved } from '@/core/ui/settleMoved';
import { MAX_NOTE_LENGTH, NOTE_COLORS, type NoteColor, type ProfileExtras } from '@/core/wire/social';
import styles from './StickyNotes.module.css';

interface StickyNotesProps {
  userId: string;
  extras: ProfileExtras;
  reload: () => Promise<unknown>;
}

/** Every paper hangs a little differently, and always the same way. */
const tiltOf = (index: number): number => ((index * 37) % 7) - 3;

/** What friends have left on a profile, and the way to leave something. */
export function StickyNotes({ userId, extras, reload }: StickyNotesProps) {
  const myId = useAuthStore((state) => state.user?.id);
  const place = `sticky note ${userId}`;
  // One action serves adding and removing alike, so while either runs the remove buttons are
  // disabled and the submit button is busy.
  const { busy, error, run } = useAction(place);
  const { notes, canNote, canModerate } = extras;

  // Returns what `run` resolves to, which is how the form learns whether its note was added.
  const change = (action: () => Promise<unknown>, failure: string, elsewhere: string) =>
    run(
      async () => {
        await action();
        // Runs only after the action has succeeded, and within the same run, so `busy` lasts until
        // the list is fresh.
        await reload();
      },
      failure,
      elsewhere,
    );

  // The tilt follows a paper's position in the list and stays between -3 and 3 degrees: index 0
  // gives -3, index 1 gives 37 % 7 - 3 = -1, index 2 gives 74 % 7 - 3 = 1.
  return (
    <section>
      <h4 className={styles.head}>Sticky notes</h4>
      {notes.length > 0 && (
        <ul ref={settleMoved} className={styles.board}>
          {notes.map(({ id, text, color, authorId, authorName }, index) => (
            <li key={id} className={cx(styles.note, styles[color])} style={{ rotate: `${tiltOf(index)}deg` }}>
              {(authorId === myId || canModerate) && (
                <button
                  type="button"
                  title="Remove note"
                  aria-label="Remove note"
                  disabled={busy}
                  onClick={() =>
                    change(
                      () => api.deleteProfileNote(userId, id),
                      'Could not remove the note.',
                      'The sticky note was not removed',
                    )
                  }
                >
                  <X className="s" aria-hidden />
                </button>
              )}
              {text}
              <small className="cut">{authorName}</small>
            </li>
          ))}
        </ul>
      )}
      {canNote && (
        <NewNote
          place={place}
          notes={notes}
          busy={busy}
          onAdd={(note) =>
            change(
              () =>
                addTraced(place, notes, () =>
                  addOnce(() => api.addProfileNote(userId, note), {
                    known: notes,
                    // Asks the server directly, because `notes` dates from before the adding.
                    load: async () => (await api.profileExtras(userId)).notes,
                    // A note has no id before it is added, so author, text and colour identify it;
                    // the same words in another colour are another note.
                    isThis: ({ authorId, text, color }) =>
                      authorId === myId && text === note.text && color === note.color,
                  }),
                ),
              'Could not add the note.',
              'Your sticky note was not added',
            )
          }
        />
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </section>
  );
}

interface NewNoteProps {
  /** Of its text. */
  place: string;
  notes: ProfileExtras['notes'];
  busy: boolean;
  /** Tells whether it was added. */
  onAdd: (note: { text: string; color: NoteColor }) => Promise<boolean>;
}

function NewNote({ place, notes, busy, onAdd }: NewNoteProps) {
  const [text, setText] = useKeptText(place);
  const [keptColor, keepColor] = useKeptText(`colour of ${place}`);
  // Decided once, on mount. The kept colour counts only together with a kept text, and only if it
  // is among NOTE_COLORS; otherwise the form starts with yellow.
  const [color, setColor] = useState<NoteColor>(
    () => NOTE_COLORS.find((one) => text && one === keptColor) ?? 'yellow',
  );
  // The trimmed form is both what is sent and what is compared with arrived notes. A field of
  // spaces gives an empty string, which cannot be submitted.
  const words = text.trim();
  const myId = useAuthStore((state) => state.user?.id);
  useArrivedWords(
    place,
    notes,
    (note) => note.authorId === myId && note.text === words,
    () => setText(''),
  );

  async function add(event: FormEvent) {
    event.preventDefault();
    // `text` is still the value at the time of submitting. If the field holds "Race you" as it did
    // then, it is emptied; if it has become "Race you again", it stays. After a failure nothing is
    // taken out.
    if (words && (await onAdd({ text: words, color }))) setText((now) => (now === text ? '' : now));
  }

  return (
    <form className={styles.form} onSubmit={add}>
      <span className="input">
        <input
          value={text}
          maxLength={MAX_NOTE_LENGTH}
          placeholder="Leave a little note…"
          aria-label="Sticky note text"
          autoComplete="off"
          onChange={(event) => {
            setText(event.target.value);
            // Not that of an earlier note.
            keepColor(color);
          }}
          onKeyDown={sendNoHalf}
        />
      </span>
      <div className="row">
        <span className={styles.colors}>
          {NOTE_COLORS.map((name) => (
            <button
              key={name}
              type="button"
              title={`${name} note`}
              aria-label={`${name} note`}
              aria-pressed={name === color}
              className={styles[name]}
              onClick={() => {
                // The state serves this form, the kept copy the next time it is mounted.
                setColor(name);
                keepColor(name);
              }}
            />
          ))}
        </span>
        <span className="grow" />
        <Button size="s" type="submit" disabled={!words} busy={busy}>
          Stick it
        </Button>
      </div>
    </form>
  );
}
