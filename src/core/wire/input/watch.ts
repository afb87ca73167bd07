/*
 * Checks what clients send about watch lists: collections, their entries, and queries to the
 * catalogue. Season and episode bounds are shared by an entry's current place and by its marks for
 * watched episodes, so both accept the same numbers.
 */
import * as v from 'valibot';
import { changes, flag, list, oneOf, queryNumber, record, text, whole } from './fields';

/**
 * The limit for the marks of one entry in one update.
 */
const MAX_MARKS = 20_000;

export const watchKind = oneOf('Kind', ['movie', 'tv']);
export const watchStatus = oneOf('Status', ['planned', 'watching', 'finished', 'paused', 'dropped']);

const season = whole('Season', 0, 1000);
const episode = whole('Episode', 0, 10_000);
export const watchEpisodeMark = record({ season, episode });

/**
 * Removes repeated names after the list has been checked, so the limit of 10 counts the
 * repetitions too.
 */
const genres = v.pipe(
  list('Genres', 10, text('Genre', { min: 1, max: 50 })),
  v.transform((names) => [...new Set(names)]),
);

/**
 * Serves creation and update alike. An update that sends just a name therefore comes out with an
 * empty description and shared set to false; a client has to send along what it wants to keep.
 */
const collection = record({
  name: text('Name', { min: 1, max: 80 }),
  description: v.nullish(text('Description', { max: 300 }), ''),
  shared: v.nullish(flag('Shared'), false),
});

export const newWatchEntry = record({
  kind: watchKind,
  /** The title's number in the catalogue; null for one that a person typed in. */
  tmdbId: v.nullish(whole('Title', 1), null),
  title: text('Title', { min: 1, max: 200 }),
  genres: v.optional(genres),
});

/**
 * In an entry's update, null is a value of its own for marks, rating and genres, different from
 * leaving the field out. Notes are not trimmed, which keeps their outer spaces and line breaks.
 */
export const watchBodies = {
  createWatchCollection: collection,
  updateWatchCollection: collection,
  addWatchEntry: newWatchEntry,
  updateWatchEntry: changes({
    status: watchStatus,
    season,
    episode,
    watchedEpisodes: v.nullable(list('Watched episodes', MAX_MARKS, watchEpisodeMark)),
    rating: v.nullable(whole('Rating', 1, 10)),
    notes: text('Notes', { max: 1000, trim: false }),
    genres: v.nullable(genres),
  }),
};

/**
 * A missing word becomes the empty string, so code behind the query needs no case for undefined.
 */
const word = (label: string, max: number) => v.optional(text(label, { max }), '');

export const watchQueries = {
  watchGenres: record({ kind: watchKind }),
  watchBrowse: record({
    kind: watchKind,
    q: word('Search', 100),
    sort: word('Sort', 50),
    page: queryNumber('Page'),
    genre: queryNumber('Genre'),
    category: word('Category', 50),
  }),
  watchProviders: record({ region: text('Region', { max: 10 }) }),
};
