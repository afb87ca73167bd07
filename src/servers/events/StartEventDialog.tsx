/*
 * Shows a preview of one event and starts it on a click. The click hands `onStart` to `run`; its
 * `busy` disables the button and goes to the dialog too, and its `error` appears above the button,
 * from where the start can be tried again.
 */
import { Button } from '@/core/ui/Button';
import { Dialog } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import type { ServerEvent } from '@/core/wire/events';
import { EventPreview } from './EventCard';

interface StartEventDialogProps {
  event: ServerEvent;
  /** Awaited; rejects when the event could not be started. */
  onStart: () => Promise<void>;
  /**
   * Not called after a successful start: taking the dialog away is then up to whoever renders it.
   */
  onClose: () => void;
}

export function StartEventDialog({ event, onStart, onClose }: StartEventDialogProps) {
  const { busy, error, run } = useAction();
  return (
    <Dialog
      title={event.name}
      note="You are about to start this event"
      mark="ev-overlay"
      closeLabel="Close"
      busy={busy}
      onClose={onClose}
    >
      <div className="stack">
        <EventPreview event={event} interestedCount={event.interestedCount} />
        {error && <ErrorNote>{error}</ErrorNote>}
        <Button
          variant="primary"
          wide
          disabled={busy}
          onClick={() => run(onStart, 'Could not start the event.')}
        >
          {busy ? 'Starting…' : 'Start Event'}
        </Button>
      </div>
    </Dialog>
  );
}
