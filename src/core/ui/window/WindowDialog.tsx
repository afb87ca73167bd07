import { X } from 'lucide-react';
import type { CSSProperties, ReactNode, RefObject } from 'react';
import { cx } from '../cx';
import { Dialog } from '../Dialog';
import { useHidesPage } from '../hooks/useCoversPage';
import { PHONE_LAYOUT } from '../hooks/useMediaQuery';
import { IconButton } from '../IconButton';
import { useLeaveDialog } from '../leaveDialog';
import type { OverlayMark } from '../overlays';
import { settleMoved } from '../settleMoved';
import styles from './WindowDialog.module.css';

interface WindowDialogProps {
  /** Read out; what is seen of it stands in the `WindowHead`. */
  title: string;
  mark: OverlayMark;
  onClose: () => void;
  /** While true the window cannot be closed. */
  busy?: boolean;
  /** While it holds changes, closing it asks first. */
  unsaved?: boolean;
  widthPx: number;
  /** Too little to fill a phone's screen with. */
  compact?: boolean;
  /** Puts the first focus on the window itself: its first control is rarely what people came for. */
  closeLabel?: string;
  initialFocus?: RefObject<HTMLElement | null>;
  className?: string;
  /** A `WindowHead`, a `WindowBody`, and a `WindowFoot` that never covers it. */
  children: ReactNode;
}

/** A dialog with a header, a scrolling middle and a foot. Unless it is compact, it fills the screen of a phone. */
export function WindowDialog({ widthPx, compact, className, children, ...dialog }: WindowDialogProps) {
  useHidesPage(!compact && PHONE_LAYOUT);
  return (
    <Dialog {...dialog} hideHeader bare className={cx(styles.frame, compact && styles.compact)}>
      <div className={cx(styles.window, className)} style={{ '--width': `${widthPx}px` } as CSSProperties}>
        {children}
      </div>
    </Dialog>
  );
}

interface WindowHeadProps {
  closeLabel?: string;
  onClose: () => void;
  children?: ReactNode;
}

export function WindowHead({ closeLabel = 'Close', onClose, children }: WindowHeadProps) {
  const leave = useLeaveDialog();
  return (
    <header className={styles.head}>
      {children}
      <span className="grow" />
      <IconButton label={closeLabel} icon={<X />} onClick={() => leave(onClose)} />
    </header>
  );
}

export const WindowBody = ({ className, children }: { className?: string; children: ReactNode }) => (
  <div className={cx(styles.body, className)}>{children}</div>
);

export const WindowFoot = ({ children }: { children: ReactNode }) => (
  <footer ref={settleMoved} className={styles.foot}>
    {children}
  </footer>
);
