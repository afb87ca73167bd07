import { get, send } from './endpoint';
import type { Untyped } from './values';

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

export type GameCard = Untyped;

export interface MediaMethods {
  ShareWatchMessage(kind: 'dm' | 'channel', id: string, text: string): void;
}

type Region = { region: string };

export const mediaEndpoints = {
  bots: get<BotsOverview>()('/api/bots'),
  addBotToServer: send()('POST', '/api/bots/{botId}/servers/{serverId}'),
  removeBotFromServer: send()('DELETE', '/api/bots/{botId}/servers/{serverId}'),
  botAlertRoles: get<Untyped[]>()('/api/bots/servers/{serverId}/free-games/alerts'),
  setBotAlertRole: send<{ subscribed: boolean }>()(
    'PUT',
    '/api/bots/servers/{serverId}/free-games/alerts/{source}',
  ),
  gameArt: get<{ appId: string | null; image: string | null }, { name: string }>()('/api/game-art'),
  gameSearch: get<GameCard[], { q: string } & Region>()('/api/game-search'),
  gameFeatured: get<Record<string, GameCard[]>, Region>()('/api/game-featured'),
  gameBrowse: get<GameCard[], { q: string; genre: string; price: string; sort: string } & Region>()(
    '/api/game-browse',
  ),
  gameDetails: get<Untyped, { appId: string } & Region>()('/api/game-details'),
} as const;
