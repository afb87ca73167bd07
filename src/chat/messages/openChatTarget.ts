import { useChatStore } from '@/core/chat/chatStore';
import { openPushTarget } from '@/core/push/pushNavigation';
import type { ChatMessage } from '@/core/wire/messages';

/** Opens a message in its channel and scrolls to it, loading the history back to it as needed. */
export function openChatTarget(message: Pick<ChatMessage, 'id' | 'channelId'>, serverId: string): void {
  const { channelServer, setJumpTarget } = useChatStore.getState();
  const { id: messageId, channelId } = message;
  openPushTarget({ type: 'channel', serverId: channelServer[channelId] ?? serverId, channelId });
  setJumpTarget({ channelId, messageId });
}
