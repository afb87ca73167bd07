/*
 * Checks what clients send about bot alerts, the game store and shared watch messages, as hub
 * arguments, a request body and query strings. The three store choices serve both the queries here
 * and the types that ../media infers from them, so a value added to one of them widens both.
 */
import type { MediaMethods } from '../media';
import type { CallShapes } from './calls';
import { flag, oneOf, queryNumber, record, text } from './fields';
import { messageText, place } from './messages';

export const storeRegion = oneOf('Region', ['de', 'us', 'gb']);
export const storePrice = oneOf('Price', ['all', 'free', 'sale']);
export const storeOrder = oneOf('Order', ['popular', 'price-asc', 'price-desc', 'reviews', 'newest']);
const search = text('Search', { max: 60 });

export const mediaCalls: CallShapes<MediaMethods> = {
  ShareWatchMessage: [oneOf('Kind', ['dm', 'channel']), place, messageText],
};

/**
 * The server and the store stand in the endpoint's path, so the body carries just the switch.
 */
export const mediaBodies = {
  setBotAlertRole: record({ subscribed: flag('Subscribed') }),
};

/**
 * Keys are the endpoint names of mediaEndpoints.
 */
export const mediaQueries = {
  gameArt: record({ name: text('Name', { max: 200 }) }),
  gameSearch: record({ q: search, region: storeRegion }),
  gameFeatured: record({ region: storeRegion }),
  gameBrowse: record({
    q: search,
    region: storeRegion,
    genre: queryNumber('Genre'),
    price: storePrice,
    sort: storeOrder,
  }),
  gameDetails: record({ appId: queryNumber('Game'), region: storeRegion }),
};
