/*
 * Shows what a search for the given terms has found, under a heading that is announced politely
 * when it changes. One value from the search hook decides between bones, an error, a hint and the
 * grid.
 */
import { ErrorNote } from '@/core/ui/ErrorNote';
import styles from './FoundGames.module.css';
import { GameBones, GameGrid } from './GameGrid';
import { type GameTerms, isFiltered } from './gameTerms';
import { useGameSearch } from './useGameSearch';

export function FoundGames({ terms }: { terms: GameTerms }) {
  // Undefined means still searching, null that it failed, and an empty list that nothing matched,
  // so these must not be merged into one falsy check.
  const { found, retry } = useGameSearch(terms);
  return (
    <section className={styles.found} aria-label="Search results">
      <h2 aria-live="polite">
        {found === undefined
          ? 'Searching Steam…'
          : terms.query
            ? `Results for “${terms.query}”`
            : 'Explore Steam'}
      </h2>
      {found === undefined && <GameBones count={10} />}
      {found === null && (
        <ErrorNote onRetry={retry}>Steam search is unavailable right now. Please try again.</ErrorNote>
      )}
      {found?.length === 0 && <p className={styles.hint}>No games found. Try another search or filter.</p>}
      {!!found?.length && (
        <>
          <GameGrid cards={found} />
          {isFiltered(terms) && <p className={styles.hint}>Showing up to 30 matching Steam games.</p>}
        </>
      )}
    </section>
  );
}
