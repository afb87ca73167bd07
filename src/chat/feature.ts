import { useChatStore } from '@/core/chat/chatStore';
import { lazyPanel, lazyWindow } from '@/core/ui/lazyPanel';

// What the shell places of chat.

export const ChannelView = lazyPanel(() => import('./ChannelView').then((module) => module.ChannelView));
export const ChatToolsPanel = lazyWindow(() =>
  import('./tools/ChatToolsPanel').then((module) => module.ChatToolsPanel),
);

/** Over every screen, while reminders are due. */
export const DueReminders = lazyPanel(() =>
  import('./reminders/DueReminders').then((module) => module.DueReminders),
);

export function startChat(): void {
  void useChatStore.getState().init();
}
