import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import type { Drag } from '../denEditorStore';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { planSide } from './planScale';

interface PlanLayerProps {
  /** Where its 0 0 is, in units of the plan. */
  x?: number;
  y?: number;
  /** `held` glides from one place to the next, above the others; `dropped` settles. */
  motion?: Drag['motion'];
  children: ReactNode;
}

/**
 * A drawing over the plan. It moves as a whole, so that nothing needs to be drawn anew, neither it nor the room with its
 * hundreds of pieces. Presses go through it.
 */
export function PlanLayer({ x = 0, y = 0, motion, children }: PlanLayerProps) {
  const side = useDenEditor((state) => planSide(state.den));
  const share = (units: number) => `${(units / side) * 100}%`;
  return (
    <svg
      className={cx(styles.layer, motion && styles[motion])}
      style={{ translate: `${share(x)} ${share(y)}` }}
      viewBox={`0 0 ${side} ${side}`}
      aria-hidden="true"
    >
      {children}
    </svg>
  );
}
