/*
 * Turns calls about dens, their photos, notes and tracks, and a room's memories into requests. A
 * method names an endpoint and hands `call` the path values and the body, and `call` takes
 * address, method and types from the wire's table. The two uploads go through `uploadFile` instead
 * and borrow only their path from that table. Nothing is kept here between calls, and failures
 * reach the caller as rejected promises.
 */
import type { GuestbookGift } from '@/core/den/guestbookGifts';
import type { DenLayout } from '@/core/wire/den';
import { endpoints } from '@/core/wire/endpoints';
import { call } from './request';
import { uploadFile } from './upload';

/** Dens and 3D rooms. */
export const roomsApi = {
  den: (ownerId: string) => call('den', { ownerId }),
  saveDen: (layout: DenLayout) => call('saveDen', {}, { body: layout }),
  denTracks: (ownerId: string) => call('denTracks', { ownerId }),
  // The track is named by a number, not an id. 0 is a usable value, since `fillPath` writes it as
  // text without testing it.
  deleteDenTrack: (index: number) => call('deleteDenTrack', { index }),
  uploadDenTrack: (file: File) => uploadFile(file, undefined, endpoints.uploadDenTrack.path),
  uploadWallArt: (file: File) => uploadFile(file, undefined, endpoints.uploadWallArt.path),
  denPhotos: (ownerId: string) => call('denPhotos', { ownerId }),
  addDenPhoto: (ownerId: string, photo: { imageUrl: string; caption: string }) =>
    call('addDenPhoto', { ownerId }, { body: photo }),
  updateDenPhoto: (ownerId: string, photoId: string, caption: string) =>
    call('updateDenPhoto', { ownerId, photoId }, { body: { caption } }),
  deleteDenPhoto: (ownerId: string, photoId: string) => call('deleteDenPhoto', { ownerId, photoId }),
  pinDenPhoto: (ownerId: string, photoId: string) => call('pinDenPhoto', { ownerId, photoId }),
  denNotes: (ownerId: string) => call('denNotes', { ownerId }),
  // A null gift is sent as `"gift":null`, while an undefined one would vanish from the JSON.
  addDenNote: (ownerId: string, text: string, gift: GuestbookGift | null) =>
    call('addDenNote', { ownerId }, { body: { text, gift } }),
  deleteDenNote: (ownerId: string, noteId: string) => call('deleteDenNote', { ownerId, noteId }),
  denStats: (ownerId: string) => call('denStats', { ownerId }),
  /** A second like takes the first back. */
  likeDen: (ownerId: string) => call('likeDen', { ownerId }),
  denInviteLink: () => call('denInviteLink', {}),
  joinRoomLink: (token: string) => call('joinRoomLink', {}, { body: { token } }),
  memories: (roomId: string) => call('memories', { roomId }),
  // Without a picture `imageUrl` is undefined, and `JSON.stringify` leaves the field out.
  addMemory: (roomId: string, memory: { imageUrl?: string; text: string }) =>
    call('addMemory', { roomId }, { body: memory }),
  updateMemory: (roomId: string, memoryId: string, text: string) =>
    call('updateMemory', { roomId, memoryId }, { body: { text } }),
  deleteMemory: (roomId: string, memoryId: string) => call('deleteMemory', { roomId, memoryId }),
};
