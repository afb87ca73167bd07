import type { StoreApi } from 'zustand';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection } from '@/core/hub/hub';
import type { MessageHistory } from '@/core/messages/messageHistory';
import { changeMessage, receiveMessages, removeMessage } from '@/core/messages/messageLists';
import { type AppNotification, notify } from '@/core/notifications/notify';
import { isWindowFocused } from '@/core/notifications/windowFocus';
import { useServersStore } from '@/core/servers/serversStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import { createBurst } from '@/core/state/burst';
import { createKeyedTimers } from '@/core/state/keyedTimers';
import { withEntry, withMember } from '@/core/state/records';
import type { ChatMessage } from '@/core/wire/messages';
import {
  activityNotification,
  botRoleNotification,
  messageNotification,
  type Place,
  reactionNotification,
  reminderNotification,
  tableEntryNotification,
} from './channelNotifications';
import type { ChatStore } from './chatStore';
import { isJoined } from './joinedChannels';
import { attentionFor } from './messageAttention';

const TYPING_SHOWN_MS = 4000;
const SEND_NOTICE_SHOWN_MS = 5000;

/** Merges what the hub pushes about channels, and decides what of it reaches for the person's attention. */
export function attachChannelEvents(
  store: StoreApi<ChatStore>,
  history: MessageHistory,
  shownChannelId: () => string | null,
): void {
  const hub = getHubConnection();
  const { getState: get, setState: set } = store;
  const settings = () => useSettingsStore.getState();
  const isMuted = (channelId: string) => settings().mutedChannels.includes(channelId);
  const isOpen = (channelId: string) => get().activeChannelId === channelId;
  const placeOf = (channelId: string): Place => {
    const serverId = get().channelServer[channelId];
    return {
      serverId,
      serverName: useServersStore.getState().servers.find(({ id }) => id === serverId)?.name,
    };
  };

  const editList = (channelId: string, edit: (list: ChatMessage[]) => ChatMessage[]) =>
    set((state) => {
      const list = state.messages[channelId];
      return list ? { messages: withEntry(state.messages, channelId, edit(list)) } : state;
    });
  const change = (channelId: string, messageId: number, changes: Partial<ChatMessage>) => {
    arrivals.flush();
    history.changedLive(messageId);
    editList(channelId, (list) => changeMessage(list, messageId, changes));
  };

  hub.on('MessageRejected', ({ channelId, reason }) => {
    const sendNotice = { channelId, text: reason, at: Date.now() };
    set({ sendNotice });
    setTimeout(
      () => set((state) => (state.sendNotice === sendNotice ? { sendNotice: null } : state)),
      SEND_NOTICE_SHOWN_MS,
    );
  });

  /** The newest message of each channel that has been announced: a repeated event is nothing new. */
  const lastAnnounced = new Map<string, number>();
  const arrivals = createBurst<ChatMessage>((arrived) => {
    for (const { id } of arrived) history.changedLive(id);

    const user = useAuthStore.getState().user;
    const { activeChannelId } = get();
    const unread: Record<string, number> = {};
    const announcements: AppNotification[] = [];
    let sounds = false;
    for (const message of arrived) {
      const { id, channelId, authorId } = message;
      if (!user || authorId === user.id || id <= (lastAnnounced.get(channelId) ?? 0)) continue;
      lastAnnounced.set(channelId, id);
      const attention = attentionFor(message, user, {
        isOpen: channelId === activeChannelId,
        isMuted: isMuted(channelId),
      });
      if (attention.counts) unread[channelId] = (unread[channelId] ?? 0) + 1;
      if (attention.notifies) {
        announcements.push(messageNotification(message, attention.isMention, placeOf(channelId)));
      }
      sounds ||= attention.sounds;
    }

    set((state) => {
      const { lists, complete } = receiveMessages(
        { lists: state.messages, complete: state.historyComplete },
        arrived,
        (message) => message.channelId,
        shownChannelId(),
      );
      return { messages: lists, historyComplete: complete, unread: added(state.unread, unread) };
    });
    for (const { channelId, authorId } of arrived) {
      if (get().typing[channelId]?.includes(authorId)) setTyping(channelId, authorId, false);
    }
    for (const item of announcements) notify(item);
    if (sounds) uiSounds.mention();
    if (
      activeChannelId &&
      arrived.some(({ channelId, authorId }) => channelId === activeChannelId && authorId !== user?.id)
    ) {
      get().markRead(activeChannelId);
    }
  });

  hub.on('ReminderDue', ({ message }) => notify(reminderNotification(message, placeOf(message.channelId))));
  hub.on('MessageReceived', arrivals.add);

  hub.on('BotRoleMention', (alert) => {
    if (settings().botNotifications === 'off') return;
    if (isOpen(alert.channelId)) return uiSounds.mention();
    notify(botRoleNotification(alert, { ...placeOf(alert.channelId), serverId: alert.serverId }));
  });

  /** News of a channel whose messages do not arrive here: counted and announced without them. */
  const announceUnseen = (
    serverId: string,
    channelId: string,
    isHeardAnyway: boolean,
    item: () => AppNotification,
  ) => {
    get().registerChannels(serverId, [channelId]);
    if (isHeardAnyway || isOpen(channelId) || isMuted(channelId)) return;
    set((state) => ({ unread: added(state.unread, { [channelId]: 1 }) }));
    notify(item());
  };
  hub.on('ServerActivity', ({ serverId, channelId }) =>
    announceUnseen(serverId, channelId, isJoined(channelId), () =>
      activityNotification(channelId, placeOf(channelId)),
    ),
  );
  hub.on('ChannelTableEntryAdded', (entry) =>
    announceUnseen(entry.serverId, entry.channelId, false, () => tableEntryNotification(entry)),
  );

  hub.on('MessageEdited', (message) => change(message.channelId, message.id, message));
  hub.on('MessageDeleted', ({ channelId, messageId }) => {
    arrivals.flush();
    history.changedLive(messageId, 'deleted');
    editList(channelId, (list) => removeMessage(list, messageId));
  });

  const typingTimer = createKeyedTimers(TYPING_SHOWN_MS);
  const setTyping = (channelId: string, userId: string, isTyping: boolean) =>
    set(({ typing }) => ({
      typing: withEntry(typing, channelId, withMember(typing[channelId] ?? [], userId, isTyping)),
    }));
  hub.on('UserTyping', ({ channelId, userId }) => {
    setTyping(channelId, userId, true);
    typingTimer(`${channelId} ${userId}`, () => setTyping(channelId, userId, false));
  });

  hub.on('ReactionsUpdated', ({ channelId, messageId, reactions }) =>
    change(channelId, messageId, { reactions }),
  );
  hub.on('MessageReactionNotification', (reaction) => {
    const isSeen = isOpen(reaction.channelId) && isWindowFocused();
    if (!useAuthStore.getState().user || !settings().reactionNotifications || isSeen) return;
    notify(reactionNotification(reaction, { ...placeOf(reaction.channelId), serverId: reaction.serverId }));
  });
  hub.on('MessagePinChanged', ({ channelId, messageId, isPinned }) => {
    change(channelId, messageId, { isPinned });
    if (get().pinned[channelId]) void get().loadPins(channelId);
  });
  hub.on('PollUpdated', ({ channelId, messageId, poll }) => change(channelId, messageId, { poll }));
}

function added(counts: Record<string, number>, more: Record<string, number>): Record<string, number> {
  const entries = Object.entries(more).map(([id, count]) => [id, (counts[id] ?? 0) + count] as const);
  return entries.length === 0 ? counts : { ...counts, ...Object.fromEntries(entries) };
}
