import type { NavigationTarget } from '@/core/wire/navigation';
import type { PersonSummary } from '@/core/wire/people';
import type { Channel, Server } from '@/core/wire/servers';
import type { Conversation } from '@/core/wire/social';
import { quickSwitchScore } from './quickSwitchScore';

const MAX_SHOWN = 50;
/** Where a place stands that only its server's name or its kind matches: behind every match of its own name. */
const DETAIL_SCORE = 4;

export interface Place {
  key: string;
  label: string;
  detail: string;
  /** The other side of a conversation; channels have none. */
  person?: PersonSummary;
  unread: number;
  target: NavigationTarget;
}

interface Known {
  conversations: Conversation[];
  conversationUnread: Record<string, number>;
  channels: Channel[];
  channelUnread: Record<string, number>;
  servers: Server[];
}

export function listPlaces(known: Known): Place[] {
  const serverNames = new Map(known.servers.map(({ id, name }) => [id, name]));
  const conversations = known.conversations.map(
    ({ id, user }): Place => ({
      key: `dm:${id}`,
      label: user.displayName,
      detail: 'Direct message',
      person: user,
      unread: known.conversationUnread[id] ?? 0,
      target: { type: 'dm', conversationId: id },
    }),
  );
  const channels = known.channels
    .filter(({ type }) => type === 'Text')
    .map(
      ({ id, name, serverId }): Place => ({
        key: `ch:${id}`,
        label: name,
        detail: serverNames.get(serverId) ?? '',
        unread: known.channelUnread[id] ?? 0,
        target: { type: 'channel', serverId, channelId: id },
      }),
    );
  return [...conversations, ...channels];
}

/** The best matches first, and of equal ones those with the most unread messages. */
export function findPlaces(places: Place[], query: string): Place[] {
  return places
    .flatMap((place) => {
      const score =
        quickSwitchScore(place.label, query) ??
        (quickSwitchScore(place.detail, query) === null ? null : DETAIL_SCORE);
      return score === null ? [] : [{ place, score }];
    })
    .sort((a, b) => a.score - b.score || b.place.unread - a.place.unread)
    .slice(0, MAX_SHOWN)
    .map(({ place }) => place);
}
