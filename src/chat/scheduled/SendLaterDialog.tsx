import { useState } from 'react';
import { placeTarget } from '@/chat/composer/tellElsewhere';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { addOnce } from '@/core/messages/addOnce';
import { addTraced } from '@/core/messages/arrivals';
import { showOnPage } from '@/core/notifications/pageNotices';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { Dialog } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field } from '@/core/ui/Field';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { useMinute } from '@/core/ui/hooks/useMinute';
import type { ScheduledMessage, ScheduleTarget } from '@/core/wire/messages';
import styles from './SendLaterDialog.module.css';
import { formatScheduleChoice, schedulePresets, toDatetimeLocalValue } from './scheduleTimes';
import { laterIn } from './useScheduledMessages';

const HOUR_MS = 60 * 60_000;

export interface SendLaterDialogProps {
  target: ScheduleTarget;
  /** What waits there already; undefined until it is loaded. */
  scheduled: readonly ScheduledMessage[] | undefined;
  /** What is written so far. */
  text: string;
  onScheduled: (content: string) => void;
  onClose: () => void;
}

const schedule = (target: ScheduleTarget, content: string, sendAt: string) =>
  addOnce(() => api.schedule(target, content, sendAt), {
    // No two are for the same moment.
    known: [],
    load: () => api.scheduled(target),
    isThis: (one) => one.content === content && Date.parse(one.sendAt) === Date.parse(sendAt),
  });

export function SendLaterDialog({ target, scheduled, text, onScheduled, onClose }: SendLaterDialogProps) {
  // Words that come back meanwhile, as from a failed upload, were not meant for later.
  const [content] = useState(() => text.trim());
  const [offered] = useState(() => toDatetimeLocalValue(new Date(Date.now() + HOUR_MS)));
  const [choice, setChoice] = useState(offered);
  const [saving, setSaving] = useState(false);
  const [error, setError] = useState<string>();
  const isOpen = useIsOpen();
  // "In 1 hour" is meant from the press on, also after a night with the window open.
  useMinute();
  const now = new Date();

  const scheduleAt = async (time: Date) => {
    if (!content) return setError('Type a message first.');
    setSaving(true);
    setError(undefined);
    try {
      await addTraced(laterIn(target), scheduled, () => schedule(target, content, time.toISOString()));
      onClose();
      onScheduled(content);
    } catch (reason) {
      const body = failureText(reason, 'Could not schedule the message.');
      setError(body);
      setSaving(false);
      // Another device may have taken over the call whose chat this was.
      if (!isOpen())
        showOnPage({ title: 'Your message was not scheduled', body, target: placeTarget(target) });
    }
  };

  return (
    <Dialog
      title="Send later"
      mark="sp-overlay"
      closeLabel="Close"
      busy={saving}
      // A call that is accepted would take the time along.
      needed={() => choice !== offered}
      onClose={onClose}
    >
      <div className="stack">
        <p className={cx(styles.text, !content && 'dim')}>{content || 'Type a message in the box first.'}</p>
        <div className={styles.presets}>
          {schedulePresets(now).map(({ label, time }) => (
            <button key={label} type="button" disabled={saving || !content} onClick={() => scheduleAt(time)}>
              <span className="grow">{label}</span>
              <small>{formatScheduleChoice(time)}</small>
            </button>
          ))}
        </div>
        <div className={styles.choice}>
          <Field
            label="Pick a time"
            type="datetime-local"
            min={toDatetimeLocalValue(now)}
            // Years take six digits without it.
            max="9999-12-31T23:59"
            value={choice}
            readOnly={saving}
            onChange={(event) => setChoice(event.target.value)}
          />
          <Button
            variant="primary"
            disabled={!content || !choice}
            busy={saving}
            onClick={() => scheduleAt(new Date(choice))}
          >
            Schedule
          </Button>
        </div>
        {error && <ErrorNote>{error}</ErrorNote>}
      </div>
    </Dialog>
  );
}
