/*
 * Works out what a message from somebody else sets off: whether it counts as unread, which
 * notification it brings and which sound. The signed-in user, the muted channels and the server
 * list are read at the moment of the call, and attentionFor judges by them. Its verdicts are then
 * turned into a notification and a sound, with the server looked up through the channel.
 */
import { useAuthStore } from '@/core/auth/authStore';
import type { Attention } from '@/core/messages/messageCore';
import { useServersStore } from '@/core/servers/serversStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import type { ChatMessage } from '@/core/wire/messages';
import { messageNotification, type Place } from './channelNotifications';
import type { ChatStore } from './chatStore';
import { attentionFor } from './messageAttention';

/** The server of a channel, as far as it is known. */
export function placeOf({ channelServer }: Pick<ChatStore, 'channelServer'>, channelId: string): Place {
  const serverId = channelServer[channelId];
  // An unregistered channel has neither id nor name; a registered one lacks the name until its
  // server is in the list.
  const server = useServersStore.getState().servers.find(({ id }) => id === serverId);
  return { serverId, serverName: server?.name };
}

/** What a message of somebody else asks of the person's attention. */
export function channelAttention(store: ChatStore, message: ChatMessage): Attention {
  const { channelId } = message;
  const { user } = useAuthStore.getState();
  if (!user) return {};
  const { isMention, counts, notifies, sounds } = attentionFor(message, user, {
    isOpen: channelId === store.activeChannelId,
    isMuted: useSettingsStore.getState().mutedChannels.includes(channelId),
  });
  return {
    counts,
    notification: notifies ? messageNotification(message, isMention, placeOf(store, channelId)) : undefined,
    sound: sounds ? uiSounds.mention : undefined,
  };
}
