// @vitest-environment node
import type { GenericSchema } from 'valibot';
import { expect, test } from 'vitest';
import { featuredGames, gameCards, gameStoreDetails } from '@/core/wire/answers/games';
import { playlist } from '@/core/wire/answers/videos';
import { browsePage, providers, seasons, titleDetails } from '@/core/wire/answers/watch';
import { failureText } from './failureText';
import { usable } from './usable';

/**
 * The least that a title needs to be kept: the cases below build on these three fields.
 */
const film = { id: 1, kind: 'movie', title: 'Cove' };
/**
 * What the shape makes of `film`: each gap is filled, so a view need not ask whether a field is
 * there.
 */
const shown = { ...film, poster: null, year: '', score: 0 };

// A value of the wrong kind is treated like a missing one: the year 2020, a number, ends as an
// empty text. In lists the bad items go and the others stay, so only `film` is left of five
// titles. A store list that is absent stays absent, while one that is no list becomes an empty
// one.
test.each<[string, GenericSchema, unknown, object]>([
  [
    'a title with gaps',
    titleDetails,
    { ...film, score: null, genres: null, year: 2020 },
    { ...shown, overview: '', genres: [], trailer: null, seasons: null, episodes: null },
  ],
  [
    'titles among others that nobody can tell',
    browsePage,
    { items: [film, null, {}, [], { ...film, kind: 'person' }], pages: 1 },
    { items: [shown], pages: 1 },
  ],
  ['a season without a name', seasons, [{ number: 2 }], [{ number: 2, name: '', episodeCount: 0 }]],
  [
    'a country with few providers',
    providers,
    { region: 'DE', rent: [{ id: 3, name: 'Kiosk', logo: null }] },
    {
      region: 'DE',
      link: '',
      rent: [{ id: 3, name: 'Kiosk', logo: '' }],
      buy: [],
      free: [],
      ads: [],
      subscription: [],
    },
  ],
  ['a store without lists', featuredGames, {}, {}],
  ['a list of the store that is none', featuredGames, { specials: 'none' }, { specials: [] }],
  ['a playlist', playlist, { videoIds: ['a', 7, 'b'] }, { videoIds: ['a', 'b'] }],
])('takes in %s', async (_, shape, answer, expected) => {
  expect(await usable(shape, Promise.resolve(answer))).toEqual(expected);
});

// Here something is missing that no default can replace, so the whole answer is refused.
test.each<[string, GenericSchema, unknown]>([
  ['a page of nothing', browsePage, {}],
  ['a title without a name', titleDetails, { id: 1, kind: 'tv' }],
  ['a proxy’s text', gameStoreDetails, 'Busy'],
  ['no answer', gameCards, undefined],
])('%s fails in the words of the view', async (_, shape, answer) => {
  // The catch turns the rejection into a value, so that its wording can be checked.
  const error = await usable(shape, Promise.resolve(answer)).catch((reason) => reason);
  expect(failureText(error, 'Please try again.')).toBe('Please try again.');
});
