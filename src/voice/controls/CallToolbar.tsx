import { Phone } from 'lucide-react';
import { type ReactNode, useEffect, useRef } from 'react';
import { cx } from '@/core/ui/cx';
import { useFocusTakeover } from '@/core/ui/focusReturn';
import { IconButton } from '@/core/ui/IconButton';
import styles from './CallToolbar.module.css';
import { settleShifted } from './settleShifted';

/** The bar of controls under a call's stage. Its class `cv-controls` is what other code measures and looks for. */
export function CallToolbar({ label, children }: { label: string; children: ReactNode }) {
  const toolbar = useRef<HTMLDivElement>(null);
  useFocusTakeover(toolbar);
  // As others turn their camera on or off, a button comes or goes, and "Unmute" may stand in the place of another.
  useEffect(() => settleShifted(toolbar.current), []);
  return (
    <div
      ref={toolbar}
      className={cx('cv-controls', styles.toolbar)}
      role="toolbar"
      aria-label={label}
      tabIndex={-1}
    >
      {children}
    </div>
  );
}

interface ToolGroupProps {
  /** On phones, a row of its own above the others. */
  above?: boolean;
  children: ReactNode;
}

export function ToolGroup({ above, children }: ToolGroupProps) {
  return <div className={cx(styles.group, above && styles.above)}>{children}</div>;
}

/** Keeps the last buttons together, so that none stands in a row of its own. */
export function ToolbarEnd({ children }: { children: ReactNode }) {
  return <div className={styles.end}>{children}</div>;
}

/** The one red button, apart from the rest. */
export function HangUpButton({ label, onClick }: { label: string; onClick: () => void }) {
  return (
    <IconButton
      label={label}
      icon={<Phone className={styles.down} />}
      className={styles.hang}
      onClick={onClick}
    />
  );
}
