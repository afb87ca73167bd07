/*
 * Shows a past buzz as one line in the conversation, worded from the reader's side, with its time.
 */
import { Zap } from 'lucide-react';
import { formatFullTime } from '@/chat/messages/messageTime';
import { formatDayTime } from '@/core/ui/formatDayTime';
import type { DirectMessage } from '@/core/wire/social';

interface BuzzLineProps {
  message: DirectMessage;
  /**
   * True when the reader sent the buzz.
   */
  own: boolean;
  otherName: string;
}

/** What stays of a buzz. */
export function BuzzLine({ message, own, otherName }: BuzzLineProps) {
  // `otherName` is the other person in both cases, not always the sender: “You buzzed Ben” or “Ben
  // buzzed you”.
  return (
    <p className="dm-buzz" data-mid={message.id}>
      <Zap className="s" aria-hidden />
      <span className="cut">
        {own ? (
          <>
            You buzzed <b>{otherName}</b>
          </>
        ) : (
          <>
            <b>{otherName}</b> buzzed you
          </>
        )}
      </span>
      <time dateTime={message.createdAt} title={formatFullTime(message.createdAt)}>
        {formatDayTime(message.createdAt)}
      </time>
    </p>
  );
}
