import type { DenLayout } from './den';
import { get, send } from './endpoint';
import type { IsoTime } from './values';

export interface DenStats {
  likes: number;
  visits: number;
  /** The signed-in person likes it. */
  liked: boolean;
}

interface Memory {
  authorId: string;
  authorName: string;
  /** A note, or a photo's caption. */
  text: string;
  createdAt: IsoTime;
}

export interface RoomMemory extends Memory {
  id: number;
}

export interface RoomPhoto extends Memory {
  id: string;
  /** A path on the server. */
  imageUrl: string;
}

/** What people left in a room. */
export interface RoomMemories {
  /** The signed-in person may take away what others left. */
  canModerate: boolean;
  /** Newest first. */
  notes: RoomMemory[];
  /** Oldest first. */
  photos: RoomPhoto[];
}

/** A note in a Den's guestbook. */
export interface DenNote {
  id: string;
  authorName: string;
  /** Empty when there is only a gift. */
  text: string;
  /** An emoji. */
  gift: string | null;
  mine: boolean;
}

export interface RoomsMethods {
  RequestDenPresence(): void;
}

export interface ChannelRoomPresence {
  channelId: string;
  userIds: string[];
}

/** A table game that its player may have left by accident. */
export interface OwnGame {
  /** The voice channel, or the owner of the Den. */
  roomId: string;
  /** The channel's name, or the owner's. */
  name: string;
  /** Null for a Den. */
  serverId: string | null;
}

export interface RoomsEvents {
  DenPresenceState(userIds: string[]): void;
  DenPresenceChanged(change: { userId: string; inMyRoom: boolean }): void;
  LoungePresenceState(channels: ChannelRoomPresence[]): void;
  LoungePresenceChanged(channel: ChannelRoomPresence): void;
  /** The running game that the person plays in, wherever they are; null once there is none. */
  OwnGameChanged(game: OwnGame | null): void;
}

export const roomsEndpoints = {
  den: get<DenLayout>()('/api/dens/{ownerId}'),
  saveDen: send<DenLayout>()('PUT', '/api/dens/me'),
  denPhotos: get<Omit<RoomMemories, 'notes'>>()('/api/dens/{ownerId}/photos'),
  addDenPhoto: send()('POST', '/api/dens/{ownerId}/photos'),
  updateDenPhoto: send()('PUT', '/api/dens/{ownerId}/photos/{photoId}'),
  deleteDenPhoto: send()('DELETE', '/api/dens/{ownerId}/photos/{photoId}'),
  /** For a photo that hangs on no board any more. */
  pinDenPhoto: send()('POST', '/api/dens/{ownerId}/photos/{photoId}/pin'),
  denNotes: get<{ canModerate: boolean; notes: DenNote[] }>()('/api/dens/{ownerId}/notes'),
  addDenNote: send()('POST', '/api/dens/{ownerId}/notes'),
  deleteDenNote: send()('DELETE', '/api/dens/{ownerId}/notes/{noteId}'),
  denStats: get<DenStats>()('/api/dens/{ownerId}/stats'),
  likeDen: send<DenStats>()('POST', '/api/dens/{ownerId}/like'),
  denInviteLink: send<{ token: string }>()('POST', '/api/dens/me/invite-link'),
  joinRoomLink: send<{ ownerId: string; ownerName: string }>()('POST', '/api/dens/join-link'),
  memories: get<RoomMemories>()('/api/rooms/{roomId}/memories'),
  addMemory: send()('POST', '/api/rooms/{roomId}/memories'),
  updateMemory: send()('PUT', '/api/rooms/{roomId}/memories/{memoryId}'),
  deleteMemory: send()('DELETE', '/api/rooms/{roomId}/memories/{memoryId}'),
} as const;
