/*
 * Shows one message with its author, time and text, and lets the person delete their own in two
 * steps. The first press only swaps the button for a question; confirming waits for onDelete and
 * closes the question when that gives true, so after a failure one can confirm again. The badge is
 * rendered for an empty list of readers too.
 */
import { memo, useState } from 'react';
import { ReadReceiptBadge } from '@/chat/receipts/ReadReceiptBadge';
import { formatDayTime } from '@/core/ui/formatDayTime';
import { useToday } from '@/core/ui/hooks/useToday';
import type { RoomChatMessage } from '@/core/wire/lounge';
import type { ReadReceipt } from '@/core/wire/messages';
import type { PersonSummary } from '@/core/wire/people';
import styles from './RoomHistory.module.css';

interface RoomMessageProps {
  message: RoomChatMessage;
  author: string;
  isOwn: boolean;
  /** Given for the message that shows who has read it. */
  readers?: readonly ReadReceipt[];
  people: ReadonlyMap<string, PersonSummary>;
  /** Gives whether it worked. */
  onDelete: (id: number) => Promise<boolean>;
}

/**
 * Props are compared one by one by identity, so a new people map or onDelete function renders
 * every row again.
 */
export const RoomMessage = memo(function RoomMessage(props: RoomMessageProps) {
  const { message, author, isOwn, readers, people, onDelete } = props;
  const { id, content, sentAt } = message;
  // Each row has its own question. The log keys rows by message id, so an open one stays with its
  // message when older ones arrive above.
  const [isAsking, setAsking] = useState(false);
  useToday();
  return (
    <div className={styles.said} data-room-message={id}>
      <b>{isOwn ? 'You' : author}</b>
      <time dateTime={sentAt} title={new Date(sentAt).toLocaleString()}>
        {formatDayTime(sentAt)}
      </time>
      {isOwn && (
        <span className={styles.actions}>
          {isAsking ? (
            <>
              <button type="button" onClick={async () => (await onDelete(id)) && setAsking(false)}>
                Confirm delete
              </button>
              <button type="button" onClick={() => setAsking(false)}>
                Cancel
              </button>
            </>
          ) : (
            <button type="button" aria-label="Delete your room message" onClick={() => setAsking(true)}>
              Delete
            </button>
          )}
        </span>
      )}
      <p dir="auto">{content}</p>
      {readers && <ReadReceiptBadge readers={readers} people={people} />}
    </div>
  );
});
