import { useChatStore } from '@/core/chat/chatStore';
import { lazyPanel } from '@/core/ui/lazyPanel';

// What the shell places of chat.

export const ChannelView = lazyPanel(() => import('./ChannelView').then((module) => module.ChannelView));
export const ChatToolsPanel = lazyPanel(() =>
  import('./tools/ChatToolsPanel').then((module) => module.ChatToolsPanel),
);

export function startChat(): void {
  void useChatStore.getState().init();
}
