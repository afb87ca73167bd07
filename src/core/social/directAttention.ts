import type { Attention } from '@/core/messages/messageCore';
import {
  getForceDesktopNotifications,
  isDmViewEmbedded,
  isDmViewVisible,
} from '@/core/notifications/coverFlags';
import { previewText } from '@/core/notifications/previewText';
import { isWindowFocused } from '@/core/notifications/windowFocus';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { BUZZ_TYPE } from '@/core/wire/messages';
import type { NavigationTarget } from '@/core/wire/navigation';
import type { DirectMessage } from '@/core/wire/social';
import { displayNameOr } from './displayNameOr';
import type { SocialStore } from './socialStore';

export const dmTarget = (conversationId: string): NavigationTarget => ({ type: 'dm', conversationId });

/** Whether the person is looking at the open conversation. */
export function isDmViewSeen(): boolean {
  const isCovered = getForceDesktopNotifications() && !isDmViewEmbedded();
  return isDmViewVisible() && isWindowFocused() && !isCovered;
}

/** What a message of the other person asks of the person's attention. */
export function directAttention(store: SocialStore, message: DirectMessage): Attention {
  const { conversationId } = message;
  const { activeConvoId, keptUnreadId, conversations } = store;
  const isActive = conversationId === activeConvoId;
  const isKeptUnread = conversationId === keptUnreadId;
  if (isActive && isDmViewSeen()) return { counts: isKeptUnread };
  const { mutedChannels } = useSettingsStore.getState();
  if (mutedChannels.includes(conversationId)) return {};

  const counts = !isActive || !isDmViewVisible() || isKeptUnread;
  // Nobody is called into a voice channel that they have muted.
  const invitedTo = message.attachmentUrl?.split(':')[2] as string;
  // A buzz makes itself felt elsewhere, and so does a call.
  if (message.attachmentType === BUZZ_TYPE || message.systemType || mutedChannels.includes(invitedTo))
    return { counts };
  const other = conversations.find(({ id }) => id === conversationId)?.user;
  const name = displayNameOr('New message', other?.displayName);
  return {
    counts,
    notification: {
      title: name,
      body: previewText(message.content, !!message.attachmentUrl),
      kind: 'message',
      target: dmTarget(conversationId),
      groupKey: `dm:${conversationId}`,
      groupLabel: name,
    },
  };
}
