/*
 * A compact window with a text, a cancel button and a button for the action. It holds no state:
 * the caller runs the task, and passes `busy` and `error` back in to show how it goes.
 */
import type { ReactNode } from 'react';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { WatchModal } from './WatchModal';

interface ConfirmModalProps {
  title: string;
  text: ReactNode;
  /** Names what will be done. */
  action: string;
  /**
   * Stands in for the action's name while busy; "Working..." if left out.
   */
  busyText?: string;
  danger?: boolean;
  busy: boolean;
  /**
   * Null when there is nothing to report. It appears below the text, with the buttons still there
   * for another go.
   */
  error: string | null;
  /**
   * Nothing here closes the window afterwards, so the caller has to do that once the task
   * succeeds.
   */
  onConfirm: () => void;
  onClose: () => void;
}

/** Asks before something that others will notice, or that can't be taken back. */
export function ConfirmModal(props: ConfirmModalProps) {
  const { title, text, action, busyText = 'Working...', danger, busy, error, onConfirm, onClose } = props;
  return (
    <WatchModal
      compact
      label={title}
      onClose={onClose}
      busy={busy}
      foot={
        <>
          <Button variant="quiet" aria-disabled={busy} onClick={() => busy || onClose()}>
            Cancel
          </Button>
          <Button variant={danger ? 'danger' : 'primary'} aria-disabled={busy} onClick={onConfirm}>
            {busy ? busyText : action}
          </Button>
        </>
      }
    >
      <div className="stack">
        <p>{text}</p>
        {error && <ErrorNote>{error}</ErrorNote>}
      </div>
    </WatchModal>
  );
}
