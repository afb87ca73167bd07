/*
 * Sends questions about bots and games through `call`, with ids in the path and filters in the
 * query. The watch area goes to `apiRequest` instead, with a ready path and a body already turned
 * into JSON. There only an undefined body means none; null goes out as the JSON text `null`.
 */
import type { Method } from '@/core/wire/endpoint';
import type { StoreOrder, StorePrice, StoreRegion } from '@/core/wire/media';
import { apiRequest, call } from './request';

/**
 * Used when a search, the featured games or the details are asked for without a region.
 * `gameBrowse` has no default, so its callers must name one.
 */
const DEFAULT_STORE_REGION = 'de';

/** Games, films and series, and bots. */
export const mediaApi = {
  bots: () => call('bots', {}),
  addBotToServer: (botId: string, serverId: string) => call('addBotToServer', { botId, serverId }),
  removeBotFromServer: (botId: string, serverId: string) => call('removeBotFromServer', { botId, serverId }),
  botAlertRoles: (serverId: string) => call('botAlertRoles', { serverId }),
  setBotAlertRole: (serverId: string, source: string, subscribed: boolean) =>
    call('setBotAlertRole', { serverId, source }, { body: { subscribed } }),
  gameArt: (name: string) => call('gameArt', {}, { query: { name } }),
  gameSearch: (q: string, region: StoreRegion = DEFAULT_STORE_REGION) =>
    call('gameSearch', {}, { query: { q, region } }),
  gameFeatured: (region: StoreRegion = DEFAULT_STORE_REGION) =>
    call('gameFeatured', {}, { query: { region } }),
  gameBrowse: (q: string, region: StoreRegion, genre: string, price: StorePrice, sort: StoreOrder) =>
    call('gameBrowse', {}, { query: { q, region, genre, price, sort } }),
  gameDetails: (appId: number, region: StoreRegion = DEFAULT_STORE_REGION) =>
    call('gameDetails', {}, { query: { appId, region } }),
  /** The watch area builds its own sub-paths; they go out exactly as given. */
  watchRequest: <Answer>(subPath: string, method: Method = 'GET', body?: unknown) =>
    apiRequest<Answer>(`/api/watch${subPath}`, {
      method,
      body: body === undefined ? undefined : JSON.stringify(body),
    }),
};
