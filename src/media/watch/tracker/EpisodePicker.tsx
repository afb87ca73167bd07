/*
 * Loads the seasons of a series, then the episodes of the chosen one, and turns presses into a new
 * list of marks. The marks belong to the parent: they come in with `entry`, and each change goes
 * out through `onChange` as a list built by `changeMarks`, to return with the next render. State
 * here is just the season wanted and the two loads. The second load hangs on the first, since its
 * season number comes from there. Rows get one lasting `toggle`, which reads the newest marks
 * through refs.
 */
import { Check } from 'lucide-react';
import { useCallback, useMemo, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { SelectBox } from '@/core/ui/SelectBox';
import { settleTurned } from '@/core/ui/settleTurned';
import type { WatchEntry, WatchEpisodeMark, WatchSeason } from '@/core/wire/watch';
import { Meter } from '../kit/Meter';
import { watchApi } from '../watchApi';
import { countText, markCount } from '../watchTerms';
import styles from './EpisodePicker.module.css';
import { EpisodeRow } from './EpisodeRow';
import { changeMarks, hasAired, isUpcoming, markedIn, todayUtc } from './episodeMarks';

interface EpisodePickerProps {
  tmdbId: number;
  entry: WatchEntry;
  onChange: (marks: WatchEpisodeMark[]) => void;
}

/**
 * One shared array, for a new `[]` in each render would make `marked` be worked out again every
 * time.
 */
const NOTHING: WatchEpisodeMark[] = [];
/**
 * Never settles. While no season is known there is nothing to ask for, and the load of episodes
 * neither succeeds nor fails.
 */
const NEVER = new Promise<never>(() => {});

/**
 * The season wanted, or else the first numbered above zero, or else whatever comes first. Of
 * seasons 0, 2 and 3 with 1 wanted it gives 2; of season 0 alone it gives 0; of an empty list,
 * undefined.
 */
const currentSeason = (seasons: readonly WatchSeason[], wanted: number): WatchSeason | undefined =>
  seasons.find(({ number }) => number === wanted) ?? seasons.find(({ number }) => number > 0) ?? seasons[0];

/** What an entry from before episodes were marked says of how far its owner was. */
function earlierRecord({ season, episode, status, watchedEpisodes }: WatchEntry): string | null {
  // Single marks outrank the old checkpoint. An empty list counts as no marks, so the checkpoint
  // is shown again once the last mark is gone, if the entry still has one.
  if (watchedEpisodes?.length) return null;
  // Either number is enough, as season 0 is a real season: 0 and 5 give "S0 E5".
  if (season > 0 || episode > 0) return `S${season} E${episode}`;
  return status === 'finished' ? 'whole show marked watched' : null;
}

/** Every season of a series, with a mark for each episode that was watched. */
export function EpisodePicker({ tmdbId, entry, onChange }: EpisodePickerProps) {
  // Read at the first render alone, so later marks do not move the picker to another season. An
  // entry at season 0, episode 5 opens on season 0, while 0 and 0 mean nothing recorded and open
  // on season 1.
  const [wanted, setWanted] = useState(entry.season || entry.episode ? entry.season : 1);
  const seasons = useLoaded(useCallback(() => watchApi.seasons(tmdbId), [tmdbId]));
  const season = seasons.state === 'ready' ? currentSeason(seasons.value, wanted) : undefined;
  // Taken from the season found, not from `wanted`, so that episodes are not asked for in a season
  // that the show does not list.
  const number = season?.number;
  const loaded = useLoaded(
    useCallback(() => (number === undefined ? NEVER : watchApi.episodes(tmdbId, number)), [tmdbId, number]),
  );

  const marks = entry.watchedEpisodes ?? NOTHING;
  // -1 stands in while no season is known.
  const marked = useMemo(() => markedIn(marks, number ?? -1), [marks, number]);
  const change = (episodes: number[], add: boolean) => {
    if (number !== undefined) onChange(changeMarks(marks, number, episodes, add));
  };
  // The refs carry the newest `change` and `marked` into `toggle`, which is made once. If `toggle`
  // depended on them directly, each mark would give it a new identity and every memoised row would
  // render again.
  const latest = useRef(change);
  latest.current = change;
  const markedNow = useRef(marked);
  markedNow.current = marked;
  // Turns the mark round as it stood at the last render: an episode in `markedNow` is taken out,
  // another is added.
  const toggle = useCallback((episode: number) => {
    latest.current([episode], !markedNow.current.has(episode));
  }, []);

  const episodes = loaded.state === 'ready' ? loaded.value.episodes : undefined;
  const today = todayUtc();
  // What "Mark season watched" adds. If nothing has aired the list is empty, `every` holds for it,
  // and that button is disabled.
  const aired = episodes?.filter((episode) => hasAired(episode, today)) ?? [];
  // The first gap in list order, not the one after the last mark: with E1 and E3 marked it is E2.
  // It leaves out upcoming episodes, which is a different test from the `hasAired` used above.
  const next = episodes?.find((episode) => !marked.has(episode.number) && !isUpcoming(episode, today));
  // Counts listed episodes that are marked, not the marks themselves. A mark for an episode that
  // is no longer listed therefore cannot push the meter past its maximum.
  const listed = episodes?.filter((episode) => marked.has(episode.number)).length ?? 0;
  const earlier = earlierRecord(entry);
  // Seasons come first, because without them no episodes are asked for. The retry button below
  // chooses what to reload in the same order.
  const failure = seasons.state === 'failed' ? seasons.error : loaded.state === 'failed' ? loaded.error : '';

  return (
    <section aria-label="Episodes">
      <div className={styles.season}>
        <div className={styles.top}>
          <span className="two grow">
            <b className="num">{countText(markCount(entry), 'episode')} tracked</b>
            <small>Across all seasons, including specials</small>
          </span>
          {season && seasons.state === 'ready' && (
            <SelectBox
              label="Season"
              options={seasons.value.map((one) => [one.number, `${one.name} (${one.episodeCount} episodes)`])}
              value={season.number}
              onChange={setWanted}
            />
          )}
        </div>
        {season && episodes && (
          <>
            <div className={styles.bar}>
              <span className="num">
                {listed} / {episodes.length} watched in {season.name}
              </span>
              <Meter label={`Watched in ${season.name}`} value={listed} max={episodes.length} />
            </div>
            <div ref={settleTurned} className={styles.actions}>
              {next && (
                <Button size="s" data-once={next.number} onClick={() => change([next.number], true)}>
                  <Check className="s" aria-hidden />
                  Mark next watched: E{next.number}
                </Button>
              )}
              <Button
                size="s"
                variant="quiet"
                disabled={aired.every((episode) => marked.has(episode.number))}
                onClick={() =>
                  change(
                    aired.map((episode) => episode.number),
                    true,
                  )
                }
              >
                Mark season watched
              </Button>
              <Button
                size="s"
                variant="quiet"
                disabled={listed === 0}
                onClick={() =>
                  change(
                    episodes.map((episode) => episode.number),
                    false,
                  )
                }
              >
                Clear season
              </Button>
            </div>
          </>
        )}
      </div>

      {earlier && (
        <p className={styles.note}>
          Previous record: {earlier}. It did not record individual episodes, so none are guessed. Selecting
          episodes replaces that checkpoint with your exact selections.
        </p>
      )}
      {failure && (
        <ErrorNote
          className={styles.failure}
          retryLabel="Retry episodes"
          onRetry={seasons.state === 'failed' ? seasons.reload : loaded.reload}
        >
          {failure}
        </ErrorNote>
      )}
      {seasons.state === 'loading' && <p className={styles.waiting}>Loading seasons...</p>}
      {seasons.state === 'ready' && !season && (
        <p className={styles.waiting}>TMDB has no seasons listed for this show yet.</p>
      )}
      {season && loaded.state === 'loading' && <p className={styles.waiting}>Loading episodes...</p>}
      {season && episodes && (
        <>
          <p className={styles.note}>
            Season actions only affect this season. Mark season watched includes aired episodes with a known
            air date, not upcoming episodes.
          </p>
          {episodes.length === 0 && <p className={styles.waiting}>No episodes listed for this season yet.</p>}
          <ul className={styles.episodes}>
            {episodes.map((episode) => (
              <EpisodeRow
                key={`${season.number}:${episode.number}`}
                season={season.number}
                episode={episode}
                marked={marked.has(episode.number)}
                upcoming={isUpcoming(episode, today)}
                onToggle={toggle}
              />
            ))}
          </ul>
        </>
      )}
    </section>
  );
}
