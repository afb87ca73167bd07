import { useRef, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { LazyPopover } from '@/core/ui/LazyPopover';
import type { LinkState } from '../mesh/linkHealth';
import type { LinkStats } from '../mesh/linkStats';
import { ConnectionDetails } from './ConnectionDetails';
import styles from './ConnectionQualityIndicator.module.css';
import { LINK_STATE_LABELS } from './linkStateLabels';
import { SignalBars } from './SignalBars';

interface ConnectionQualityIndicatorProps {
  /** 0 to 4. */
  bars: number;
  state: LinkState;
  /** None before there is a peer. Asked every second while the details are open. */
  getStats: () => LinkStats | null;
  getDiagnostics: () => string;
  /** With the word `up` the details open above the button. */
  className?: string;
}

/** Signal bars that open what is known of the connection. */
export function ConnectionQualityIndicator(props: ConnectionQualityIndicatorProps) {
  const { bars, state, getStats, getDiagnostics, className = '' } = props;
  const [open, setOpen] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  const label = LINK_STATE_LABELS[state];
  return (
    <>
      <button
        ref={button}
        type="button"
        className={cx('ib', styles.button, `ck-q${bars}`, className)}
        title={`Connection: ${label}`}
        aria-label={`Connection: ${label}. Show details`}
        aria-expanded={open}
        onClick={() => setOpen(!open)}
      >
        <SignalBars bars={bars} />
      </button>
      {open && (
        <LazyPopover
          anchor={button}
          label="Connection details"
          side={className.split(' ').includes('up') ? 'top' : 'bottom'}
          align="start"
          focusFirst={false}
          onClose={() => setOpen(false)}
        >
          <ConnectionDetails label={label} getStats={getStats} getDiagnostics={getDiagnostics} />
        </LazyPopover>
      )}
    </>
  );
}
