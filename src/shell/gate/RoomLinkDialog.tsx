/*
 * Shows a message as an alert in a dialog whose Close button takes the first focus. With
 * `isElsewhere`, a disabled button adds that rooms need the desktop app.
 */
import { useRef } from 'react';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';

export interface RoomLinkDialogProps {
  title: string;
  text: string;
  /** The room is there, though not for this device. */
  isElsewhere?: boolean;
  /**
   * Called by the dialog as well as the button; the caller then has to stop rendering, as no open
   * state is kept here.
   */
  onClose: () => void;
}

/** Says why a room link opened no room. */
export function RoomLinkDialog({ title, text, isElsewhere, onClose }: RoomLinkDialogProps) {
  const close = useRef<HTMLButtonElement>(null);
  return (
    <Dialog title={title} mark="prompt-overlay" onClose={onClose} initialFocus={close}>
      <p role="alert">{text}</p>
      <DialogActions>
        <Button ref={close} onClick={onClose}>
          Close
        </Button>
        {isElsewhere && (
          <Button variant="primary" disabled title="Rooms are available on the desktop app">
            Open on desktop
          </Button>
        )}
      </DialogActions>
    </Dialog>
  );
}
