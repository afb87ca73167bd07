import type { InferOutput } from 'valibot';
import { get } from './endpoint';
import type { activitySharing, spotifyActivity } from './input/activity';
import type { IsoTime } from './values';

export type SpotifyActivity = InferOutput<typeof spotifyActivity>;

/** Who may see what a person plays and hears. */
export type ActivitySharing = InferOutput<typeof activitySharing>;

/** How much of a game a person has played lately. */
export interface GameActivityRecord {
  userId: string;
  game: string;
  minutes: number;
  lastPlayedAt: IsoTime;
}

/** A film, or episodes of a series, that a person has marked as watched. */
export interface WatchActivityRecord {
  id: string;
  userId: string;
  title: string;
  kind: 'movie' | 'tv';
  /** The title's number in the catalogue. */
  tmdbId: number | null;
  /** The address of a picture. */
  poster: string | null;
  /** Empty when the whole title was marked. */
  episodes: { season: number; episode: number }[];
  at: IsoTime;
}

export interface ActivityMethods {
  GetActivitySharing(): ActivitySharing;
  /** Answers the record as it was saved. */
  SetActivitySharing(sharing: ActivitySharing): ActivitySharing;
  /** The game being played, or null for none. */
  SetActivity(game: string | null): void;
  SetSpotifyActivity(track: SpotifyActivity | null): void;
}

export interface ActivityEvents {
  ActivityChanged(games: Record<string, string> | null): void;
  SpotifyActivityChanged(music: Record<string, SpotifyActivity> | null): void;
  ActivitySharingChanged(sharing: ActivitySharing): void;
}

export const activityEndpoints = {
  friendActivity: get<{ games: GameActivityRecord[]; watched: WatchActivityRecord[] }>()(
    '/api/me/friend-activity',
  ),
  userActivity: get<GameActivityRecord[]>()('/api/users/{userId}/activity'),
  userWatchActivity: get<WatchActivityRecord[]>()('/api/users/{userId}/watch-activity'),
  serverActivity: get<GameActivityRecord[]>()('/api/servers/{serverId}/activity'),
  serverWatchActivity: get<WatchActivityRecord[]>()('/api/servers/{serverId}/watch-activity'),
} as const;
