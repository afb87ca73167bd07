/*
 * Holds a draft of one entry next to the last version known from the server, and brings the two
 * together. Marking an episode saves at once, while the form's fields wait for the save button or
 * go along with the next mark. One save runs at a time; marks made during it are sent in a further
 * round of the same loop. Lists arriving from elsewhere are merged under the draft, except during
 * a save. Unsaved notes are also kept outside the component, along with the notes they were to
 * replace, so that they outlast an unmount.
 */
import { Check } from 'lucide-react';
import { useCallback, useEffect, useId, useRef, useState } from 'react';
import { ownChanges } from '@/core/state/ownChanges';
import { keepSame } from '@/core/state/records';
import { refuseOvertaken } from '@/core/state/refuseOvertaken';
import { useKeptText } from '@/core/state/useKeptText';
import { wait } from '@/core/state/wait';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { WatchCollection, WatchEntry, WatchEpisodeMark } from '@/core/wire/watch';
import { WatchModal } from '../kit/WatchModal';
import { useFresh } from '../useFresh';
import { watchApi, watchErrorText } from '../watchApi';
import { EpisodePicker } from './EpisodePicker';
import { MAX_MARKS, mergeProgress, withMarks } from './episodeMarks';
import { ProgressFields } from './ProgressFields';
import { saveProgress } from './saveProgress';
import styles from './WatchProgressTracker.module.css';

/** What was pressed shows it first: to send thousands of marks keeps the page busy for longer than that. */
const FRAME_MS = 16;

/**
 * `entry` gives `saved` and `draft` their first values. Later versions of it come through the list
 * and through answers to saves, not through this prop.
 */
interface WatchProgressTrackerProps {
  collectionId: string;
  entry: WatchEntry;
  onSaved: (collection: WatchCollection) => void;
  onClose: () => void;
}

