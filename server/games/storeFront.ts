/** A store of invented games, for a server that reaches no real one: prices by region, filters, sorts and lists. */
import type {
  FeaturedGames,
  GameCard,
  GameStoreDetails,
  StoreOrder,
  StorePrice,
  StoreRegion,
} from '@/core/wire/media';
import { DARK_GAMES } from './darkGames';
import { FAST_GAMES } from './fastGames';
import { QUIET_GAMES } from './quietGames';
import { type StoreGame, TAGS } from './storeGame';

/** Far above the numbers of real games, whose pages nobody should land on by accident. */
const FIRST_ID = 990_000_001;
const DAY_MS = 24 * 60 * 60_000;
const MAX_FOUND = 30;
const MAX_FEATURED = 10;
/**
 * The last day counts too: a game 75 days old is still new.
 */
const NEW_FOR_DAYS = 75;

export type NumberedGame = StoreGame & { appId: number };

/**
 * The number depends on the place in the joined lists, so a game added to FAST_GAMES moves those
 * of all quiet and dark games.
 */
const GAMES: readonly NumberedGame[] = [...FAST_GAMES, ...QUIET_GAMES, ...DARK_GAMES].map((game, index) => ({
  ...game,
  appId: FIRST_ID + index,
}));
const byId = new Map(GAMES.map((game) => [game.appId, game]));

export const gameWithId = (appId: number): NumberedGame | undefined => byId.get(appId);

/**
 * Reduces a name to small letters and digits with single spaces, so that punctuation never decides
 * a match: "Moss & Mortar" becomes "moss mortar".
 */
const plain = (name: string): string =>
  name
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]+/gu, ' ')
    .trim();
/**
 * If two names come down to the same words, the later game takes the entry.
 */
const byName = new Map(GAMES.map((game) => [plain(game.name), game]));
export const gameNamed = (name: string): NumberedGame | undefined => byName.get(plain(name));

/** Each region has its own price points; none is another's at today's rate. */
const REGIONS = {
  de: { share: 1, show: (price: string) => `${price.replace('.', ',')}€` },
  us: { share: 1, show: (price: string) => `$${price}` },
  gb: { share: 0.84, show: (price: string) => `£${price}` },
} satisfies Record<StoreRegion, unknown>;

/** What a game costs today, or nothing as long as nobody knows. */
function priceOf({ price, off = 0 }: StoreGame, region: StoreRegion): number | undefined {
  // Nothing is kept apart from 0, which means free.
  if (price === undefined) return undefined;
  // A price of 0 stays 0. Others are rounded to a whole number and end in .99, with 0.99 as the
  // least: 24.99 in gb is 20.9916, then 21, then 20.99.
  const full = price && Math.max(Math.round(price * REGIONS[region].share) - 0.01, 0.99);
  // Multiplying by the percentage left gives cents, which are rounded before the division: 24.99
  // with 55 off is 1124.55, so 11.25.
  return Math.round(full * (100 - off)) / 100;
}

function priceText(game: StoreGame, region: StoreRegion): string {
  const price = priceOf(game, region);
  return price === undefined ? '' : REGIONS[region].show(price.toFixed(2));
}

/** Gives the address of a game's picture. */
export type PictureOf = (game: NumberedGame) => string;

/**
 * Takes region and picture first, so that the result can go straight into map. A game at 100 off
 * counts as free, as its price today is 0.
 */
const cardOf =
  (region: StoreRegion, picture: PictureOf) =>
  (game: NumberedGame): GameCard => ({
    appId: game.appId,
    name: game.name,
    image: picture(game),
    price: priceText(game, region),
    discount: game.off ?? 0,
    free: priceOf(game, region) === 0,
  });

type Order = (region: StoreRegion) => (a: NumberedGame, b: NumberedGame) => number;

/**
 * Direction comes first and region second, because ORDERS holds functions that still wait for a
 * region.
 */
