import type { Conversation } from '@/core/wire/social';

/** The order of conversations: what was written last comes first. */
export const byNewestMessage = (a: Conversation, b: Conversation): number =>
  (b.lastAt ?? '').localeCompare(a.lastAt ?? '');
