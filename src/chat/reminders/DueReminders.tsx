/*
 * Draws one notice card for each message in the `useDueReminders` store, with a way to open the
 * message and one to dismiss it.
 */
import { AlarmClock } from 'lucide-react';
import { useChatStore } from '@/core/chat/chatStore';
import { previewText } from '@/core/notifications/previewText';
import { NoticeCard } from '@/core/ui/NoticeCard';
import { openChatTarget } from '../messages/openChatTarget';
import { useDueReminders } from './useDueReminders';

/** Tells of reminders that are due, until each has been opened or dismissed. */
export function DueReminders() {
  const { due, dismiss } = useDueReminders();
  return due.map((message) => (
    <NoticeCard
      key={message.id}
      icon={<AlarmClock aria-hidden />}
      title={`Reminder from ${message.authorDisplayName}`}
      text={previewText(message.content, !!message.attachmentUrl)}
      open={{
        label: 'Open message',
        // The store is read at the click, so its changes don't draw the cards again and the entry
        // of that moment counts.
        go: () => openChatTarget(message, useChatStore.getState().channelServer[message.channelId] ?? ''),
      }}
      dismissLabel="Dismiss reminder"
      onDismiss={() => dismiss(message.id)}
    />
  ));
}
