/*
 * Declares the contract for a board of ideas: the shape of an idea, the events about ideas, and
 * the endpoints that list, create, vote on, moderate and delete them. The status type is inferred
 * from a valibot schema, so it follows whatever that schema accepts. Among these endpoints only
 * the list hands back ideas.
 */
import type { InferOutput } from 'valibot';
import { get, send } from './endpoint';
import type { suggestionStatus } from './input/suggestions';
import type { UploadedFile } from './messages';
import type { IsoTime } from './values';

export type SuggestionStatus = InferOutput<typeof suggestionStatus>;

/** An idea on the platform's board. */
export interface Suggestion {
  id: string;
  title: string;
  body: string;
  images: string[];
  status: SuggestionStatus;
  /** A moderator's word on it, for everyone. */
  statusNote: string | null;
  votes: number;
  voted: boolean;
  authorId: string;
  authorName: string;
  createdAt: IsoTime;
  updatedAt: IsoTime;
}

export interface SuggestionsEvents {
  SuggestionsChanged(): void;
  SuggestionAdded(idea: { authorId: string; authorName: string; title: string }): void;
  /**
   * Carries a title but no id, so it suits a notice to a person, not finding the idea in a loaded
   * list.
   */
  SuggestionStatusChanged(idea: { status: SuggestionStatus; title: string; note: string | null }): void;
  SuggestionDeleted(idea: { title: string }): void;
}

export const suggestionsEndpoints = {
  suggestions: get<{ items: Suggestion[]; canModerate: boolean }>()('/api/suggestions'),
  createSuggestion: send()('POST', '/api/suggestions'),
  /** Multipart, one field `file`. */
  uploadSuggestionImage: send<UploadedFile>()('POST', '/api/suggestions/images'),
  voteSuggestion: send()('POST', '/api/suggestions/{suggestionId}/vote'),
  setSuggestionStatus: send()('PUT', '/api/suggestions/{suggestionId}/status'),
  deleteSuggestion: send()('DELETE', '/api/suggestions/{suggestionId}'),
} as const;
