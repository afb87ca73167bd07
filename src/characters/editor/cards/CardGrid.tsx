import type { KeyboardEvent, ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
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
      onKeyDown={moveAmongCards}
    >
      {children}
    </div>
  );
}

function moveAmongCards(event: KeyboardEvent<HTMLElement>): void {
  const cards = [...event.currentTarget.querySelectorAll<HTMLElement>('[role="radio"]')];
  const at = cards.indexOf(event.target as HTMLElement);
  if (at < 0) return;
  const top = (card?: HTMLElement) => card?.getBoundingClientRect().top;
  const inRow = cards.filter((card) => top(card) === top(cards[0])).length;
  const step = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -inRow, ArrowDown: inRow }[event.key];
  if (!step) return;
  event.preventDefault();
  cards[at + step]?.focus();
}
