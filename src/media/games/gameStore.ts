/** What the store has, asked through the server. Its answers may have gaps, or be nothing at all. */
import { api } from '@/core/api/api';
import { usable } from '@/core/api/usable';
import { featuredGames, gameCards, gameStoreDetails } from '@/core/wire/answers/games';
import type { StoreRegion } from '@/core/wire/media';
import { type GameTerms, isFiltered } from './gameTerms';

export const gameStore = {
  featured: (region: StoreRegion) => usable(featuredGames, api.gameFeatured(region)),
  details: (appId: number, region: StoreRegion) => usable(gameStoreDetails, api.gameDetails(appId, region)),
  find(terms: GameTerms) {
    const { query, region, genre, price, sort } = terms;
    const found = isFiltered(terms)
      ? api.gameBrowse(query, region, genre, price, sort)
      : api.gameSearch(query, region);
    return usable(gameCards, found);
  },
};
