/** How far each person has read in each channel and conversation. */
import { isNewsTo } from '@/core/messages/callLines';
import { channelsOf } from './access';
import { type MessageEntry, now, type World } from './state';

const key = (userId: string, placeId: string) => `${userId}:${placeId}`;

/** Message id 0 stands for the newest. Reading never goes backwards: answers can arrive out of order. */
export function markRead(world: World, userId: string, placeId: string, messageId: number): void {
  const newest = world.messages.newestId(placeId);
  const id = key(userId, placeId);
  const known = world.readMarks.get(id)?.messageId ?? 0;
  const read = Math.max(known, Math.min(messageId || newest, newest));
  world.readMarks.set(id, { id, messageId: read, lookedAt: now() });
}

/** Makes a message and all after it unread again. */
export function markUnread(world: World, userId: string, placeId: string, messageId: number): void {
  const id = key(userId, placeId);
  world.readMarks.set(id, { ...world.readMarks.get(id), id, messageId: Math.max(0, messageId - 1) });
}

const lastRead = (world: World, userId: string, placeId: string): number =>
  world.readMarks.get(key(userId, placeId))?.messageId ?? 0;

export function unreadCount(world: World, userId: string, placeId: string): number {
  const unseen = world.messages.after(placeId, lastRead(world, userId, placeId));
  return unseen.filter((entry) => isNewsTo(userId, entry)).length + newEntries(world, userId, placeId);
}

/** In a channel that is a table. */
function newEntries(world: World, userId: string, channelId: string): number {
  const table = world.channelTables.get(channelId);
  if (!table?.enabled) return 0;
  const since = world.readMarks.get(key(userId, channelId))?.lookedAt ?? '';
  return table.rows.filter(({ authorId, createdAt }) => authorId !== userId && createdAt > since).length;
}

export const isUnread = (world: World, userId: string, entry: MessageEntry): boolean =>
  entry.id > lastRead(world, userId, entry.placeId) && isNewsTo(userId, entry);

/** What was said before someone joined does not wait for them. */
export function markServerRead(world: World, userId: string, serverId: string): void {
  for (const channel of channelsOf(world, serverId)) markRead(world, userId, channel.id, 0);
}
