import type { ComponentProps, ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './PictureChoices.module.css';

/** A few ways that something can look, each shown in small: holds a `PictureChoice` for each. */
export function PictureChoices({ className, ...props }: ComponentProps<'div'>) {
  return <div {...props} className={cx(styles.choices, className)} />;
}

interface PictureChoiceProps {
  isCurrent: boolean;
  onChoose: () => void;
  /** The picture, with its name under it. */
  children: ReactNode;
}

export function PictureChoice({ isCurrent, onChoose, children }: PictureChoiceProps) {
  return (
    <button type="button" className={styles.choice} aria-pressed={isCurrent} onClick={onChoose}>
      {children}
    </button>
  );
}
