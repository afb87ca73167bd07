/*
 * Shows one idea in a window with its pictures, vote and deletion, and gives moderators a panel
 * for its status and note. The panel keeps only the fields that differ from the idea and lays them
 * over it, so changes by others show through wherever the person has edited nothing. Saving hands
 * the store a check that refuses to replace a note the person has not seen. The window owns the
 * saving action and lends it to the panel, so that its failure and its busy state also reach the
 * part beside it.
 */
import { ChevronUp, Trash2 } from 'lucide-react';
import { useRef, useState } from 'react';
import { ImageLightbox } from '@/chat/lazyPieces';
import { useLastWords } from '@/core/notifications/useLastWords';
import { ownChanges } from '@/core/state/ownChanges';
import { refuseOvertaken } from '@/core/state/refuseOvertaken';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { useHoldsUnsaved } from '@/core/ui/leaveDialog';
import { localFormat } from '@/core/ui/localFormat';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { SelectBox } from '@/core/ui/SelectBox';
import { WindowBody, WindowDialog, WindowHead } from '@/core/ui/window/WindowDialog';
import type { Suggestion } from '@/core/wire/suggestions';
import { StatusChip, StatusIcon } from './StatusIcon';
import { mayRemove } from './SuggestionCard';
import styles from './SuggestionDetail.module.css';
import { SUGGESTION_STATUSES } from './suggestionStatuses';
import { type StatusChange, useSuggestionsStore } from './suggestionsStore';

const MAX_NOTE_LENGTH = 200;
const dateFormat = localFormat({ year: 'numeric', month: 'long', day: 'numeric' });

interface SuggestionDetailProps {
  /**
   * The parent looks it up in the store on each render, so it changes while the window is open.
   */
  idea: Suggestion;
  isOwn: boolean;
  canModerate: boolean;
  /** Why it could not be deleted, or voted for. */
  error?: string;
  /** The person is being asked whether to delete it. */
  asksRemoval?: boolean;
  onRemove: () => void;
  onClose: () => void;
}

export function SuggestionDetail(props: SuggestionDetailProps) {
  const { idea, isOwn, canModerate, error, asksRemoval = false, onRemove, onClose } = props;
  const { id, title, body, images, status, statusNote, votes, voted, authorName, createdAt } = idea;
  // The URL of the enlarged picture; undefined keeps the lightbox closed.
  const [shownImage, setShownImage] = useState<string>();
  // Held here because deletion is disabled while a save runs.
  const saving = useAction();
  // There is room for one message, and a failed save goes before the error handed in.
  const problem = saving.error ?? error;
  return (
    <WindowDialog title={title} mark="ideas-overlay" widthPx={canModerate ? 780 : 560} onClose={onClose}>
      <WindowHead closeLabel="Close suggestion" onClose={onClose}>
        <StatusChip status={status} />
      </WindowHead>
      <WindowBody className={canModerate ? styles.moderated : undefined}>
        <div className={styles.idea}>
          <h2>{title}</h2>
          <p className={styles.author}>
            Suggested by <b>{authorName}</b>
            {isOwn && ' (you)'} · {dateFormat.format(new Date(createdAt))}
          </p>
          {statusNote && (
            <p className="note">
              <StatusIcon status={status} />
              <span>{statusNote}</span>
            </p>
          )}
          <p className={cx(styles.words, !body && 'dim')}>{body || 'No description.'}</p>
          {images.length > 0 && (
            <div className={styles.images}>
              {images.map((url, index) => (
                <button
                  key={url}
                  type="button"
                  aria-label={`View image ${index + 1} of ${images.length}`}
                  onClick={() => setShownImage(url)}
                >
                  <img src={mediaUrl(url)} alt="" loading="lazy" />
                </button>
              ))}
            </div>
          )}
          {problem && <ErrorNote>{problem}</ErrorNote>}
          <div className="wrap">
            <Button
              className={cx(styles.vote, voted && styles.voted)}
              aria-pressed={voted}
              onClick={() => void useSuggestionsStore.getState().vote(id)}
            >
              <ChevronUp aria-hidden />
              {voted ? 'Upvoted' : 'Upvote'} · <span className="num">{votes}</span>
            </Button>
            {mayRemove(idea, isOwn, canModerate) && (
              <Button variant="quiet" className={styles.remove} disabled={saving.busy} onClick={onRemove}>
                <Trash2 className="s" aria-hidden />
                Delete
              </Button>
            )}
          </div>
        </div>
        {canModerate && <Roadmap {...{ idea, asksRemoval, saving }} />}
      </WindowBody>
      {shownImage && (
        <ImageLightbox url={mediaUrl(shownImage)} name={title} onClose={() => setShownImage(undefined)} />
      )}
    </WindowDialog>
  );
}

