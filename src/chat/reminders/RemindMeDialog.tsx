/*
 * Offers a few fixed delays for a reminder about one message and sets the one that is pressed. The
 * state goes from `open` through `setting` to `done` or `failed`; after a failure the buttons work
 * again. Success shows a short confirmation, then closes the dialog.
 */
import { useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { addOnce } from '@/core/messages/addOnce';
import { CLOCK_LEEWAY_MS } from '@/core/messages/assuredDelivery';
import { Button } from '@/core/ui/Button';
import { Dialog } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { ChatMessage } from '@/core/wire/messages';
import styles from './RemindMeDialog.module.css';

const DONE_SHOWN_MS = 900;

/** The times in minutes from now. */
export const REMIND_PRESETS = [
  ['In 15 minutes', 15],
  ['In 1 hour', 60],
  ['In 3 hours', 180],
  ['Tomorrow', 1440],
  ['In a week', 10080],
] as const;

function remind(messageId: number, minutes: number) {
  // For 15 minutes this is now plus 900,000 ms. A listed reminder counts as this one if it has the
  // same message and its time is less than `CLOCK_LEEWAY_MS` away from that.
  const due = Date.now() + minutes * 60_000;
  return addOnce(() => api.addReminder(messageId, minutes), {
    // Nobody wants two of one message at about the same time.
    known: [],
    load: () => api.reminders(),
    isThis: ({ message, remindAt }) =>
      message.id === messageId && Math.abs(Date.parse(remindAt) - due) < CLOCK_LEEWAY_MS,
  });
}

export function RemindMeDialog({ message, onClose }: { message: ChatMessage; onClose: () => void }) {
  const [state, setState] = useState<'open' | 'setting' | 'done' | 'failed'>('open');

  // The time runs from the success, whoever is asked to close.
  useEffect(() => {
    if (state !== 'done') return;
    // Since the effect depends on `state` alone, a new `onClose` from the parent doesn't start the
    // time again. If the dialog goes earlier, the cleanup stops the timer.
    const timer = setTimeout(() => onClose(), DONE_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [state]);

  async function remindIn(minutes: number) {
    setState('setting');
    try {
      await remind(message.id, minutes);
      setState('done');
    } catch {
      setState('failed');
    }
  }

  return (
    <Dialog
      title="Remind me about this message"
      mark="prompt-overlay"
      busy={state === 'setting'}
      onClose={onClose}
    >
      {state === 'done' ? (
        <p role="status">Reminder set ✓</p>
      ) : (
        <div className={styles.times}>
          {REMIND_PRESETS.map(([label, minutes]) => (
            <Button key={minutes} disabled={state === 'setting'} onClick={() => void remindIn(minutes)}>
              {label}
            </Button>
          ))}
          {state === 'failed' && <ErrorNote>Couldn’t set the reminder. Try again.</ErrorNote>}
        </div>
      )}
    </Dialog>
  );
}
