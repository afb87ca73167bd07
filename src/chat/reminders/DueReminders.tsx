import { AlarmClock, X } from 'lucide-react';
import { useChatStore } from '@/core/chat/chatStore';
import { previewText } from '@/core/notifications/previewText';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { openChatTarget } from '../messages/openChatTarget';
import css from './DueReminders.module.css';
import { useDueReminders } from './useDueReminders';

/** Tells of reminders that are due, until each has been opened or dismissed. */
export function DueReminders() {
  const { due, dismiss } = useDueReminders();
  return due.map((message) => (
    <div key={message.id} className={`float ${css.notice}`} role="status">
      <AlarmClock aria-hidden />
      <div className="grow">
        <b>Reminder from {message.authorDisplayName}</b>
        <p>{previewText(message.content, !!message.attachmentUrl)}</p>
        <Button
          size="s"
          onClick={() => {
            openChatTarget(message, useChatStore.getState().channelServer[message.channelId] ?? '');
            dismiss(message.id);
          }}
        >
          Open message
        </Button>
      </div>
      <IconButton
        size="s"
        label="Dismiss reminder"
        icon={<X className="s" />}
        onClick={() => dismiss(message.id)}
      />
    </div>
  ));
}
