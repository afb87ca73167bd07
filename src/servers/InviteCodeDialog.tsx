/*
 * Shows a code to copy, in one of three states. With neither code nor error it shows a placeholder
 * and a busy button, with a code the button copies it, and with an error only the note and "Done"
 * remain.
 */
import { useRef } from 'react';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useCopy } from '@/core/ui/hooks/useCopy';
import styles from './InviteCodeDialog.module.css';

interface InviteCodeDialogProps {
  title: string;
  note?: string;
  /** Missing while it is being made. */
  code?: string;
  /** Why there is no code. */
  error?: string;
  onClose: () => void;
}

/**
 * An error wins over a code if both are passed.
 */
export function InviteCodeDialog({ title, note, code, error, onClose }: InviteCodeDialogProps) {
  const { copied, copy } = useCopy();
  // Stays null while an error is shown, as the copy button is not rendered then.
  const copyButton = useRef<HTMLButtonElement>(null);

  return (
    <Dialog title={title} note={note} mark="code-overlay" onClose={onClose} initialFocus={copyButton}>
      {error && <ErrorNote>{error}</ErrorNote>}
      {!error && <output className={styles.code}>{code ?? '…'}</output>}
      <DialogActions>
        <Button variant="quiet" onClick={onClose}>
          Done
        </Button>
        {!error && (
          <Button variant="primary" busy={!code} onClick={() => code && copy(code)} ref={copyButton}>
            {copied ? 'Copied!' : 'Copy'}
          </Button>
        )}
      </DialogActions>
    </Dialog>
  );
}
