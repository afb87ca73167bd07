/*
 * Covers several areas with one pattern: a member names its endpoint, puts ids into the path
 * values and sends texts, pictures or layouts as the body through `call`. Game filters go into the
 * query. Only `watchRequest` steps around this and hands `apiRequest` a finished path and body. No
 * member keeps state, so they can be called in any order, and each returns its promise for the
 * caller to handle.
 */
import type { Method } from '@/core/wire/endpoints';
import type { DenLayout, SuggestionStatus } from '@/core/wire/records';
import { apiRequest, call } from './request';

/**
 * Fills in for a region left out of a search, the featured games or the details; browsing requires
 * one.
 */
const DEFAULT_STORE_REGION = 'de';

/** Dens and 3D rooms, ideas, games, films and series, and platform administration. */
export const placesApi = {
  // Dens and 3D rooms
  den: (ownerId: string) => call('den', { ownerId }),
  // Takes no owner, unlike the reading members: the layout is all that is sent.
  saveDen: (layout: DenLayout) => call('saveDen', {}, { body: layout }),
  denTracks: (ownerId: string) => call('denTracks', { ownerId }),
  // A track is addressed by its number alone, again without an owner, while photos and notes need
  // the owner's id and their own.
  deleteDenTrack: (index: number) => call('deleteDenTrack', { index }),
  denPhotos: (ownerId: string) => call('denPhotos', { ownerId }),
  addDenPhoto: (ownerId: string, photo: { imageUrl: string; caption: string }) =>
    call('addDenPhoto', { ownerId }, { body: photo }),
  // Only the caption is sent, so another picture means a new photo.
  updateDenPhoto: (ownerId: string, photoId: string, caption: string) =>
    call('updateDenPhoto', { ownerId, photoId }, { body: { caption } }),
  deleteDenPhoto: (ownerId: string, photoId: string) => call('deleteDenPhoto', { ownerId, photoId }),
  denNotes: (ownerId: string) => call('denNotes', { ownerId }),
  // Without a gift, null has to be passed explicitly and is sent as such.
  addDenNote: (ownerId: string, text: string, gift: string | null) =>
    call('addDenNote', { ownerId }, { body: { text, gift } }),
  deleteDenNote: (ownerId: string, noteId: string) => call('deleteDenNote', { ownerId, noteId }),
  denStats: (ownerId: string) => call('denStats', { ownerId }),
  /** A second like takes the first back. */
  likeDen: (ownerId: string) => call('likeDen', { ownerId }),
  denInviteLink: () => call('denInviteLink', {}),
  joinRoomLink: (token: string) => call('joinRoomLink', {}, { body: { token } }),
  memories: (roomId: string) => call('memories', { roomId }),
  // The picture is optional but the text is not; a memory without a picture still needs a text, if
  // only an empty one.
  addMemory: (roomId: string, memory: { imageUrl?: string; text: string }) =>
    call('addMemory', { roomId }, { body: memory }),
  // Changes the text alone; the picture has no place in this request.
  updateMemory: (roomId: string, memoryId: string, text: string) =>
    call('updateMemory', { roomId, memoryId }, { body: { text } }),
  deleteMemory: (roomId: string, memoryId: string) => call('deleteMemory', { roomId, memoryId }),

  // Ideas board
  suggestions: () => call('suggestions', {}),
  // Without pictures an empty list goes out, so the body has the `images` field either way.
  createSuggestion: (title: string, body: string, images: string[] = []) =>
    call('createSuggestion', {}, { body: { title, body, images } }),
  voteSuggestion: (suggestionId: string) => call('voteSuggestion', { suggestionId }),
  // Status and note travel together, so a caller that changes only the status must still supply a
  // note.
  setSuggestionStatus: (suggestionId: string, status: SuggestionStatus, note: string) =>
    call('setSuggestionStatus', { suggestionId }, { body: { status, note } }),
  deleteSuggestion: (suggestionId: string) => call('deleteSuggestion', { suggestionId }),

  // Games
  gameArt: (name: string) => call('gameArt', {}, { query: { name } }),
  gameSearch: (q: string, region = DEFAULT_STORE_REGION) => call('gameSearch', {}, { query: { q, region } }),
  gameFeatured: (region = DEFAULT_STORE_REGION) => call('gameFeatured', {}, { query: { region } }),
  // All five filters are required here and go into the query together.
  gameBrowse: (q: string, region: string, genre: string, price: string, sort: string) =>
    call('gameBrowse', {}, { query: { q, region, genre, price, sort } }),
  gameDetails: (appId: string, region = DEFAULT_STORE_REGION) =>
    call('gameDetails', {}, { query: { appId, region } }),

  /** The watch area builds its own sub-paths; they go out exactly as given. */
  watchRequest: <Answer>(subPath: string, method: Method = 'GET', body?: unknown) =>
    apiRequest<Answer>(`/api/watch${subPath}`, {
      method,
      body: body === undefined ? undefined : JSON.stringify(body),
    }),

  // Administration
  storageStatus: () => call('storageStatus', {}),
  storageCleanup: (retentionDays: number) => call('storageCleanup', {}, { body: { retentionDays } }),
  createInvite: () => call('createInvite', {}),
};
