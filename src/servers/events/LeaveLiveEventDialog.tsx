import { useEffect } from 'react';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import type { ServerEvent } from '@/core/wire/events';
import { useVoiceStore } from '@/voice/voiceStore';
import { EventInterest, EventPlace, EventWhen } from './EventFacts';
import styles from './LeaveLiveEventDialog.module.css';

interface LeaveLiveEventDialogProps {
  event: ServerEvent;
  onCancel: () => void;
  /** Leaves and lets the event run. */
  onLeaveOnly: () => void;
  /** Awaited, with the dialog showing that it runs. Rejects when the person has left and the event goes on. */
  onEndAndLeave: (event: ServerEvent) => Promise<void>;
}

/** Asks whoever runs a live event whether it ends when they leave its channel. */
export function LeaveLiveEventDialog(props: LeaveLiveEventDialogProps) {
  const { event, onCancel, onLeaveOnly, onEndAndLeave } = props;
  const { busy, error, run } = useAction();
  const isThere = useVoiceStore(({ channelId }) => channelId === event.channelId);
  useEffect(() => {
    // The talk has moved to another device, and nobody is leaving any more.
    if (!isThere && !busy) onCancel();
  }, [isThere]);

  if (error) {
    return (
      <Dialog title="You left the channel" mark="ev-overlay" onClose={onCancel}>
        <ErrorNote>
          {event.name} could not be ended and is still live. {error}
        </ErrorNote>
        <DialogActions>
          <Button variant="primary" onClick={onCancel}>
            Done
          </Button>
        </DialogActions>
      </Dialog>
    );
  }

  return (
    <Dialog
      title="Leave event channel?"
      note={
        <>
          The event <b>{event.name}</b> is live in this channel. Do you want to end it for everyone, or just
          leave?
        </>
      }
      mark="ev-overlay"
      onClose={onCancel}
      busy={busy}
    >
      <div className={styles.event} data-leaves-voice>
        <div className="row">
          <EventWhen event={event} />
          <EventInterest event={event} />
        </div>
        <b>{event.name}</b>
        <EventPlace event={event} />
      </div>
      <DialogActions>
        <Button variant="quiet" onClick={onCancel} disabled={busy}>
          Cancel
        </Button>
        <span className="grow" />
        <Button onClick={onLeaveOnly} disabled={busy}>
          Just Leave
        </Button>
        <Button
          variant="danger"
          onClick={() => run(() => onEndAndLeave(event), 'Please try again.')}
          disabled={busy}
        >
          {busy ? 'Ending…' : 'End Event & Leave'}
        </Button>
      </DialogActions>
    </Dialog>
  );
}
