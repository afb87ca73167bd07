/*
 * Connects the hub's channel events to the chat. Changes to messages go to the message core, while
 * reactions, reminders, role alerts and activity in unseen channels become notifications or
 * sounds. Handlers read the store and the settings when an event arrives, so they judge by the
 * channel that is active then. Nothing is returned to detach them with, so a second call on the
 * same hub would add a second set.
 */
import type { StoreApi } from 'zustand';
import { getHubConnection } from '@/core/hub/hub';
import type { MessageCore } from '@/core/messages/messageCore';
import { type AppNotification, notify } from '@/core/notifications/notify';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import type { ChatMessage } from '@/core/wire/messages';
import { placeOf } from './channelAttention';
import {
  activityNotification,
  botRoleNotification,
  reactionNotification,
  reminderNotification,
  tableEntryNotification,
} from './channelNotifications';
import type { ChatStore } from './chatStore';
import { isReceived } from './joinedChannels';

const SEND_NOTICE_SHOWN_MS = 5000;

/** What the hub pushes about channels: their messages, and news that reaches the person without them. */
export function attachChannelEvents(store: StoreApi<ChatStore>, core: MessageCore<ChatMessage>): void {
  const hub = getHubConnection();
  const { getState: get, setState: set } = store;
  const place = (channelId: string) => placeOf(get(), channelId);

  hub.on('MessageReceived', core.arrived);
  // What an edit takes away is missing from the new record.
  const unmarked = { plainLinks: undefined, plainEveryone: undefined, roleMentions: undefined };
  // The blanks are spread first, so marks that the edited message still carries win over them.
  hub.on('MessageEdited', (message) =>
    core.changed(message.channelId, message.id, { ...unmarked, ...message }),
  );
  hub.on('MessageDeleted', ({ channelId, messageId }) => core.deleted(channelId, messageId));
  hub.on('ReactionsUpdated', ({ channelId, messageId, reactions }) =>
    core.changed(channelId, messageId, { reactions }),
  );
  hub.on('PollUpdated', ({ channelId, messageId, poll }) => core.changed(channelId, messageId, { poll }));
  hub.on('MessagePinChanged', ({ channelId, messageId, isPinned }) =>
    core.pinChanged(channelId, messageId, isPinned),
  );
  hub.on('UserTyping', ({ channelId, userId }) => core.typed(channelId, userId));
  hub.on('ChannelUnreadChanged', ({ channelId, count }) => core.unreadChanged(channelId, count));
  // The event's own server id replaces the looked-up one, so the notification can lead to a
  // channel that is not registered yet.
  hub.on('MessageReactionNotification', (reaction) =>
    core.reacted(
      reaction.channelId,
      reactionNotification(reaction, { ...place(reaction.channelId), serverId: reaction.serverId }),
    ),
  );

  hub.on('MessageRejected', ({ channelId, reason }) => {
    const sendNotice = { channelId, text: reason, at: Date.now() };
    set({ sendNotice });
    // Clears the notice only while it is still this very object. With refusals at 0 s and 3 s, the
    // first timer finds the second notice at 5 s and leaves it until 8 s.
    setTimeout(
      () => set((state) => (state.sendNotice === sendNotice ? { sendNotice: null } : state)),
      SEND_NOTICE_SHOWN_MS,
    );
  });

  hub.on('ReminderDue', ({ message }) => notify(reminderNotification(message, place(message.channelId))));
  hub.on('BotRoleMention', (alert) => {
    // This setting silences the sound in the active channel too.
    if (useSettingsStore.getState().botNotifications === 'off') return;
    if (alert.channelId === get().activeChannelId) return uiSounds.mention();
    notify(botRoleNotification(alert, { ...place(alert.channelId), serverId: alert.serverId }));
  });

  /** News of a channel whose messages do not arrive here: counted and announced without them. */
  const announceUnseen = (channelId: string, item: () => AppNotification) => {
    const isMuted = useSettingsStore.getState().mutedChannels.includes(channelId);
    // Stops before counting, so a muted channel gets no number either. The notification is passed
    // as a function and built only past this point.
    if (channelId === get().activeChannelId || isMuted) return;
    core.countOne(channelId);
    notify(item());
  };
  hub.on('ServerActivity', ({ serverId, channelId, messageId }) => {
    // Registering comes first, so that place finds the server for the title and the target.
    get().registerChannels(serverId, [channelId]);
    // A joined channel gets the message itself, which would otherwise be counted twice. The second
    // check lets a repeated message id through only once.
    if (isReceived(channelId) || !core.isFirstWordOf(channelId, messageId)) return;
    announceUnseen(channelId, () => activityNotification(channelId, place(channelId)));
  });
  const announcedRows = new Set<string>();
  hub.on('ChannelTableEntryAdded', (entry) => {
    get().registerChannels(entry.serverId, [entry.channelId]);
    // An entry sent again is dropped before it can count twice.
    if (announcedRows.has(entry.rowId)) return;
    announcedRows.add(entry.rowId);
    // An entry in the open table has to be marked read, or it waits there as unread after a
    // reload. The call below then returns at once.
    if (entry.channelId === get().activeChannelId) core.markRead(entry.channelId);
    announceUnseen(entry.channelId, () => tableEntryNotification(entry));
  });
}
