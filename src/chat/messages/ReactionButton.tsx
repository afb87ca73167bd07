import type { ButtonHTMLAttributes } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './ReactionButton.module.css';

interface ReactionButtonProps extends Omit<ButtonHTMLAttributes<HTMLButtonElement>, 'className'> {
  emoji: string;
  count: number;
  /** Whether the reader has reacted with it too. */
  mine: boolean;
}

/** An emoji that people have reacted with, and how many did. */
export function ReactionButton({ emoji, count, mine, onClick, ...button }: ReactionButtonProps) {
  return (
    <button
      type="button"
      className={cx(styles.reaction, mine && styles.mine)}
      aria-pressed={mine}
      {...button}
      // Many people click everything twice, which would take the reaction back at once.
      onClick={(event) => event.detail < 2 && onClick?.(event)}
    >
      <span>{emoji}</span>
      {count}
    </button>
  );
}
