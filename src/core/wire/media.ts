import type { InferOutput } from 'valibot';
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

/** A game in a list of the store. */
export interface GameCard {
  appId: number;
  name: string;
  /** An address, or empty. */
  image: string;
  /** As the store writes it in the region, or empty. */
  price: string;
  /** In percent. */
  discount: number;
  free: boolean;
}

/** Empty when the store gave nothing. */
export type FeaturedGames = Partial<Record<'topSellers' | 'specials' | 'newReleases', GameCard[]>>;

export interface GameTrailer {
  name: string;
  /** An address, or empty. */
  thumbnail: string;
  /** The address of an HLS playlist. */
  hls: string;
}

export interface GameStoreDetails {
  name: string;
  headerImage: string | null;
  isFree: boolean;
  /** As the store writes it in the region, or empty. */
  price: string;
  /** In percent. */
  discount: number;
  metacritic: number | null;
  comingSoon: boolean;
  shortDescription: string;
  genres: string[];
  features: string[];
  /** As the store writes it, or empty. */
  releaseDate: string;
  developers: string[];
  publishers: string[];
  windows: boolean;
  mac: boolean;
  linux: boolean;
  /** How many there are. */
  reviews: number | null;
  trailers?: GameTrailer[];
  /** Addresses of pictures. */
  screenshots: string[];
  website: string;
}

export interface MediaMethods {
  ShareWatchMessage(kind: 'dm' | 'channel', id: string, text: string): void;
}

type Region = { region: string };

export const mediaEndpoints = {
  bots: get<BotsOverview>()('/api/bots'),
  addBotToServer: send()('POST', '/api/bots/{botId}/servers/{serverId}'),
  removeBotFromServer: send()('DELETE', '/api/bots/{botId}/servers/{serverId}'),
  botAlertRoles: get<BotAlertRole[]>()('/api/bots/servers/{serverId}/free-games/alerts'),
  setBotAlertRole: send<{ subscribed: boolean }>()(
    'PUT',
    '/api/bots/servers/{serverId}/free-games/alerts/{source}',
  ),
  gameArt: get<{ appId: number | null; image: string | null }, { name: string }>()('/api/game-art'),
  gameSearch: get<GameCard[], { q: string } & Region>()('/api/game-search'),
  gameFeatured: get<FeaturedGames, Region>()('/api/game-featured'),
  gameBrowse: get<GameCard[], { q: string; genre: string; price: string; sort: string } & Region>()(
    '/api/game-browse',
  ),
  gameDetails: get<GameStoreDetails, { appId: number } & Region>()('/api/game-details'),
} as const;
