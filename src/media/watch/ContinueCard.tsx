/*
 * Picks the entry that was being watched last and shows it as a card with two ways on: mark it
 * finished, or go and track it. The parent calls continuePick on its collections and hands the
 * result back in as the pick. Marking saves first and reloads after, and it is the reload that
 * brings the parent a new pick; the card itself keeps no copy of the entry.
 */
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { settleTurned } from '@/core/ui/settleTurned';
import type { WatchCollection, WatchEntry } from '@/core/wire/watch';
import styles from './ContinueCard.module.css';
import { PosterGlow } from './kit/PosterGlow';
import { WatchPoster } from './kit/WatchPoster';
import { saveProgress } from './tracker/saveProgress';
import { LIBRARY_FAILURE } from './watchApi';

interface Pick {
  entry: WatchEntry;
  collection: WatchCollection;
}

/** What the person was watching last. */
export function continuePick(collections: readonly WatchCollection[]): Pick | undefined {
  // Stays undefined when nothing has the status "watching", and the caller then shows no card.
  // History collections are passed over, and on equal updatedAt the entry met first stays, as the
  // comparison is strict.
  let latest: Pick | undefined;
  for (const collection of collections) {
    if (collection.history) continue;
    for (const entry of collection.entries) {
      if (entry.status !== 'watching') continue;
      if (!latest || entry.updatedAt > latest.entry.updatedAt) latest = { entry, collection };
    }
  }
  return latest;
}

function lineOf({ kind, season, episode }: WatchEntry): string {
  if (kind === 'movie') return 'Movie';
  // Either number is enough: season 0 with episode 3 gives "Series · S0 E3", while none or zero
  // for both gives plain "Series".
  return season || episode ? `Series · S${season} E${episode}` : 'Series';
}

interface ContinueCardProps {
  pick: Pick;
  reload: () => Promise<void>;
  onTrack: () => void;
}

export function ContinueCard({ pick, reload, onTrack }: ContinueCardProps) {
  const { entry, collection } = pick;
  const { busy, error, run } = useAction();
  const finish = () =>
    run(
      async () => {
        // Sends a changed copy along with the entry as it was shown here. If this fails, the
        // reload below does not run and the error appears in the card.
        await saveProgress(collection.id, { ...entry, status: 'finished' }, entry);
        await reload();
      },
      ...LIBRARY_FAILURE,
    );
  return (
    <article ref={settleTurned} className={styles.card} aria-label="Continue watching">
      <PosterGlow poster={entry.poster} />
      <WatchPoster poster={entry.poster} title={entry.title} />
      <div className="grow">
        <span className={styles.tag}>Continue watching</span>
        <h2 className="cut">{entry.title}</h2>
        <p className="cut">
          {lineOf(entry)} · in “{collection.name}”
        </p>
        {error && <ErrorNote>{error}</ErrorNote>}
      </div>
      {/* They come late, and push down the filters that somebody may be about to press. */}
      <Button variant="quiet" className="sudden" aria-disabled={busy} data-once={entry.id} onClick={finish}>
        {busy ? 'Saving...' : 'Mark watched'}
      </Button>
      <Button className="sudden" onClick={onTrack}>
        Track progress
      </Button>
    </article>
  );
}
