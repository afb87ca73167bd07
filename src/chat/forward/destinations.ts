/*
 * Brings conversations, friends and channels into one list of rows with a common shape, in that
 * order, and searches it. Keys carry the kind as a prefix, so a person and a channel with equal
 * ids stay apart in a selection.
 */
import type { PersonSummary } from '@/core/wire/people';
import type { Conversation } from '@/core/wire/social';

/** One place that a message can be sent to. */
export interface ShareDestination {
  /** People keep theirs when their first conversation begins. */
  key: string;
  kind: 'dm' | 'channel';
  /** Empty for a friend without a conversation. */
  id: string;
  /** Only of such a friend. */
  userId?: string;
  name: string;
  sub: string;
  avatarUrl?: string | null;
  accent?: string | null;
}

export interface ChannelChoice {
  id: string;
  name: string;
  serverName: string;
}

export function shareDestinations(
  conversations: readonly Conversation[],
  channels: readonly ChannelChoice[],
  /** Left out where only existing conversations can be chosen. */
  friends: readonly PersonSummary[] = [],
): ShareDestination[] {
  // Friends who have a conversation are left out below, or they would be listed twice under the
  // same key. Conversations without a user give no row.
  const known = new Set(conversations.map(({ user }) => user?.id));
  return [
    ...conversations
      .filter(({ user }) => user)
      .map(
        ({ id, user }): ShareDestination => ({
          key: `person:${user.id}`,
          kind: 'dm',
          id,
          name: user.displayName || user.userName || 'Unknown',
          sub: `@${user.userName || 'unknown'}`,
          avatarUrl: user.avatarUrl,
          accent: user.accentColor,
        }),
      ),
    ...friends
      .filter(({ id }) => !known.has(id))
      .map(
        (friend): ShareDestination => ({
          key: `person:${friend.id}`,
          kind: 'dm',
          id: '',
          userId: friend.id,
          name: friend.displayName,
          sub: `@${friend.userName}`,
          avatarUrl: friend.avatarUrl,
          accent: friend.accentColor,
        }),
      ),
    ...channels.map(
      ({ id, name, serverName }): ShareDestination => ({
        key: `channel:${id}`,
        kind: 'channel',
        id,
        name,
        sub: serverName,
      }),
    ),
  ];
}

export function matchingDestinations(rows: readonly ShareDestination[], search: string) {
  const wanted = search.trim().toLowerCase();
  return rows.filter(({ name, sub }) => [name, sub].some((text) => text.toLowerCase().includes(wanted)));
}
