import { useRef } from 'react';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useCopy } from '@/core/ui/hooks/useCopy';
import styles from './InviteCodeDialog.module.css';

interface InviteCodeDialogProps {
  title: string;
  note?: string;
  code?: string;
  /** Why there is no code. */
  error?: string;
  onClose: () => void;
}

export function InviteCodeDialog({ title, note, code, error, onClose }: InviteCodeDialogProps) {
  const { copied, copy } = useCopy();
  const copyButton = useRef<HTMLButtonElement>(null);

  return (
    <Dialog title={title} note={note} mark="code-overlay" onClose={onClose} initialFocus={copyButton}>
      {error && <ErrorNote>{error}</ErrorNote>}
      {code && <output className={styles.code}>{code}</output>}
      <DialogActions>
        <Button variant="quiet" onClick={onClose}>
          Done
        </Button>
        {code && (
          <Button variant="primary" onClick={() => copy(code)} ref={copyButton}>
            {copied ? 'Copied!' : 'Copy'}
          </Button>
        )}
      </DialogActions>
    </Dialog>
  );
}
