/** The wording and grouping of everything that server channels announce. */
import { plainWords } from '@/core/messages/marks';
import { isFreeGamesBot } from '@/core/notifications/freeGamesBot';
import type { AppNotification } from '@/core/notifications/notify';
import { previewText } from '@/core/notifications/previewText';
import type { ChatHubEvents } from '@/core/wire/hub';
import type { ChatMessage } from '@/core/wire/messages';
import type { NavigationTarget } from '@/core/wire/navigation';

/**
 * Taken from the first parameter of the event's handler, so the wording here is checked against
 * the wire types.
 */
type PayloadOf<E extends keyof ChatHubEvents> = Parameters<ChatHubEvents[E]>[0];

/** The server of a channel, as far as it is known. */
export interface Place {
  serverId?: string;
  serverName?: string;
}

/**
 * Without a name the title stands alone, with no dot after it.
 */
const withServer = (title: string, { serverName }: Place) =>
  serverName ? `${title} · ${serverName}` : title;

/**
 * A target needs the server as well as the channel. Without a server id the notification leads
 * nowhere.
 */
function channelTarget(channelId: string, { serverId }: Place): NavigationTarget | undefined {
  return serverId ? { type: 'channel', serverId, channelId } : undefined;
}

export function messageNotification(message: ChatMessage, isMention: boolean, place: Place): AppNotification {
  const { authorDisplayName: author, channelId } = message;
  const isBot = isFreeGamesBot(message.authorId);
  // The group key is the same as for activityNotification, so both kinds of news about a channel
  // share a group. A bot's post that mentions the person is not marked as isBot, but its group
  // keeps the bot's label and noun.
  return {
    title: withServer(isMention ? `${author} mentioned you` : author, place),
    body: previewText(message.content, !!message.attachmentUrl),
    kind: isMention ? 'mention' : 'message',
    target: channelTarget(channelId, place),
    groupKey: `channel:${channelId}`,
    groupLabel: isBot ? `🎮 ${author}` : (place.serverName ?? 'New messages'),
    groupNoun: isBot ? 'free games' : 'messages',
    isBot: isBot && !isMention,
    fromServerChannel: true,
  };
}

export function botRoleNotification(alert: PayloadOf<'BotRoleMention'>, place: Place): AppNotification {
  const { serverId, channelId, roleName, source } = alert;
  // Grouped by server and source instead of channel: alerts from one source in two channels of a
  // server fall together.
  return {
    title: withServer(`Free Games · ${roleName} alerts`, place),
    body: previewText(alert.content, false),
    kind: 'mention',
    target: channelTarget(channelId, place),
    groupKey: `bot-role:${serverId}:${source}`,
    groupLabel: `Free Games · ${roleName}`,
    groupNoun: 'alerts',
    isBot: true,
    fromServerChannel: true,
  };
}

export function activityNotification(channelId: string, place: Place): AppNotification {
  // Neither author nor text is passed in, so the wording stays general.
  return {
    title: withServer('New message', place),
    body: 'New activity in a channel',
    kind: 'notify',
    target: channelTarget(channelId, place),
    groupKey: `channel:${channelId}`,
    groupLabel: place.serverName ?? 'New messages',
    fromServerChannel: true,
  };
}

export function tableEntryNotification(entry: PayloadOf<'ChannelTableEntryAdded'>): AppNotification {
  const { channelId, channelName, entryTitle } = entry;
  // The entry serves as the place itself, as it carries the server's id and name. Ben adding Kites
  // to news in Garden gives the title "Ben added an entry · news · Garden" and the body "#news:
  // Kites". Its own key prefix keeps entries apart from the channel's messages.
  const label = withServer(channelName, entry);
  return {
    title: `${entry.authorName} added an entry · ${label}`,
    body: entryTitle ? `#${channelName}: ${entryTitle}` : `A new entry was added to #${channelName}.`,
    kind: 'notify',
    target: channelTarget(channelId, entry),
    groupKey: `channel-table:${channelId}`,
    groupLabel: label,
    groupNoun: 'entries',
    fromServerChannel: true,
  };
}

export function reactionNotification(
  reaction: PayloadOf<'MessageReactionNotification'>,
  place: Place,
): AppNotification {
  // Has no group key and is not marked as coming from a server channel, unlike the message
  // notifications above.
  return {
    title: withServer(`${reaction.reactorName} reacted ${reaction.emoji}`, place),
    body: reaction.preview ? plainWords(reaction.preview) : 'Reacted to your message',
    kind: 'notify',
    target: channelTarget(reaction.channelId, place),
  };
}

export function reminderNotification(message: ChatMessage, place: Place): AppNotification {
  // Goes out as a mention whether or not the text holds one. The place serves only the target, so
  // the title does not name the server.
  return {
    title: `Reminder from ${message.authorDisplayName}`,
    body: previewText(message.content, !!message.attachmentUrl),
    kind: 'mention',
    target: channelTarget(message.channelId, place),
  };
}
