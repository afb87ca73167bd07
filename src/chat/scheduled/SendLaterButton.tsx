/*
 * Puts a clock button beside the composer's controls and mounts the scheduling dialog only while
 * it is open. Each opening therefore starts a new dialog, which takes up the text as it is at that
 * moment.
 */
import { Clock } from 'lucide-react';
import { useState } from 'react';
import { SendLaterDialog } from '@/chat/lazyPieces';
import { IconButton } from '@/core/ui/IconButton';
import type { SendLaterDialogProps } from './SendLaterDialog';

interface SendLaterButtonProps extends Omit<SendLaterDialogProps, 'onClose'> {
  disabled: boolean;
  className?: string;
}

export function SendLaterButton({ disabled, className, ...dialog }: SendLaterButtonProps) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <IconButton
        label="Send later"
        icon={<Clock />}
        className={className}
        disabled={disabled}
        onClick={() => setOpen(true)}
      />
      {open && <SendLaterDialog {...dialog} onClose={() => setOpen(false)} />}
    </>
  );
}
