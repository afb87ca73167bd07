/*
 * Asks before something is removed, and runs the removal its caller hands over. While that runs,
 * both buttons are disabled and the dialog is marked busy.
 */
import { Trash2 } from 'lucide-react';
import { useRef } from 'react';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { useAction } from '@/core/ui/hooks/useAction';
import styles from './ConfirmRemoval.module.css';

export interface Removal {
  title: string;
  text: string;
  /** What the danger button says. */
  label: string;
  /** Says itself where it failed. */
  run: () => Promise<void>;
}

export function ConfirmRemoval({ removal, onClose }: { removal: Removal; onClose: () => void }) {
  // Gets the focus first, so that pressing Enter straight away keeps the thing instead of removing
  // it.
  const keep = useRef<HTMLButtonElement>(null);
  const { busy, run } = useAction();
  return (
    <Dialog
      role="alertdialog"
      title={removal.title}
      note={removal.text}
      mark="ideas-overlay"
      className={styles.question}
      busy={busy}
      initialFocus={keep}
      onClose={onClose}
    >
      <span className={styles.icon}>
        <Trash2 aria-hidden />
      </span>
      <DialogActions>
        <Button ref={keep} disabled={busy} onClick={onClose}>
          Keep it
        </Button>
        <Button
          variant="danger"
          disabled={busy}
          onClick={async () => {
            // The message is empty because the removal reports its own failure; closing waits
            // until the run is over.
            await run(removal.run, '');
            onClose();
          }}
        >
          {removal.label}
        </Button>
      </DialogActions>
    </Dialog>
  );
}
