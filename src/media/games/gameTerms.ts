/*
 * Holds the choices for searching the store, with the rules for when they amount to a search. The
 * types of the filters are derived from the lists, so a new entry in a list is allowed as a value
 * at once.
 */
import type { StoreRegion } from '@/core/wire/media';

/** The store's tags by their numbers. */
export const GENRES = [
  ['', 'All genres'],
  ['19', 'Action'],
  ['21', 'Adventure'],
  ['122', 'RPG'],
  ['492', 'Indie'],
  ['9', 'Strategy'],
  ['599', 'Simulation'],
  ['597', 'Casual'],
  ['699', 'Racing'],
  ['493', 'Early access'],
  ['3834', 'Exploration'],
  ['1667', 'Horror'],
  ['1695', 'Open world'],
] as const;

export const PRICES = [
  ['all', 'Any price'],
  ['free', 'Free to play'],
  ['sale', 'On sale'],
] as const;

export const ORDERS = [
  ['popular', 'Steam relevance'],
  ['price-asc', 'Lowest price'],
  ['price-desc', 'Highest price'],
  ['reviews', 'User reviews'],
  ['newest', 'Newest releases'],
] as const;

/**
 * Takes the first part of each pair: for PRICES that is 'all', 'free' or 'sale'. It needs the
 * lists to be const, or this would be any string.
 */
type ValueOf<Options extends readonly (readonly [string, string])[]> = Options[number][0];

export interface GameFilters {
  genre: ValueOf<typeof GENRES>;
  price: ValueOf<typeof PRICES>;
  sort: ValueOf<typeof ORDERS>;
}

export const NO_FILTERS: GameFilters = { genre: '', price: 'all', sort: 'popular' };

/**
 * Picks the request in gameStore: browsing if any filter differs from the defaults, a plain search
 * otherwise.
 */
export const isFiltered = ({ genre, price, sort }: GameFilters): boolean =>
  genre !== NO_FILTERS.genre || price !== NO_FILTERS.price || sort !== NO_FILTERS.sort;

/** Everything that decides what is found. */
export interface GameTerms extends GameFilters {
  /** Without blanks around it. */
  query: string;
  region: StoreRegion;
}

const MIN_QUERY_LENGTH = 2;

export const hasWords = ({ query }: GameTerms): boolean => query.length >= MIN_QUERY_LENGTH;
/**
 * A one-letter query alone asks nothing, but with a genre chosen it does.
 */
export const isSearch = (terms: GameTerms): boolean => hasWords(terms) || isFiltered(terms);
