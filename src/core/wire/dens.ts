import { get, send } from './endpoint';
import type { UploadedFile } from './messages';
import type { DenStats } from './rooms';
import type { IsoTime } from './values';

/** Visiting people's Dens: the door, and the music inside. */

export type DenEntryStatus = 'pending' | 'approved' | 'denied' | 'cancelled';

/** Somebody asks to be let into a Den. An approval holds for that one visit. */
export interface DenEntryRequest {
  id: string;
  ownerId: string;
  visitorId: string;
  visitorName: string;
  status: DenEntryStatus;
  /** A request that nobody answered lapses then. */
  expiresAt: IsoTime;
}

/** Music that the owner uploaded; a Den's tracks are told apart by their place in the list. */
export interface DenTrack {
  title: string;
}

export interface DensMethods {
  RequestDenEntry(ownerId: string): DenEntryRequest;
  /** After a lost connection; null when the request is over. */
  ResumeDenEntry(requestId: string): DenEntryRequest | null;
  /** Ends an approved visit as well. */
  CancelDenEntry(requestId: string): void;
  /** Those that wait at the own Den. */
  GetDenEntryRequests(): DenEntryRequest[];
  RespondDenEntry(requestId: string, approve: boolean): void;
  /** Both play in the Den that the caller is in. */
  DenMusicPlay(request: string): void;
  DenMusicPlayTrack(index: number): void;
}

export interface DensEvents {
  /** Told to the visitor and the owner. */
  DenEntryChanged(request: DenEntryRequest): void;
  /** Told to the owner: somebody came, or liked the room. */
  DenStatsChanged(stats: DenStats): void;
}

export const densEndpoints = {
  denTracks: get<DenTrack[]>()('/api/dens/{ownerId}/tracks'),
  uploadDenTrack: send<UploadedFile>()('POST', '/api/dens/me/tracks'),
  deleteDenTrack: send()('DELETE', '/api/dens/me/tracks/{index}'),
  /** Pictures for frames, posters, boards and shelves. */
  uploadWallArt: send<UploadedFile>()('POST', '/api/dens/me/wall-art'),
} as const;
