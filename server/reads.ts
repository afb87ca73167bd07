/** How far each person has read in each channel and conversation. */
import { channelsOf } from './access';
import type { World } from './state';

const key = (userId: string, placeId: string) => `${userId}:${placeId}`;

/** Message id 0 stands for the newest. Reading never goes backwards: answers can arrive out of order. */
export function markRead(world: World, userId: string, placeId: string, messageId: number): void {
  const newest = world.messages.newestId(placeId);
  const id = key(userId, placeId);
  const known = world.readMarks.get(id)?.messageId ?? 0;
  world.readMarks.set(id, { id, messageId: Math.max(known, Math.min(messageId || newest, newest)) });
}

/** Makes a message and all after it unread again. */
export function markUnread(world: World, userId: string, placeId: string, messageId: number): void {
  const id = key(userId, placeId);
  world.readMarks.set(id, { id, messageId: Math.max(0, messageId - 1) });
}

export function unreadCount(world: World, userId: string, placeId: string): number {
  const seen = world.readMarks.get(key(userId, placeId))?.messageId ?? 0;
  return world.messages.after(placeId, seen).filter((entry) => entry.authorId !== userId).length;
}

/** What was said before someone joined does not wait for them. */
export function markServerRead(world: World, userId: string, serverId: string): void {
  for (const channel of channelsOf(world, serverId)) markRead(world, userId, channel.id, 0);
}
