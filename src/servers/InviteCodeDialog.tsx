import { useEffect, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import './InviteCodeDialog.css';

const COPIED_SHOWN_MS = 1500;

interface InviteCodeDialogProps {
  title: string;
  note?: string;
  code: string;
  onClose: () => void;
}

export function InviteCodeDialog({ title, note, code, onClose }: InviteCodeDialogProps) {
  const [copied, setCopied] = useState(false);
  const copyButton = useRef<HTMLButtonElement>(null);

  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  async function copy() {
    try {
      await navigator.clipboard.writeText(code);
      setCopied(true);
    } catch {
      // The code stands there to be selected by hand.
    }
  }

  return (
    <Dialog title={title} note={note} mark="code-overlay" onClose={onClose} initialFocus={copyButton}>
      <output className="invite-code">{code}</output>
      <DialogActions>
        <Button variant="quiet" onClick={onClose}>
          Done
        </Button>
        <Button variant="primary" onClick={copy} ref={copyButton}>
          {copied ? 'Copied!' : 'Copy'}
        </Button>
      </DialogActions>
    </Dialog>
  );
}
