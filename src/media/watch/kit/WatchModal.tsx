import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import { Dialog } from '@/core/ui/Dialog';
import { IconButton } from '@/core/ui/IconButton';
import styles from './WatchModal.module.css';

interface WatchModalProps {
  label: string;
  onClose: () => void;
  compact?: boolean;
  wide?: boolean;
  /** While true it can't be closed. */
  busy?: boolean;
  /** While it holds something typed or changed, only its buttons close it. */
  keepsTyped?: boolean;
  unsaved?: boolean;
  /** Stays in view below what scrolls. */
  foot?: ReactNode;
  /** Lets the content reach the edges. */
  flush?: boolean;
  children: ReactNode;
}

/** The frame of every window of the Watch area. */
export function WatchModal(props: WatchModalProps) {
  const { label, onClose, compact, wide, busy, keepsTyped, unsaved, foot, flush, children } = props;
  return (
    <Dialog
      title={label}
      mark="watch-overlay"
      bare
      hideHeader
      // Focus starts on the window itself: its first control is rarely what people came for.
      closeLabel="Close Watch"
      onClose={onClose}
      busy={busy}
      keepsTyped={keepsTyped}
      unsaved={unsaved}
      className={cx(styles.window, compact && styles.compact, wide && styles.wide)}
    >
      <header className={styles.head}>
        <b className="cut" aria-hidden>
          {label}
        </b>
        <IconButton label="Close Watch" icon={<X />} onClick={() => busy || onClose()} />
      </header>
      <div className={cx(styles.body, flush && styles.flush)}>{children}</div>
      {foot && <footer className={styles.foot}>{foot}</footer>}
    </Dialog>
  );
}
