/*
 * Shows the catalogue with its filters, one page of tiles at a time. The controls change one
 * wishes object, useBrowsePage turns that into an outcome, and the outcome decides between
 * placeholder tiles, an error with a retry, and the grid with its pager. The library supplies the
 * marks for saved and watched titles. Hiding the watched ones happens here, on a page that has
 * already come in, so it needs no new request. While there is search text, category, genre and
 * sort are disabled, and typing leaves their values alone.
 */
import { EyeOff } from 'lucide-react';
import { useCallback, useMemo, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { Chip } from '@/core/ui/Chip';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { LoadFailed } from '@/core/ui/LoadFailed';
import { SearchField } from '@/core/ui/SearchField';
import { SelectBox } from '@/core/ui/SelectBox';
import type { WatchTitleSummary } from '@/core/wire/watch';
import { WatchTitleTile } from '../kit/WatchTitleTile';
import type { WatchLibrary } from '../useWatchLibrary';
import { watchApi } from '../watchApi';
import { titleKey, WATCH_CATEGORIES, watchEntryKey } from '../watchTerms';
import { type BrowseWishes, FIRST_WISHES, headingOf, sortsOf, withCategory, withKind } from './browseWishes';
import styles from './DiscoverBrowser.module.css';
import { useBrowsePage } from './useBrowsePage';

const BONES = 24;
const KINDS = [
  ['movie', 'Movies'],
  ['tv', 'TV shows'],
] as const;
const CATEGORIES = WATCH_CATEGORIES.map(({ id, label }) => [id, label] as const);

/**
 * Keys of the entries in either the history collections or the other ones, chosen by the flag. A
 * title that is in several collections gives one key, and one that is in both sorts of collection
 * ends up in both sets, where the tile lets "watched" win.
 */
const keysOf = ({ collections }: WatchLibrary, history: boolean) =>
  new Set(
    collections
      .filter((collection) => collection.history === history)
      .flatMap(({ entries }) => entries.map(watchEntryKey)),
  );

function markingHint({ loading }: WatchLibrary, hiding: boolean): string {
  // Comes first because the sets of keys may still be incomplete, and either of the other hints
  // would promise marks that aren't there yet.
  if (loading) return 'Loading your watch status...';
  return hiding
    ? 'Watched titles hidden on this page. Next shows more results.'
    : 'Saved and watched titles are marked on their posters.';
}

/** The whole catalogue, a page at a time. */
export function DiscoverBrowser({ library }: { library: WatchLibrary }) {
  const [wishes, setWishes] = useState(FIRST_WISHES);
  const [hiding, setHiding] = useState(false);
  // Counts the retries. The number itself means nothing; a change of it makes useBrowsePage ask
  // again for the same wishes.
  const [attempt, setAttempt] = useState(0);
  const top = useRef<HTMLHeadingElement>(null);
  const { kind, category, genre, sort, page } = wishes;
  // Spaces alone are no search. useBrowsePage and `headingOf` trim the text as well, so the
  // disabled filters, the request and the heading agree.
  const searching = wishes.query.trim() !== '';

  // The callback changes with `kind` alone. Without useCallback, useLoaded would be handed a new
  // loader on each render, also while somebody types or turns pages.
  const genres = useLoaded(useCallback(() => watchApi.genres(kind), [kind]));
  const outcome = useBrowsePage(wishes, attempt);
  const saved = useMemo(() => keysOf(library, false), [library]);
  const watched = useMemo(() => keysOf(library, true), [library]);
  // Catalogue titles and library entries have different shapes, so `titleKey` here and
  // `watchEntryKey` in `keysOf` must build the same key for the same title.
  const isWatched = (title: WatchTitleSummary) => watched.has(titleKey(title.kind, title.id));

  // Goes back to page 1 unless the part names a page, since the part is spread last. From page 4,
  // a new genre lands on page 1, while `{ page: 5 }` lands on page 5. A page number belongs to one
  // set of results and may not exist in the next.
  const change = (part: Partial<BrowseWishes>) => setWishes((last) => ({ ...last, page: 1, ...part }));
  // Serves both error notes. The page is asked for again in either case, and the genres just when
  // they had failed, so one click is enough when both went wrong.
  const retry = () => {
    setAttempt((count) => count + 1);
    if (genres.state === 'failed') genres.reload();
  };
  // The pager is below the grid, so without the scroll the reader would start the next page at its
  // end.
  function turnTo(next: number) {
    change({ page: next });
    top.current?.scrollIntoView({ block: 'start' });
  }

  // Undefined while the answer is on its way and also after an error, so the checks on `outcome`
  // below are what tell those two apart.
  const found = outcome && 'page' in outcome ? outcome.page : undefined;
  // Filters this one page and fetches nothing to fill the gaps: of 20 titles with 5 watched, 15
  // are shown, and the pager still counts by `found.pages`. An empty result can therefore mean an
  // empty answer or a page watched in full, which is why the text for it looks at `found.items`.
  const shown = found?.items.filter((title) => !hiding || !isWatched(title)) ?? [];
  // Offered when a search finds nothing. Switching goes through `withKind`, which keeps the typed
  // text and starts at page 1.
  const otherKind = kind === 'tv' ? 'movie' : 'tv';
  const chosen = WATCH_CATEGORIES.find(({ id }) => id === category);

  return (
    <section aria-label="Discover">
      <div className={styles.filters}>
        <SearchField
          label="Search movies and TV"
          placeholder="Find your next obsession..."
          maxLength={100}
          clearable
          value={wishes.query}
          onChange={(query) => change({ query })}
        />
        <SelectBox
          label="Watch category"
          options={CATEGORIES}
          value={category}
          disabled={searching}
          onChange={(id) => setWishes((last) => withCategory(last, id))}
        />
        <SelectBox
          label="Watch type"
          options={KINDS}
          value={kind}
          onChange={(next) => setWishes((last) => withKind(last, next))}
        />
        <SelectBox
          label="Watch genre"
          options={[
            ['', category === 'all' ? 'All genres' : 'All within category'],
            ...(genres.state === 'ready' ? genres.value : []).map(
              ({ id, name }) => [String(id), name] as const,
            ),
          ]}
          value={genre}
          disabled={searching}
          onChange={(id) => change({ genre: id })}
        />
        <SelectBox
          label="Watch sort"
          options={sortsOf(kind)}
          value={sort}
          disabled={searching}
          onChange={(order) => change({ sort: order })}
        />
      </div>
      {searching ? (
        <p className={styles.note}>
          Title search uses TMDB relevance across the selected type. Category, genre and sort filters are
          paused; clear search to restore them.
        </p>
      ) : (
        chosen?.description && (
          <p className={styles.note}>
            <b>{chosen.label}</b> · {chosen.description} Additional genres narrow this category. Results
            depend on TMDB's country and genre tags.
          </p>
        )
      )}
      {genres.state === 'failed' && (
        <ErrorNote className={styles.error} retryLabel="Retry genres" onRetry={retry}>
          {genres.error}
        </ErrorNote>
      )}

      <div className={styles.head}>
        <h2 ref={top}>{headingOf(wishes)}</h2>
        <small>{markingHint(library, hiding)}</small>
        <Chip
          on={hiding}
          className={styles.hide}
          disabled={library.loading || !!library.error}
          onClick={() => setHiding(!hiding)}
        >
          <EyeOff className="s" aria-hidden />
          Hide watched
        </Chip>
      </div>
      {outcome && 'error' in outcome && <LoadFailed onRetry={retry}>{outcome.error}</LoadFailed>}
      {!outcome && <TileBones>Finding something to watch...</TileBones>}
      {found && (
        <>
          {shown.length === 0 && (
            <div className={styles.empty}>
              <p>
                {found.items.length === 0
                  ? 'No titles found. Try another search or genre.'
                  : "You've watched everything on this page. Try Next or turn off Hide watched."}
              </p>
              {searching && found.items.length === 0 && (
                <Button onClick={() => setWishes((last) => withKind(last, otherKind))}>
                  Search {otherKind === 'tv' ? 'TV shows' : 'movies'} instead
                </Button>
              )}
            </div>
          )}
          <div className={styles.grid}>
            {shown.map((title) => (
              <WatchTitleTile
                key={title.id}
                title={title}
                watched={isWatched(title)}
                saved={saved.has(titleKey(title.kind, title.id))}
              />
            ))}
          </div>
          <nav className={styles.pager} aria-label="Pages">
            <Button variant="quiet" disabled={page <= 1} onClick={() => turnTo(page - 1)}>
              Previous
            </Button>
            <span className="num">
              Page {page} of {Math.max(found.pages, 1)} · Up to 60 titles per page
            </span>
            <Button disabled={page >= found.pages} onClick={() => turnTo(page + 1)}>
              Next
            </Button>
          </nav>
        </>
      )}
    </section>
  );
}

/** As high as the tiles that are on their way, with a word for a long wait. */
export function TileBones({ children }: { children: string }) {
  // The text is the status message, and the bones are hidden from screen readers, which would gain
  // nothing from 24 empty boxes. The bones never move or change, so their index will do as a key.
  return (
    <div className={styles.grid}>
      <p className={styles.finding} role="status">
        {children}
      </p>
      {Array.from({ length: BONES }, (_, index) => (
        <span key={index} className={styles.bone} aria-hidden />
      ))}
    </div>
  );
}
