/*
 * Turns a link to a title or to a shared collection into a card that is one large button. The
 * target decides which request is sent, and the shape of the answer decides whether Title or
 * Shared draws it; both put their text through Words, as do the loading and failed states. A press
 * opens the target itself and not the loaded answer, so it works before the answer is there and
 * after a failure too.
 */
import { ArrowRight } from 'lucide-react';
import { type CSSProperties, type ReactNode, useCallback } from 'react';
import type { WatchTarget } from '@/core/links/watchLink';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import type { SharedWatchCollection, WatchTitleDetails } from '@/core/wire/watch';
import { useWatchTargetStore } from '@/media/watchTarget';
import { WatchPoster } from './kit/WatchPoster';
import styles from './LinkCard.module.css';
import { watchApi } from './watchApi';
import { countText } from './watchTerms';

const PILE_SIZE = 3;
const MAX_GENRES = 3;

/**
 * Exactly one of the two keys is there, and LinkCard tells the cases apart by testing for "title".
 * A further kind of answer would need a key of its own and a branch there.
 */
type Answer = { title: WatchTitleDetails } | { shared: SharedWatchCollection };

const load = async (target: WatchTarget): Promise<Answer> =>
  target.type === 'title'
    ? { title: await watchApi.title(target.kind, target.id) }
    : { shared: await watchApi.shared(target.token) };

/** A title or shared collection that a message links to. As high while it loads as it will be. */
export function LinkCard({ target }: { target: WatchTarget }) {
  // Keeps the same function for as long as target is the same object. Without useCallback the hook
  // would be given a new loader on every render. The comparison is by identity, so an equal but
  // newly built target counts as another one.
  const loaded = useLoaded(useCallback(() => load(target), [target]));
  return (
    <button type="button" className={styles.card} onClick={() => useWatchTargetStore.getState().open(target)}>
      {loaded.state !== 'ready' ? (
        <>
          <span className={styles.empty} />
          <Words
            kicker="Velmora Watch"
            name={target.type === 'list' ? 'Shared collection' : 'Watch recommendation'}
            text={loaded.state === 'failed' ? loaded.error : 'Loading…'}
          />
        </>
      ) : 'title' in loaded.value ? (
        <Title title={loaded.value.title} />
      ) : (
        <Shared collection={loaded.value.shared} />
      )}
    </button>
  );
}

interface WordsProps {
  kicker: string;
  name: string;
  text: string;
  /** What a press does. */
  go?: string;
  children?: ReactNode;
}

/**
 * Made of spans and other inline elements, because it sits inside a button, where HTML allows no
 * block elements. An empty text or a missing go leaves its line out.
 */
function Words({ kicker, name, text, go, children }: WordsProps) {
  return (
    <span className={styles.words}>
      <small className="num cut">{kicker}</small>
      <b className="cut">{name}</b>
      {text && <span className={styles.text}>{text}</span>}
      {children}
      {go && (
        <span className={styles.go}>
          {go}
          <ArrowRight className="s" aria-hidden />
        </span>
      )}
    </span>
  );
}

function Title({ title: shown }: { title: WatchTitleDetails }) {
  const { kind, title, year, score, overview, genres, poster } = shown;
  // Parts that are missing turn falsy and are filtered out before joining. A film from 2019 with a
  // score of 7.84 gives "Movie · 2019 · ★ 7.8"; with no year and a score of 0, just "Movie" is
  // left.
  const facts = [kind === 'tv' ? 'TV show' : 'Movie', year, score > 0 && `★ ${score.toFixed(1)}`];
  return (
    <>
      <WatchPoster poster={poster} title={title} />
      <Words kicker={facts.filter(Boolean).join(' · ')} name={title} text={overview} go="View details">
        {genres.length > 0 && (
          <span className={styles.genres}>
            {genres.slice(0, MAX_GENRES).map((name) => (
              <span key={name} className="pill">
                {name}
              </span>
            ))}
          </span>
        )}
      </Words>
    </>
  );
}

function Shared({ collection: { name, ownerName, entries } }: { collection: SharedWatchCollection }) {
  // How many posters lie beneath the top one, for the stylesheet. Five entries give min(5, 3) - 1
  // = 2 and one gives 0; none would give -1, which is raised to 0 below, and an empty tile stands
  // in for the pile.
  const below = Math.min(entries.length, PILE_SIZE) - 1;
  return (
    <>
      <span className={styles.pile} style={{ '--below': Math.max(0, below) } as CSSProperties}>
        {entries.length === 0 && <span className={styles.empty} />}
        {entries
          .slice(0, PILE_SIZE)
          .map(({ id, poster, title }) =>
            poster ? (
              <WatchPoster key={id} poster={poster} title={title} />
            ) : (
              <span key={id} className={styles.empty} />
            ),
          )}
      </span>
      <Words
        kicker="Shared collection"
        name={name}
        text={`${ownerName}'s picks · ${countText(entries.length, 'title')}`}
        go="Browse collection"
      />
    </>
  );
}
