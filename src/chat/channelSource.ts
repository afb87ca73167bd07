import { useChatStore } from '@/core/chat/chatStore';
import type { ChatMessage } from '@/core/wire/messages';
import { channelDelivery, unlessRefused } from './channelDelivery';
import type { ConversationSource } from './conversation/ConversationSource';

function unreadWhenOpened(channelId: string): number {
  const { activeChannelId, unread, unreadAtOpening } = useChatStore.getState();
  return (activeChannelId === channelId ? unreadAtOpening[channelId] : unread[channelId]) ?? 0;
}

/** The messages of a channel. */
export function channelSource(id: string): ConversationSource<ChatMessage> {
  const chat = useChatStore.getState;
  return {
    id,
    scope: 'channel',
    loaded: () => chat().messages[id],
    loadFirst: () => chat().loadHistory(id),
    loadOlder: () => chat().loadOlder(id),
    unread: () => unreadWhenOpened(id),
    deliver: channelDelivery(id),
    notifyTyping: () => chat().notifyTyping(id),
    createPoll: (...poll) => unlessRefused(id, () => chat().createPoll(id, ...poll)),
    hasNotice: () => chat().sendNotice?.channelId === id,
    edit: (messageId, content) => unlessRefused(id, () => chat().edit(messageId, content)),
    remove: (messageId) => chat().remove(id, messageId),
    react: (messageId, emoji, mine) =>
      mine ? chat().removeReaction(messageId, emoji) : chat().addReaction(messageId, emoji),
    pin: (messageId, pinned) => chat().pin(messageId, pinned),
  };
}
