/*
 * Shows the landing view of the collections: a banner with counts and posters, the titles to
 * continue with, and a shelf per collection. It works from two sources, the summaries in `lists`,
 * which are enough for names and counts, and the full `collections`, which add posters, genres and
 * progress. Until the latter are ready the view still works, with dashes, the ticket drawing and
 * plain shelves in their place. It changes nothing itself and reports choices through its
 * callbacks.
 */
import { ArrowRight, Link, Lock, Plus } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { Button } from '@/core/ui/Button';
import type { WatchCollection, WatchCollectionSummary } from '@/core/wire/watch';
import { Meter } from '../kit/Meter';
import { WatchPoster } from '../kit/WatchPoster';
import { countText } from '../watchTerms';
import { entryProgressLine } from './entryProgressLine';
import styles from './LibraryOverview.module.css';
import { uniqueTitles } from './libraryOverview';
import { PosterFan } from './PosterFan';
import { TicketArt } from './TicketArt';

interface LibraryOverviewProps {
  lists: readonly WatchCollectionSummary[];
  collections: readonly WatchCollection[];
  loading: boolean;
  /** What the collections hold could not be loaded. */
  unavailable: boolean;
  onChoose: (collectionId: string) => void;
  onCreate: () => void;
  onDiscover: () => void;
}

/**
 * The upper limit both for the fan in the banner and for the row of posters on a shelf.
 */
const SHELF_POSTERS = 4;

/** Where a person's collections begin. */
export function LibraryOverview(props: LibraryOverviewProps) {
  const { lists, collections, loading, unavailable, onChoose, onCreate, onDiscover } = props;
  // Goes through the contents of the collections, so it is kept until one of the two inputs
  // changes.
  const { titles, continued } = useMemo(() => uniqueTitles(lists, collections), [lists, collections]);
  // Lets each shelf find its contents by id without searching. A summary with no counterpart gets
  // `undefined` and is drawn as a shelf whose contents are not known.
  const byId = useMemo(() => new Map(collections.map((one) => [one.id, one])), [collections]);
  // Guards whatever is derived from the contents. Without it, a library that is still loading
  // would be presented as one with no titles.
  const ready = !loading && !unavailable;
  // Titles without a poster are dropped before the cut, so four posters appear if four exist, even
  // when the first titles have none.
  const withPoster = titles.flatMap(({ entry }) => (entry.poster ? [entry] : [])).slice(0, SHELF_POSTERS);
  // Counts over `titles` and not over the raw entries of the collections, so these numbers agree
  // with the "unique titles" beside them.
  const withStatus = (status: string) => titles.filter(({ entry }) => entry.status === status).length;
  // Takes text as well as a number because a dash stands in while the contents are missing; a 0
  // would read as a real count.
  const metric = (count: number | string, what: string) => (
    <span>
      <b className="num">{count}</b> {what}
    </span>
  );

  // The number of collections comes from the summaries and is therefore shown at once, while the
  // three counts beside it wait for `ready`. The fan needs at least one poster, otherwise the
  // ticket takes its place.
  return (
    <>
      <section className={styles.hero}>
        <div className={styles.words}>
          <span className={styles.eyebrow}>CURATED BY YOU</span>
          <h2>Your stories, all in one place.</h2>
          <p>
            A little cinema of your own. Keep the next obsession close, pick up a favourite, or build a list
            for movie night.
          </p>
          <div className={styles.actions}>
            <Button className={styles.light} onClick={onDiscover}>
              Find your next watch
              <ArrowRight className="s" aria-hidden />
            </Button>
            <Button className={styles.ghost} onClick={onCreate}>
              New collection
            </Button>
          </div>
          <div className={styles.metrics}>
            {metric(lists.length, lists.length === 1 ? 'collection' : 'collections')}
            {metric(ready ? titles.length : '—', 'unique titles')}
            {metric(ready ? withStatus('watching') : '—', 'watching')}
            {metric(ready ? withStatus('planned') : '—', 'up next')}
          </div>
          {!ready && (
            <p className={styles.state} role="status">
              {unavailable
                ? 'Preview and progress data unavailable. Your collections can still be opened below.'
                : 'Loading your posters and progress...'}
            </p>
          )}
        </div>
        {ready && withPoster.length > 0 ? <PosterFan entries={withPoster} /> : <TicketArt />}
      </section>

      {ready && continued.length > 0 && (
        <section aria-label="Continue watching">
          <SectionHead
            eyebrow="BACK TO THE GOOD PART"
            title="Continue watching"
            note="Open a collection to update your progress"
          />
          <div className={styles.continued}>
            {continued.map(({ entry, collection }) => (
              <button
                key={entry.id}
                type="button"
                className={styles.resume}
                aria-label={`Continue watching ${entry.title}`}
                onClick={() => onChoose(collection.id)}
              >
                <WatchPoster poster={entry.poster} title={entry.title} />
                <span className="grow">
                  <small className="cut">{collection.name}</small>
                  <b className="cut">{entry.title}</b>
                  <small className="num">{entryProgressLine(entry)}</small>
                  <Go>Open collection</Go>
                </span>
              </button>
            ))}
          </div>
        </section>
      )}

      <section aria-label="Collections">
        <SectionHead
          eyebrow="YOUR PERSONAL SHELVES"
          title="Made for your kind of watching"
          note="Private by default. Share only when you choose."
        />
        <div className={styles.shelves}>
          {lists.map((list) => (
            <Shelf
              key={list.id}
              list={list}
              collection={ready ? byId.get(list.id) : undefined}
              onChoose={onChoose}
            />
          ))}
          <button type="button" className={`${styles.shelf} ${styles.fresh}`} onClick={onCreate}>
            <i>
              <Plus aria-hidden />
            </i>
            <b>{lists.length > 0 ? 'A new mood. A new collection.' : 'Start your first collection'}</b>
            <span className={styles.text}>
              Weekend films, anime to finish, or something to watch together. Make a shelf that feels like
              you.
            </span>
            <Go>Create collection</Go>
          </button>
        </div>
      </section>
    </>
  );
}

