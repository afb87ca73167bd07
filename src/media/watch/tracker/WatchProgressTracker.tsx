import { Check } from 'lucide-react';
import { useId, useRef, useState } from 'react';
import { ownChanges } from '@/core/state/ownChanges';
import { wait } from '@/core/state/wait';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { WatchCollection, WatchEntry, WatchEpisodeMark } from '@/core/wire/watch';
import { WatchModal } from '../kit/WatchModal';
import { watchErrorText } from '../watchApi';
import { EpisodePicker } from './EpisodePicker';
import { MAX_MARKS, withMarks } from './episodeMarks';
import { ProgressFields } from './ProgressFields';
import { saveProgress } from './saveProgress';
import styles from './WatchProgressTracker.module.css';

/** What was pressed shows it first: to send thousands of marks keeps the page busy for longer than that. */
const FRAME_MS = 16;

interface WatchProgressTrackerProps {
  collectionId: string;
  entry: WatchEntry;
  onSaved: (collection: WatchCollection) => void;
  onClose: () => void;
}

/** How far somebody is with a title, and what they think of it. */
export function WatchProgressTracker({ collectionId, entry, onSaved, onClose }: WatchProgressTrackerProps) {
  const formId = useId();
  const [saved, setSaved] = useState(entry);
  const [draft, setDraft] = useState(entry);
  /** What is on its way to the server. It is shown already, and taken back if it does not get there. */
  const [sent, setSent] = useState<WatchEntry | null>(null);
  const [error, setError] = useState('');
  const [done, setDone] = useState(false);
  const isSaving = useRef(false);

  const seriesId = entry.kind === 'tv' ? entry.tmdbId : null;

  async function save(next: WatchEntry, thenClose = false) {
    if (isSaving.current) return;
    isSaving.current = true;
    setSent(next);
    setError('');
    setDone(false);
    await wait(FRAME_MS);
    try {
      const collection = await saveProgress(collectionId, next, saved);
      const fresh = collection.entries.find(({ id }) => id === entry.id);
      if (!fresh) {
        throw new Error('Saved progress could not be loaded. Close and reopen the tracker to check it.');
      }
      setSaved(fresh);
      // Whoever marks episodes in the middle of a note writes on meanwhile.
      setDraft((now) => (now === draft ? fresh : { ...fresh, ...ownChanges(now, draft) }));
      setDone(true);
      onSaved(collection);
      if (thenClose) onClose();
    } catch (reason) {
      setError(
        `${watchErrorText(reason)} Try the action again, or reopen the tracker to check saved progress.`,
      );
    } finally {
      isSaving.current = false;
      setSent(null);
    }
  }

  function changeEpisodes(marks: WatchEpisodeMark[]) {
    if (marks.length > MAX_MARKS) {
      setDone(false);
      setError('Track up to 20000 individual episodes per title.');
    } else void save(withMarks(draft, marks));
  }

  return (
    <WatchModal
      label={`Track: ${entry.title}`}
      onClose={onClose}
      busy={!!sent}
      unsaved={draft !== saved}
      foot={
        <>
          {error ? (
            <ErrorNote className={styles.state}>{error}</ErrorNote>
          ) : (
            <span className={styles.state} role="status">
              {sent
                ? 'Saving progress...'
                : done && (
                    <span className={styles.done}>
                      <Check className="s" aria-hidden />
                      Progress saved.
                    </span>
                  )}
            </span>
          )}
          <Button type="submit" form={formId} variant="primary" aria-disabled={!!sent}>
            {sent ? 'Saving...' : 'Save progress'}
          </Button>
        </>
      }
    >
      <span className={styles.eyebrow}>
        {entry.kind === 'tv' ? 'YOUR EPISODE JOURNEY' : 'YOUR WATCH PROGRESS'}
      </span>
      <p className={styles.lead}>
        {seriesId === null
          ? 'Keep your progress, rating and private notes together.'
          : 'Tap episodes to toggle watched. Saves automatically.'}
      </p>
      {seriesId !== null && (
        <>
          <EpisodePicker tmdbId={seriesId} entry={sent ?? draft} busy={!!sent} onChange={changeEpisodes} />
          <p className={styles.note}>Episode actions also save your rating and private notes below.</p>
        </>
      )}
      <form
        id={formId}
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          void save(draft, true);
        }}
      >
        <ProgressFields
          entry={draft}
          // Only "Save progress" sends the draft as it is, and then closes the window.
          locked={sent === draft}
          onChange={(change) => setDraft((last) => ({ ...last, ...change }))}
        />
      </form>
    </WatchModal>
  );
}
