/** What the game store tells, through the server. */
import * as v from 'valibot';
import { anyOf, count, countOrNull, listOf, word, wordOrNull, yes } from './fields';

/** A game in a list of the store. */
export const gameCard = v.object({
  appId: v.number(),
  name: v.string(),
  /** An address, or empty. */
  image: word,
  /** As the store writes it in the region, or empty. */
  price: word,
  /** In percent. */
  discount: count,
  free: yes,
});
export const gameCards = listOf(gameCard);

const cards = v.optional(anyOf(gameCard));
/** Empty when the store gave nothing. */
export const featuredGames = v.object({ topSellers: cards, specials: cards, newReleases: cards });

export const gameTrailer = v.object({
  name: word,
  /** An address, or empty. */
  thumbnail: word,
  /** The address of an HLS playlist. */
  hls: v.string(),
});

export const gameStoreDetails = v.object({
  name: v.string(),
  headerImage: wordOrNull,
  isFree: yes,
  /** As the store writes it in the region, or empty. */
  price: word,
  /** In percent. */
  discount: count,
  metacritic: countOrNull,
  comingSoon: yes,
  shortDescription: word,
  genres: anyOf(v.string()),
  features: anyOf(v.string()),
  /** As the store writes it, or empty. */
  releaseDate: word,
  developers: anyOf(v.string()),
  publishers: anyOf(v.string()),
  windows: yes,
  mac: yes,
  linux: yes,
  /** How many there are. */
  reviews: countOrNull,
  trailers: v.optional(anyOf(gameTrailer)),
  /** Addresses of pictures. */
  screenshots: anyOf(v.string()),
  website: word,
});
