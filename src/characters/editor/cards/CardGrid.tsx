import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import { moveByArrows } from '@/core/ui/moveByArrows';
import styles from './CardGrid.module.css';

interface CardGridProps {
  label: string;
  /** Larger cards, for figures shown from head to foot. */
  large?: boolean;
  children: ReactNode;
}

/** A choice among cards. The arrows move from card to card, which tries each one on. */
export function CardGrid({ label, large, children }: CardGridProps) {
  return (
    <div
      role="radiogroup"
      aria-label={label}
      className={cx(styles.grid, large && styles.large)}
      onKeyDown={(event) => moveByArrows(event, '[role="radio"]', 'grid')}
    >
      {children}
    </div>
  );
}
