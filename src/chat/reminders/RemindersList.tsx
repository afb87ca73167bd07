/*
 * Lists the reminders that the server has stored, with buttons to jump to the message or cancel
 * the reminder. The loaded list itself is not changed by a cancellation: the ids in `cancelled`
 * are filtered out at each drawing. That way a reminder disappears at once and can come back if
 * the server refuses.
 */
import { AlarmClock, Clock } from 'lucide-react';
import { useState } from 'react';
import { api } from '@/core/api/api';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { MarkedMessageArt } from '../emptyArt';
import { formatShortDateTime } from '../messages/messageTime';
import { JumpButton } from '../tools/JumpButton';
import { LoadedPart } from '../tools/LoadedPart';
import type { ListProps } from '../tools/listProps';
import { PinnedMessageCard } from '../tools/PinnedMessageCard';
import styles from './RemindersList.module.css';

/**
 * Stands outside the component, so that `useLoaded` gets the same function at every drawing.
 */
const fetchReminders = () => api.reminders();

export function RemindersList({ channelNames, usersById, onJump }: ListProps) {
  const loaded = useLoaded(fetchReminders);
  const [cancelled, setCancelled] = useState<readonly string[]>([]);
  const [failed, setFailed] = useState(false);

  // Hides the reminder before the server has answered. On failure its id is taken out again, which
  // brings the card back in its old place along with the error.
  async function cancel(id: string) {
    setFailed(false);
    setCancelled((ids) => [...ids, id]);
    try {
      await api.deleteReminder(id);
    } catch {
      // Works on the current ids and not on those of the click, as another cancellation may have
      // begun during the wait.
      setCancelled((ids) => ids.filter((one) => one !== id));
      setFailed(true);
    }
  }

  return (
    <LoadedPart loaded={loaded}>
      {(all) => {
        // Filtered before the check for emptiness, so cancelling the last one shows the empty
        // state right away.
        const reminders = all.filter(({ id }) => !cancelled.includes(id));
        return (
          <>
            {failed && <ErrorNote>The reminder could not be cancelled.</ErrorNote>}
            {reminders.length === 0 && (
              <EmptyState
                art={<MarkedMessageArt icon={AlarmClock} />}
                title="No reminders."
                text="Open a message’s ⋯ menu and choose Remind me."
              />
            )}
            {reminders.map(({ id, remindAt, message }) => (
              <div key={id} className={styles.reminder}>
                <time dateTime={remindAt}>
                  <Clock className="s" aria-hidden /> {formatShortDateTime(remindAt)}
                </time>
                <PinnedMessageCard
                  message={message}
                  channelName={channelNames.get(message.channelId)}
                  usersById={usersById}
                  actions={
                    <>
                      <JumpButton onClick={() => onJump(message)} />
                      <Button size="s" variant="quiet" onClick={() => void cancel(id)}>
                        Cancel
                      </Button>
                    </>
                  }
                />
              </div>
            ))}
          </>
        );
      }}
    </LoadedPart>
  );
}