/** How far somebody is with a title, and what they think of it. */
export function WatchProgressTracker({ collectionId, entry, onSaved, ...props }: WatchProgressTrackerProps) {
  const formId = useId();
  const [kept, keep] = useKeptText(`notes on ${entry.id}`);
  const [keptBefore, keepBefore] = useKeptText(`notes before those on ${entry.id}`);
  /** The notes that those written here are to replace, as far as the person knows. */
  const known = useRef(kept ? keptBefore : entry.notes);
  // The entry as the server last gave it. What differs between it and the draft is what counts as
  // unsaved.
  const [saved, setSaved] = useState(entry);
  /** Episodes are marked in it before the server has them, and taken back if they do not get there. */
  const [draft, setDraft] = useState(kept ? { ...entry, notes: kept } : entry);
  // A save goes on across several awaits with the draft of the render it began in. Through this
  // ref it sees what has been marked or typed since.
  const latest = useRef(draft);
  latest.current = draft;
  const [saving, setSaving] = useState(false);
  const [error, setError] = useState('');
  const [done, setDone] = useState(false);
  // A ref beside the state, since it changes at once: a second call from the same render already
  // sees it.
  const isSaving = useRef(false);
  useEffect(() => {
    // While nothing is written, `known` follows the server. From the first change on it stays at
    // the notes the writing began from, and both are kept. When draft and server agree again, both
    // kept texts are emptied.
    const isWritten = draft.notes !== saved.notes;
    if (!isWritten) known.current = saved.notes;
    keep(isWritten ? draft.notes : '');
    keepBefore(isWritten ? known.current : '');
  }, [keep, keepBefore, draft.notes, saved.notes]);
  function onClose() {
    // Closing on purpose drops the kept notes. A tracker that is merely unmounted does not come
    // through here, and its notes are there next time.
    keep('');
    props.onClose();
  }

  const ask = useCallback(() => watchApi.list(collectionId), [collectionId]);
  const { value: newest, put } = useFresh<WatchCollection | null>(ask, null);
  // Whoever goes on here from notes that another device has changed since would undo those.
  useEffect(() => {
    const found = newest?.entries.find(({ id }) => id === entry.id);
    // During a save the answer itself sets `saved` and `draft`; a list that arrives in between
    // would move the base the save is working from.
    if (!found || isSaving.current) return;
    const now = keepSame(saved, found);
    if (now === saved) return;
    setSaved(now);
    // An untouched draft is the same object as `saved` and is simply replaced. Otherwise what was
    // changed here is carried over onto the new version.
    setDraft((last) => (last === saved ? now : keepSame(now, mergeProgress(last, saved, now))));
  }, [newest, entry.id, saved]);

  // Null for films and for series entered by hand, which have no episode list to pick from.
  const seriesId = entry.kind === 'tv' ? entry.tmdbId : null;

  async function save(next: WatchEntry, thenClose = false) {
    // Shown before the check below, so a mark made during a save appears at once. The running loop
    // finds it through `latest`.
    setDraft(next);
    if (isSaving.current) return;
    isSaving.current = true;
    setSaving(true);
    setError('');
    setDone(false);
    await wait(FRAME_MS);
    // `draft` is still the one from before this press, as the function belongs to the render in
    // which it was made. It is what a failure goes back to.
    let [sent, before, shownBefore] = [next, saved, draft];
    /** With what was marked or written meanwhile. */
    const withLater = (known: WatchEntry) =>
      latest.current === sent ? known : mergeProgress(latest.current, sent, known);
    // Refuses to write over notes that changed elsewhere. `known` is moved on before the refusal
    // is thrown, so the next try compares with the notes the person has now been told of, and
    // passes. Notes that are not being changed need no check.
    const check = (now: WatchEntry) => {
      if (sent.notes === before.notes) return;
      const last = { notes: known.current };
      known.current = now.notes;
      refuseOvertaken({ notes: sent.notes }, last, { notes: now.notes });
    };
    let hasAllMarks: boolean;
    try {
      do {
        const collection = await saveProgress(collectionId, sent, before, check);
        const fresh = collection.entries.find(({ id }) => id === entry.id);
        if (!fresh) {
          throw new Error('Saved progress could not be loaded. Close and reopen the tracker to check it.');
        }
        // The notes just saved are now the ones that further writing replaces.
        if (sent.notes !== before.notes) known.current = fresh.notes;
        const now = withLater(fresh);
        setSaved(fresh);
        put(collection);
        setDraft(now);
        onSaved(collection);
        // `now` is `fresh` itself only if nothing was changed while the save ran. Otherwise the
        // tracker stays open with what is still unsaved.
        if (thenClose && now === fresh) onClose();
        // Compares the arrays by identity, so a new list of marks calls for another round. Notes
        // typed meanwhile do not: they stay in the draft as unsaved, unless marks take them along.
        hasAllMarks = latest.current.watchedEpisodes === sent.watchedEpisodes;
        const { watchedEpisodes, season, episode } = fresh;
        // Only episodes are taken back: what was written meanwhile has no other place.
        shownBefore = keepSame(fresh, { ...now, watchedEpisodes, season, episode });
        // The next round sends the merged draft and measures it against what the server has just
        // confirmed.
        [sent, before] = [now, fresh];
      } while (!hasAllMarks);
      setDone(true);
    } catch (reason) {
      // If E1 was saved and E2 failed in the second round, this shows E1 marked, E2 not, and the
      // notes as typed.
      setDraft(withLater(shownBefore));
      setError(
        `${watchErrorText(reason)} Try the action again, or reopen the tracker to check saved progress.`,
      );
    } finally {
      isSaving.current = false;
      setSaving(false);
    }
  }

  function changeEpisodes(marks: WatchEpisodeMark[]) {
    // Checked before anything is saved, so a list that is too long leaves the draft and the server
    // as they were.
    if (marks.length > MAX_MARKS) {
      setDone(false);
      setError('Track up to 20000 individual episodes per title.');
    } else void save(withMarks(draft, marks));
  }

  return (
    <WatchModal
      label={`Track: ${entry.title}`}
      onClose={onClose}
      busy={saving}
      unsaved={Object.keys(ownChanges(draft, saved)).length > 0}
      foot={
        <>
          {error ? (
            <ErrorNote className={styles.state}>{error}</ErrorNote>
          ) : (
            <span className={styles.state} role="status">
              {saving
                ? 'Saving progress...'
                : done && (
                    <span className={styles.done}>
                      <Check className="s" aria-hidden />
                      Progress saved.
                    </span>
                  )}
            </span>
          )}
          <Button type="submit" form={formId} variant="primary" aria-disabled={saving}>
            {saving ? 'Saving...' : 'Save progress'}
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
          <EpisodePicker tmdbId={seriesId} entry={draft} onChange={changeEpisodes} />
          <p className={styles.note}>Episode actions also save your rating and private notes below.</p>
        </>
      )}
      <form
        id={formId}
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          // The button is only `aria-disabled` and can still be pressed during a save, so the
          // press is turned away here. This is the one save that closes the tracker afterwards;
          // marking episodes leaves it open.
          if (!saving) void save(draft, true);
        }}
      >
        <ProgressFields entry={draft} onChange={(change) => setDraft((last) => ({ ...last, ...change }))} />
      </form>
    </WatchModal>
  );
}
