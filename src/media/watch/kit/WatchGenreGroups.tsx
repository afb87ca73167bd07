/*
 * Filters the entries and draws what is left, either in one grid or in a headed section per genre.
 * How an entry looks is up to the caller's `render`.
 */
import { Fragment, type ReactNode, useMemo } from 'react';
import { settleMoved } from '@/core/ui/settleMoved';
import type { WatchEntry } from '@/core/wire/watch';
import { filterWatchLibrary, groupByGenre, type WatchLibraryFilter } from '../filterWatchLibrary';
import styles from './WatchGenreGroups.module.css';

interface WatchGenreGroupsProps {
  entries: readonly WatchEntry[];
  filters: WatchLibraryFilter;
  /**
   * Called for each place an entry appears in. When grouped, an entry with two genres is drawn
   * twice, so its output must not rely on being on the page once.
   */
  render: (entry: WatchEntry) => ReactNode;
}

/** The entries that the filters leave, as one grid or in sections by genre. */
export function WatchGenreGroups({ entries, filters, render }: WatchGenreGroupsProps) {
  const shown = useMemo(() => filterWatchLibrary(entries, filters), [entries, filters]);
  // Keys need to be unique within one grid, which is why the entry's id is enough even if other
  // sections show the same entry.
  const grid = (list: readonly WatchEntry[]) => (
    <div ref={settleMoved} className={styles.grid}>
      {list.map((entry) => (
        <Fragment key={entry.id}>{render(entry)}</Fragment>
      ))}
    </div>
  );
  if (!filters.group) return grid(shown);
  // Groups what is already filtered and sorted, so the chosen order holds inside the sections.
  return groupByGenre(shown, filters.genre).map(([name, list]) => (
    <section key={name} className={styles.group} aria-label={name}>
      <h3>
        {name} <span className="num">{list.length}</span>
      </h3>
      {grid(list)}
    </section>
  ));
}
