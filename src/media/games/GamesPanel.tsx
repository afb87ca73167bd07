/*
 * Holds what the person is looking for and decides what the games page shows. Text, region and
 * filters are joined into terms on each render. When these count as a search, the results fill the
 * page; otherwise it shows friends who are playing, recent games and the store's lists. The region
 * matters to both views, the filters only to the results.
 */
import { useState } from 'react';
import { Button } from '@/core/ui/Button';
import { SearchField } from '@/core/ui/SearchField';
import { SelectBox } from '@/core/ui/SelectBox';
import { FeaturedGames } from './FeaturedGames';
import { FoundGames } from './FoundGames';
import { FriendsPlaying } from './FriendsPlaying';
import styles from './GamesPanel.module.css';
import { type GameFilters, GENRES, isFiltered, isSearch, NO_FILTERS, ORDERS, PRICES } from './gameTerms';
import { RecentGames } from './RecentGames';
import { getSteamRegion, STORE_REGIONS, setSteamRegion } from './storeRegion';

/**
 * Counts the text as typed, with spaces at the ends, so the trimmed query can be shorter.
 */
const MAX_QUERY_LENGTH = 60;

/** Helps friends to find something to play together. */
export function GamesPanel() {
  const [text, setText] = useState('');
  // Passed without a call, so React reads the region for the first state and not on each render.
  const [region, setRegion] = useState(getSteamRegion);
  const [filters, setFilters] = useState(NO_FILTERS);
  // Trimmed here and not in the field, or a space between two words could not be typed. Spaces
  // alone make an empty query.
  const terms = { query: text.trim(), region, ...filters };
  // Lays the changed filter over the others. Text and region are kept apart, so a reset of the
  // filters leaves both as they are.
  const change = (changed: Partial<GameFilters>) => setFilters({ ...filters, ...changed });

  return (
    <div className={`scroll ${styles.panel}`}>
      <div className={styles.tools}>
        <SearchField
          label="Search Steam games"
          placeholder="Search Steam games…"
          maxLength={MAX_QUERY_LENGTH}
          value={text}
          clearable
          onChange={setText}
        />
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset can't take part in the row around it. */}
        <div role="group" className={styles.filters} aria-label="Steam filters">
          <SelectBox
            label="Genre or tag"
            options={GENRES}
            value={filters.genre}
            onChange={(genre) => change({ genre })}
          />
          <SelectBox
            label="Price"
            options={PRICES}
            value={filters.price}
            onChange={(price) => change({ price })}
          />
          <SelectBox
            label="Sort by"
            options={ORDERS}
            value={filters.sort}
            onChange={(sort) => change({ sort })}
          />
          <SelectBox
            label="Store currency"
            options={STORE_REGIONS}
            value={region}
            onChange={(next) => {
              // Both calls are needed: the first hands the choice to the region module, and the
              // second renders the page, without which the box and the lists would stay with the
              // old region.
              setSteamRegion(next);
              setRegion(next);
            }}
          />
        </div>
      </div>
      <div className={styles.note}>
        <p>
          Prices come from the selected Steam store region, not currency conversion. Actual prices and
          availability may vary.
        </p>
        {isFiltered(filters) && (
          <Button size="s" onClick={() => setFilters(NO_FILTERS)}>
            Reset filters
          </Button>
        )}
      </div>
      {isSearch(terms) ? (
        <FoundGames terms={terms} />
      ) : (
        <>
          <FriendsPlaying />
          <RecentGames />
          <FeaturedGames region={region} />
        </>
      )}
    </div>
  );
}
