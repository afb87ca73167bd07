/*
 * Keeps unsent text in a store outside the components, so it outlives them but not a reload of the
 * page. Components follow it with useDraft; other code uses setDraft and draftOf.
 */
import { create } from 'zustand';
import { withEntry } from '@/core/state/records';

/** Unsent text by conversation, so that looking elsewhere loses none. */
const useDrafts = create<Record<string, string>>()(() => ({}));

export function useDraft(conversationId: string) {
  const text = useDrafts((drafts) => drafts[conversationId] ?? '');
  return [text, (next: string) => setDraft(conversationId, next)] as const;
}

export function setDraft(conversationId: string, text: string): void {
  useDrafts.setState((drafts) => withEntry(drafts, conversationId, text));
}

export const draftOf = (conversationId: string): string => useDrafts.getState()[conversationId] ?? '';
