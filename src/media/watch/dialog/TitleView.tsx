/*
 * Lays out one title's facts, its trailer and viewing options, and the actions on it. Whether it
 * is watched, and which collections hold it, is worked out on each render from `library`, so a
 * change shows once the library is reloaded. Saving and tracking go through `saving.save`, where a
 * second argument of `true` asks for tracking; marking as watched goes through `saving.run`.
 * Either way the outcome ends up in `saving`, for `SavingOutcome` to show.
 */
import { ArrowUpRight, Check, ListChecks, Share2, Star } from 'lucide-react';
import { TMDB_URL } from '@/core/config';
import { Button } from '@/core/ui/Button';
import { OutsideLink } from '@/core/ui/OutsideLink';
import type { WatchTitleDetails } from '@/core/wire/watch';
import { CatalogCredits } from '../kit/CatalogCredits';
import { PosterGlow } from '../kit/PosterGlow';
import { WatchPoster } from '../kit/WatchPoster';
import type { WatchLibrary } from '../useWatchLibrary';
import { watchApi } from '../watchApi';
import { titleShareText } from '../watchLinks';
import { titleKey, watchEntryKey } from '../watchTerms';
import { SaveControls } from './SaveControls';
import { SavingOutcome } from './SavingOutcome';
import styles from './TitleView.module.css';
import { Trailer } from './Trailer';
import type { TitleSaving } from './useTitleSaving';
import { WantButton } from './WantButton';
import { WhereToWatch } from './WhereToWatch';

interface TitleViewProps {
  title: WatchTitleDetails;
  library: WatchLibrary;
  saving: TitleSaving;
  onShare: (text: string) => void;
  /** The main action stands elsewhere, with what came of it. */
  hideMain: boolean;
}

/**
 * Takes 6 to 20 letters, digits, `_` or `-`, and tells the compiler that the id isn't null. The id
 * goes unescaped into the trailer's URLs, so a `/` or `?` in it would change them. For a null,
 * empty or unfitting id no trailer is shown.
 */
const isVideoId = (id: string | null): id is string => !!id && /^[\w-]{6,20}$/.test(id);

/**
 * Loading and failure come first: without the library's data `watched` may be false merely because
 * nothing is known, and the last line would then claim too much.
 */
function statusOf({ loading, error }: WatchLibrary, watched: boolean): string {
  if (loading) return 'Checking your watch history...';
  if (error) return 'Watch status could not be checked.';
  return watched ? '✓ You have watched this' : 'Not in your watched history yet.';
}

/** Everything about one film or series, and what can be done with it. */
export function TitleView({ title, library, saving, onShare, hideMain }: TitleViewProps) {
  // This `id` is the TMDB id: it is sent as `tmdbId` when the title is saved, and it forms the
  // link to TMDB.
  const { id, kind, overview, genres, year, score, trailer, poster } = title;
  const isSeries = kind === 'tv';
  // Keys are compared rather than bare ids, so the kind counts along with the id. The history is
  // searched here as well, and told apart below.
  const own = library.collections.filter(({ entries }) =>
    entries.some((entry) => watchEntryKey(entry) === titleKey(kind, id)),
  );
  // The watched history is itself a collection, marked by `history`; a title in it counts as
  // watched, whatever other collections hold it.
  const watched = own.some(({ history }) => history);
  // Leaves the history out of the names. A title in the history and in `Trains` gives just
  // `Trains`, and one in the history alone gives no line at all.
  const names = own.flatMap(({ history, name }) => (history ? [] : [name]));

  const markWatched = () =>
    saving.run(async () => {
      await watchApi.watched(kind, id);
      // `watched` comes from the library, so the status and the button change only after this
      // reload. It is waited for, so the message doesn't appear ahead of them.
      await library.reload();
      return `Marked "${title.title}" as watched. Find it in the Watched section.`;
    });

  return (
    <>
      <div className={styles.top}>
        <PosterGlow poster={poster} />
        <WatchPoster poster={poster} title={title.title} />
        <div className={styles.facts}>
          <span className={styles.tags}>
            <span className="pill">{isSeries ? 'TV show' : 'Movie'}</span>
            <span className="pill num">{year || 'Date TBA'}</span>
            <span className="pill num">
              <Star aria-hidden />
              TMDB {score.toFixed(1)}/10
            </span>
          </span>
          <div className={styles.own} role="status">
            <b className={watched ? styles.watched : undefined}>{statusOf(library, watched)}</b>
            {names.length > 0 && <span>In your collections: {names.join(', ')}</span>}
          </div>
          <p className={styles.overview}>{overview || 'No synopsis available.'}</p>
          <span className={styles.tags}>
            {genres.map((name) => (
              <span key={name} className="pill">
                {name}
              </span>
            ))}
          </span>
          {isSeries && (
            <small className="num">
              {title.seasons ?? '?'} seasons · {title.episodes ?? '?'} episodes
            </small>
          )}
        </div>
      </div>
      <div className={styles.columns}>
        <div>
          {isVideoId(trailer) && <Trailer videoId={trailer} title={title.title} />}
          <WhereToWatch kind={kind} id={id} />
        </div>
        <div className={styles.save}>
          <SaveControls label="Collection for watchlist / episode tracking (optional)" saving={saving} />
          {!hideMain && <WantButton title={title} saving={saving} />}
          <div className={styles.pair}>
            {isSeries && (
              <Button
                aria-disabled={saving.busy}
                disabled={!saving.canSave}
                onClick={() => saving.save({ kind, tmdbId: id, title: title.title }, true)}
              >
                <ListChecks className="s" aria-hidden />
                Track episodes
              </Button>
            )}
            <Button
              title="Adds it to your private watched history; no collection needed"
              aria-disabled={saving.busy}
              disabled={library.loading || !!library.error || watched}
              onClick={markWatched}
            >
              {!watched && <Check className="s" aria-hidden />}
              {watched ? '✓ Watched' : 'Already watched'}
            </Button>
          </div>
          {!hideMain && <SavingOutcome saving={saving} />}
          {isSeries && (
            <small>
              Track episodes opens real seasons and episodes in the selected collection. A new collection is
              created only if you choose one above.
            </small>
          )}
          <div className={styles.links}>
            <Button variant="quiet" size="s" onClick={() => onShare(titleShareText(title))}>
              <Share2 className="s" aria-hidden />
              Share title
            </Button>
            <OutsideLink className="btn quiet sm" href={`${TMDB_URL}/${kind}/${id}`}>
              View on TMDB
              <ArrowUpRight className="s" aria-hidden />
            </OutsideLink>
          </div>
          <CatalogCredits />
        </div>
      </div>
    </>
  );
}
