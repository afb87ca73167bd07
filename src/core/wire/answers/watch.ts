/** What the catalogue of films and series tells, through the server. */
import * as v from 'valibot';
import { anyOf, count, countOrNull, listOf, word, wordOrNull } from './fields';

const summary = {
  id: v.number(),
  kind: v.picklist(['movie', 'tv']),
  title: v.string(),
  poster: wordOrNull,
  year: word,
  /** Out of 10; 0 when nobody has voted. */
  score: count,
};
export const titleSummary = v.object(summary);

export const browsePage = v.object({ items: listOf(titleSummary), pages: v.number() });

export const titleDetails = v.object({
  ...summary,
  overview: word,
  genres: anyOf(v.string()),
  /** The id of a video. */
  trailer: wordOrNull,
  seasons: countOrNull,
  episodes: countOrNull,
});

export const genre = v.object({ id: v.number(), name: v.string() });
export const genres = listOf(genre);

export const region = v.object({ code: v.string(), name: v.string() });
export const regions = listOf(region);

export const provider = v.object({ id: v.number(), name: v.string(), logo: word });
const providerList = anyOf(provider);
export const providers = v.object({
  region: v.string(),
  /** Leads to all of them; may be empty. */
  link: word,
  subscription: providerList,
  free: providerList,
  ads: providerList,
  rent: providerList,
  buy: providerList,
});

export const season = v.object({
  /** 0 holds the specials. */
  number: v.number(),
  name: word,
  episodeCount: count,
});
export const seasons = listOf(season);

export const episode = v.object({
  number: v.number(),
  name: word,
  /** Year, month and day. */
  airDate: wordOrNull,
  /** In minutes. */
  runtime: countOrNull,
  still: wordOrNull,
  overview: word,
});
export const seasonEpisodes = v.object({ number: v.number(), episodes: listOf(episode) });
