import type { InferOutput } from 'valibot';
import type * as answers from './answers/games';
import { get, send } from './endpoint';
import type { storeOrder, storePrice, storeRegion } from './input/media';

/** Where the store's prices come from. */
export type StoreRegion = InferOutput<typeof storeRegion>;
export type StorePrice = InferOutput<typeof storePrice>;
export type StoreOrder = InferOutput<typeof storeOrder>;

export interface Bot {
  id: string;
  userName: string;
  displayName: string;
  description: string;
  avatarUrl: string | null;
  accentColor: string | null;
  badgeText: string | null;
  badgeColor: string | null;
  inServerIds: string[];
}

/** One of the user's servers, as a place for bots. */
export interface BotServerOption {
  id: string;
  name: string;
  iconUrl: string | null;
  iconColor: string | null;
  canManage: boolean;
}

export interface BotsOverview {
  bots: Bot[];
  servers: BotServerOption[];
}

/** What one store announces through the free-games bot, as a role that members of a server can take. */
export interface BotAlertRole {
  /** The store. */
  source: string;
  name: string;
  color: string | null;
  /** Whether the person hears of it in that server. */
  subscribed: boolean;
}

export type GameCard = InferOutput<typeof answers.gameCard>;

export type FeaturedGames = InferOutput<typeof answers.featuredGames>;

export type GameTrailer = InferOutput<typeof answers.gameTrailer>;

export type GameStoreDetails = InferOutput<typeof answers.gameStoreDetails>;

export interface MediaMethods {
  ShareWatchMessage(kind: 'dm' | 'channel', id: string, text: string): void;
}

export const mediaEndpoints = {
  bots: get<BotsOverview>()('/api/bots'),
  addBotToServer: send()('POST', '/api/bots/{botId}/servers/{serverId}'),
  removeBotFromServer: send()('DELETE', '/api/bots/{botId}/servers/{serverId}'),
  botAlertRoles: get<BotAlertRole[]>()('/api/bots/servers/{serverId}/free-games/alerts'),
  setBotAlertRole: send()('PUT', '/api/bots/servers/{serverId}/free-games/alerts/{source}'),
  gameArt: get<{ appId: number | null; image: string | null }>()('/api/game-art'),
  gameSearch: get<GameCard[]>()('/api/game-search'),
  gameFeatured: get<FeaturedGames>()('/api/game-featured'),
  gameBrowse: get<GameCard[]>()('/api/game-browse'),
  gameDetails: get<GameStoreDetails>()('/api/game-details'),
} as const;