interface RoadmapProps {
  idea: Suggestion;
  asksRemoval: boolean;
  /**
   * The window's own action, not a second one: the error of a save appears there, not in this
   * panel.
   */
  saving: ReturnType<typeof useAction>;
}

/** What a moderator says of an idea. */
function Roadmap({ idea, asksRemoval, saving }: RoadmapProps) {
  // A missing note counts as an empty one, so that it compares equal to an empty text field.
  const now = { status: idea.status, note: idea.statusNote ?? '' };
  // Only what differs is there, so that the rest follows what others do meanwhile.
  const [edits, setEdits] = useState<StatusChange>({});
  // The order matters: edits win over the idea. With `{ note: 'Soon.' }` edited, an idea that
  // others move from 0 to 3 shows status 3 and still “Soon.”.
  const { status, note } = { ...now, ...edits };
  /** The note that this one is to replace, as far as the person knows. */
  const known = useRef({ note: now.note });
  // Lays the change over what is shown and keeps just what differs from the idea. Choosing 2 and
  // then 0 for an idea of status 0 therefore leaves no status edit.
  function edit(change: StatusChange) {
    // The note to compare with is fixed while no note edit exists yet. Taking it on later
    // keystrokes as well would count a note that came in meanwhile as known, and saving would
    // replace it unnoticed.
    if (edits.note === undefined) known.current = { note: now.note };
    setEdits(ownChanges({ status, note, ...change }, now));
  }
  // The written note is trimmed as it will be when saved, so blanks added at its end do not enable
  // the button.
  const isChanged = status !== now.status || note.trim() !== now.note;
  useHoldsUnsaved(isChanged);
  // Keeps an unsaved note from vanishing with its idea: when the idea is gone from the store and
  // the person was not being asked to delete it, the trimmed text is passed on as a notice.
  useLastWords({
    title: 'The idea you were writing about is gone',
    words: edits.note?.trim() ?? '',
    // Whoever deletes it means the note as well.
    isLost: () => !asksRemoval && !useSuggestionsStore.getState().items.some(({ id }) => id === idea.id),
  });

  async function save() {
    const { setStatus } = useSuggestionsStore.getState();
    // Holds the trimmed note, or nothing if the note was not edited; a change of status alone thus
    // brings no note into the comparison.
    const mine = edits.note === undefined ? {} : { note: edits.note.trim() };
    // Given to `setStatus`, which calls it with an idea whose note may be newer. The newer note
    // becomes the known one before the comparison can refuse, so a second press of Save passes.
    // With a known '' and “On Friday.” found, the first save stops and the next one replaces it.
    const check = ({ statusNote }: Suggestion) => {
      const before = known.current;
      known.current = { note: statusNote ?? '' };
      refuseOvertaken(mine, before, known.current);
    };
    // The trimmed note is spread last to override the raw text in `edits`. A status that was not
    // edited is absent, so the store can tell it from a chosen one.
    const saved = await saving.run(
      () => setStatus(idea, { ...edits, ...mine }, check),
      'Something went wrong.',
    );
    // The person's own note is now the one to replace; without this the next save would take it
    // for somebody else's. If only the status was saved, `mine` is empty and nothing changes.
    if (saved) known.current = { ...known.current, ...mine };
    // What was changed meanwhile stays.
    if (saved) setEdits((now) => (now === edits ? {} : now));
  }

  return (
    <section className={styles.roadmap} aria-label="Roadmap status">
      <h3>Roadmap</h3>
      <SelectBox
        label="Status"
        options={SUGGESTION_STATUSES.map(({ value, label }) => [value, label] as const)}
        value={status}
        onChange={(chosen) => edit({ status: chosen })}
      />
      <span className="input tall">
        <textarea
          aria-label="Status note"
          placeholder="Note everyone can see (optional)"
          maxLength={MAX_NOTE_LENGTH}
          value={note}
          onChange={({ target }) => edit({ note: target.value })}
        />
      </span>
      <Button variant="primary" disabled={saving.busy || !isChanged} onClick={() => void save()}>
        Save
      </Button>
      <small className={styles.tip}>
        Tip: drag cards between columns on the board to change their status quickly.
      </small>
    </section>
  );
}