function SectionHead({ eyebrow, title, note }: { eyebrow: string; title: string; note: string }) {
  return (
    <header className={styles.section}>
      <span className={styles.eyebrow}>{eyebrow}</span>
      <h2>{title}</h2>
      <small>{note}</small>
    </header>
  );
}

/**
 * Looks like a link but is a plain span, because it sits inside buttons, where another control
 * would not be valid. The press is handled by the button around it.
 */
function Go({ children }: { children: ReactNode }) {
  return (
    <span className={styles.go}>
      {children}
      <ArrowRight className="s" aria-hidden />
    </span>
  );
}

interface ShelfProps {
  list: WatchCollectionSummary;
  /** What it holds, once that is known. */
  collection?: WatchCollection;
  onChoose: (id: string) => void;
}

/**
 * Draws one collection as a single large button. Name, description, privacy and the title count
 * come from the summary; posters, genres and the progress bar come from `collection` and are left
 * out while that is missing or empty.
 */
function Shelf({ list, collection, onChoose }: ShelfProps) {
  const { id, name, description, shared, count } = list;
  // Unknown contents and an empty collection both give an empty list here. The text under the
  // monogram tells them apart by `count`: above 0 there are titles to come, at 0 there is room for
  // some.
  const entries = collection?.entries ?? [];
  // The first three different genres in the order of the entries, since a `Set` keeps the order of
  // insertion. Entries with Drama and Crime, then null, then Crime, Comedy and War give Drama,
  // Crime, Comedy.
  const genres = [...new Set(entries.flatMap((entry) => entry.genres ?? []))].slice(0, 3);
  // Compared with `entries.length` and not with the summary's `count`, so both sides of "2 of 5
  // watched" come from the same data. The meter is drawn only with at least one entry, which keeps
  // its maximum above 0.
  const finished = entries.filter(({ status }) => status === 'finished').length;
  const privacy = shared ? 'Shared link enabled' : 'Private';
  // The shelf is a button, so its parts are spans and other inline elements. Spreading the name
  // takes its first character by code point, so an emoji made of two UTF-16 units isn't cut in
  // half.
  return (
    <button type="button" className={styles.shelf} onClick={() => onChoose(id)}>
      <span className={styles.art}>
        {entries.length > 0 ? (
          entries
            .slice(0, SHELF_POSTERS)
            .map((entry) => <WatchPoster key={entry.id} poster={entry.poster} title={entry.title} />)
        ) : (
          <span className={styles.monogram}>
            <b aria-hidden>{[...name][0]}</b>
            {count > 0 ? 'Your next great story' : 'Room for new stories'}
          </span>
        )}
      </span>
      <span className={styles.name}>
        <b className="cut grow">{name}</b>
        <span className="pill" role="img" aria-label={privacy} title={privacy}>
          {shared ? <Link className="s" aria-hidden /> : <Lock className="s" aria-hidden />}
        </span>
      </span>
      <small className="num">
        {countText(count, 'title')} · {privacy}
      </small>
      <span className={styles.text}>
        {description || 'A handpicked home for the stories you want to keep.'}
      </span>
      {genres.length > 0 && (
        <span className={styles.genres}>
          {genres.map((genre) => (
            <span key={genre} className="pill">
              {genre}
            </span>
          ))}
        </span>
      )}
      {entries.length > 0 && (
        <span className={`${styles.progress} num`}>
          {finished} of {entries.length} watched
          <Meter label={`Watched of ${name}`} value={finished} max={entries.length} />
        </span>
      )}
      <Go>Explore collection</Go>
    </button>
  );
}
