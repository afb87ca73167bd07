/*
 * The controls for a list of saved titles: search, type, genre, optional status, sort, grouping
 * and reset. It holds no filter state of its own; each change goes to the caller as a complete new
 * filter, and comes back as `value`. It runs the same filter function as the list itself, just to
 * count what is left. On a phone the menus and tools can fold away under a summary, which then
 * carries the count.
 */
import { ChevronDown } from 'lucide-react';
import { useMemo } from 'react';
import { Chip } from '@/core/ui/Chip';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { SearchField } from '@/core/ui/SearchField';
import { SelectBox } from '@/core/ui/SelectBox';
import type { WatchEntry } from '@/core/wire/watch';
import {
  defaultWatchFilters,
  filterWatchLibrary,
  NO_GENRE,
  SORT_LABELS,
  type WatchLibraryFilter,
} from '../filterWatchLibrary';
import { WATCH_STATUSES } from '../watchTerms';
import styles from './LibraryFilterBar.module.css';

interface LibraryFilterBarProps {
  /**
   * The unfiltered list. It gives the total in the count and the genres on offer, so a narrowed
   * view must not be passed in.
   */
  entries: readonly WatchEntry[];
  value: WatchLibraryFilter;
  onChange: (value: WatchLibraryFilter) => void;
  /** Names what is filtered. */
  label: string;
  /** Offers the statuses too. */
  status?: boolean;
  collapseOnPhone?: boolean;
}

const KINDS = [
  ['all', 'Movies & TV'],
  ['movie', 'Movies'],
  ['tv', 'TV shows'],
] as const;
const STATUSES = [['all', 'All statuses'], ...WATCH_STATUSES] as const;

/**
 * Collects each genre name once, in alphabetical order, between the two fixed options. Names go in
 * as they are spelled, so two spellings of one genre would be two options, although the filter
 * ignores case.
 */
function genreOptions(entries: readonly WatchEntry[], chosen: string) {
  const names = new Set(entries.flatMap(({ genres }) => genres ?? []));
  // The last title of a chosen genre may have gone, and the list must still say what it is narrowed to.
  if (chosen && chosen !== NO_GENRE) names.add(chosen);
  return [
    ['', 'All genres'],
    ...[...names].sort((a, b) => a.localeCompare(b)).map((name) => [name, name] as const),
    [NO_GENRE, 'Uncategorized'],
  ] as const;
}

/** Narrows and orders a list of saved titles. */
export function LibraryFilterBar(props: LibraryFilterBarProps) {
  const { entries, value, onChange, label, status = false, collapseOnPhone = false } = props;
  // The hook stands on the left so that it runs on each render; after `collapseOnPhone &&` it
  // could be skipped, and React needs the same hooks every time.
  const folds = useMediaQuery() && collapseOnPhone;
  const genres = useMemo(() => genreOptions(entries, value.genre), [entries, value.genre]);
  const shown = useMemo(() => filterWatchLibrary(entries, value).length, [entries, value]);
  // Spreads the current value first, because `onChange` expects a whole filter and the other
  // fields have to survive.
  const change = (part: Partial<WatchLibraryFilter>) => onChange({ ...value, ...part });

  const count = `${shown} of ${entries.length} titles`;
  // The search field stays visible when the rest is folded, so its text is left out of what counts
  // as active.
  const { query: _, ...narrowed } = value;
  // Compares as text, so the order of the fields matters: `value` must keep the order of
  // `defaultWatchFilters`, as the spread in `change` does. With just "alien" typed both sides are
  // equal and nothing is marked; with kind 'tv' they differ and the summary says "Active". Sorting
  // and grouping count too.
  const isActive = JSON.stringify({ query: '', ...narrowed }) !== JSON.stringify(defaultWatchFilters());

  // Built once and placed either beside the search field or inside the fold.
  const menus = (
    <>
      <SelectBox
        label={`${label} type`}
        options={KINDS}
        value={value.kind}
        onChange={(kind) => change({ kind })}
      />
      <SelectBox
        label={`${label} genre`}
        options={genres}
        value={value.genre}
        onChange={(genre) => change({ genre })}
      />
      {status && (
        <SelectBox
          label="Collection status filter"
          options={STATUSES}
          value={value.status}
          onChange={(chosen) => change({ status: chosen })}
        />
      )}
      <SelectBox
        label={`${label} sort`}
        options={SORT_LABELS}
        value={value.sort}
        onChange={(sort) => change({ sort })}
      />
    </>
  );
  // Reset puts back the whole default filter, so the search text, the sort and the grouping go as
  // well. The count is left out when folded, since the summary already shows it.
  const tools = (
    <div className={styles.tools}>
      <Chip on={value.group} onClick={() => change({ group: !value.group })}>
        Group by genre
      </Chip>
      <button type="button" className="textlink" onClick={() => onChange(defaultWatchFilters())}>
        Reset filters
      </button>
      {!folds && <span className={`${styles.count} num`}>{count}</span>}
    </div>
  );

  return (
    <search className={styles.filter} aria-label="Search titles">
      <div className={styles.row}>
        <SearchField
          type="search"
          label={`Search ${label.toLowerCase()}`}
          placeholder="Find a movie or show..."
          value={value.query}
          onChange={(query) => change({ query })}
        />
        {!folds && menus}
      </div>
      {folds ? (
        <details className={styles.fold}>
          <summary>
            <span className="grow">
              Filters & sort{isActive && ' · Active'} <small className="num">{count}</small>
            </span>
            <ChevronDown className="s" aria-hidden />
          </summary>
          <div className={styles.row}>{menus}</div>
          {tools}
        </details>
      ) : (
        tools
      )}
    </search>
  );
}