const byPrice =
  (direction: 1 | -1): Order =>
  (region) =>
  (a, b) => {
    const [one, other] = [priceOf(a, region), priceOf(b, region)];
    // What has no price comes last in either direction.
    if (one === undefined || other === undefined)
      return Number(one === undefined) - Number(other === undefined);
    return direction * (one - other);
  };

const ORDERS = {
  popular: () => (a, b) => b.reviews - a.reviews,
  'price-asc': byPrice(1),
  'price-desc': byPrice(-1),
  // Sorts by the share of readers who recommend a game, however few they are.
  reviews: () => (a, b) => b.liked - a.liked,
  // Games still to come have negative days and would lead this order; featuredGames leaves them
  // out beforehand.
  newest: () => (a, b) => a.daysOld - b.daysOld,
} satisfies Record<StoreOrder, Order>;

export interface Wanted {
  words: string;
  region: StoreRegion;
  tag?: number;
  price?: StorePrice;
  order?: StoreOrder;
}

export function findGames(
  { words, region, tag, price = 'all', order = 'popular' }: Wanted,
  picture: PictureOf,
) {
  // Without words this is one empty part, which every name includes, so nothing is filtered out.
  const parts = plain(words).split(' ');
  // filter makes a new array, so the sort behind it leaves the order of GAMES alone.
  return GAMES.filter((game) => {
    const name = plain(game.name);
    return (
      parts.every((part) => name.includes(part)) &&
      (!tag || game.tags.some((one) => one === tag)) &&
      (price !== 'free' || priceOf(game, region) === 0) &&
      (price !== 'sale' || !!game.off)
    );
  })
    .sort(ORDERS[order](region))
    .slice(0, MAX_FOUND)
    .map(cardOf(region, picture));
}

/**
 * Leaves out games still to come. The top sellers also need a price above 0, so free games are not
 * among them.
 */
export function featuredGames(region: StoreRegion, picture: PictureOf): FeaturedGames {
  const list = (order: StoreOrder, fits: (game: NumberedGame) => boolean) =>
    GAMES.filter((game) => game.daysOld >= 0 && fits(game))
      .sort(ORDERS[order](region))
      .slice(0, MAX_FEATURED)
      .map(cardOf(region, picture));
  return {
    topSellers: list('popular', ({ price }) => !!price),
    specials: list('popular', ({ off }) => !!off),
    newReleases: list('newest', ({ daysOld }) => daysOld <= NEW_FOR_DAYS),
  };
}

const MONTHS = 'Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec'.split(' ');

/**
 * Counts back from the moment of the call, and a negative age gives a date ahead. UTC keeps the
 * day independent of the server's time zone.
 */
function dateText(daysOld: number): string {
  const date = new Date(Date.now() - daysOld * DAY_MS);
  return `${date.getUTCDate()} ${MONTHS[date.getUTCMonth()]}, ${date.getUTCFullYear()}`;
}

type Media = Pick<GameStoreDetails, 'headerImage' | 'trailers' | 'screenshots'>;

/**
 * The caller supplies the media. Missing scores and a review count of 0 become null, and a game
 * without a publisher names its studio.
 */
export function detailsOf(game: NumberedGame, region: StoreRegion, media: Media): GameStoreDetails {
  return {
    ...media,
    name: game.name,
    isFree: game.price === 0,
    price: priceText(game, region),
    discount: game.off ?? 0,
    metacritic: game.score ?? null,
    comingSoon: game.daysOld < 0,
    shortDescription: game.text,
    genres: game.tags.map((tag) => TAGS[tag]),
    features: [...game.features],
    releaseDate: dateText(game.daysOld),
    developers: [game.studio],
    publishers: [game.publisher ?? game.studio],
    windows: game.on.includes('w'),
    mac: game.on.includes('m'),
    linux: game.on.includes('l'),
    reviews: game.reviews || null,
    website: game.website ?? '',
  };
}
