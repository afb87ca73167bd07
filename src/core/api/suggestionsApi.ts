/*
 * Reads and changes the ideas board through `call`, while pictures go through `uploadFile` with a
 * path from the same endpoint table.
 */
import { endpoints } from '@/core/wire/endpoints';
import type { SuggestionStatus } from '@/core/wire/suggestions';
import { call } from './request';
import { uploadFile } from './upload';

/** The ideas board. */
export const suggestionsApi = {
  suggestions: () => call('suggestions', {}),
  // Without pictures an empty list is sent, so the field is never missing. The pictures are given
  // as strings, not files.
  createSuggestion: (title: string, body: string, images: string[] = []) =>
    call('createSuggestion', {}, { body: { title, body, images } }),
  uploadSuggestionImage: (file: File) => uploadFile(file, undefined, endpoints.uploadSuggestionImage.path),
  voteSuggestion: (suggestionId: string) => call('voteSuggestion', { suggestionId }),
  setSuggestionStatus: (suggestionId: string, status: SuggestionStatus, note: string) =>
    call('setSuggestionStatus', { suggestionId }, { body: { status, note } }),
  deleteSuggestion: (suggestionId: string) => call('deleteSuggestion', { suggestionId }),
};
