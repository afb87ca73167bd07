import { type ReactNode, useRef } from 'react';
import { Dialog } from '@/core/ui/Dialog';
import styles from './TableDialog.module.css';

const FOCUSABLE = ':is(button, input, select, textarea):enabled, [tabindex="0"]';

interface TableDialogProps {
  title: string;
  onClose: () => void;
  /** While true nothing closes it. */
  busy?: boolean;
  wide?: boolean;
  /** Holds something typed or chosen. */
  unsaved?: boolean;
  children: ReactNode;
}

/** The frame of every dialog around a channel's table. */
export function TableDialog({ children, ...dialog }: TableDialogProps) {
  const firstControl = useRef<HTMLElement>(null);
  return (
    <Dialog {...dialog} mark="channel-table-overlay" closeLabel="Close" initialFocus={firstControl}>
      <div
        className={styles.content}
        ref={(content) => {
          firstControl.current = content?.querySelector<HTMLElement>(FOCUSABLE) ?? null;
        }}
      >
        {children}
      </div>
    </Dialog>
  );
}
