import type { ReactNode, RefObject } from 'react';
import { cx } from '@/core/ui/cx';
import { WindowBody, WindowDialog, WindowFoot, WindowHead } from '@/core/ui/window/WindowDialog';
import styles from './WatchModal.module.css';

interface WatchModalProps {
  label: string;
  onClose: () => void;
  compact?: boolean;
  wide?: boolean;
  /** While true it can't be closed. */
  busy?: boolean;
  /** While it holds something typed or changed, closing it asks first. */
  unsaved?: boolean;
  /** Gets focus on opening. */
  initialFocus?: RefObject<HTMLElement | null>;
  /** Stays in view below what scrolls. */
  foot?: ReactNode;
  /** Lets the content reach the edges. */
  flush?: boolean;
  children: ReactNode;
}

/** The frame of every window of the Watch area. */
export function WatchModal(props: WatchModalProps) {
  const { label, onClose, compact, wide, busy, unsaved, initialFocus, foot, flush, children } = props;
  return (
    <WindowDialog
      title={label}
      mark="watch-overlay"
      closeLabel="Close Watch"
      onClose={onClose}
      busy={busy}
      unsaved={unsaved}
      initialFocus={initialFocus}
      widthPx={compact ? 460 : wide ? 880 : 720}
      compact={compact}
    >
      <WindowHead closeLabel="Close Watch" onClose={() => busy || onClose()}>
        <b className={cx(styles.title, 'cut')} aria-hidden>
          {label}
        </b>
      </WindowHead>
      <WindowBody className={cx(styles.body, flush && styles.flush)}>{children}</WindowBody>
      {foot && (
        <WindowFoot>
          <div className={styles.foot}>{foot}</div>
        </WindowFoot>
      )}
    </WindowDialog>
  );
}
