import type { Reaction } from '@/core/wire/messages';
import { badRequest } from './refusal';

const MAX_KINDS = 30;

/** The reactions with one person's added or taken away; the same list when that changes nothing. */
export function withReaction(reactions: Reaction[], emoji: string, userId: string, on: boolean): Reaction[] {
  const present = reactions.find((one) => one.emoji === emoji);
  if ((present?.userIds.includes(userId) ?? false) === on) return reactions;
  if (!present) {
    if (reactions.length >= MAX_KINDS) throw badRequest('There are enough reactions here.');
    return [...reactions, { emoji, userIds: [userId] }];
  }
  const userIds = on ? [...present.userIds, userId] : present.userIds.filter((id) => id !== userId);
  return reactions
    .map((one) => (one === present ? { emoji, userIds } : one))
    .filter((one) => one.userIds.length > 0);
}
