/*
 * Draws the toggle that shows whether a person is interested in an event: a check and a pressed
 * state once they are, a bell before. The click is left to the caller's `onClick`.
 */
import { Bell, Check } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import type { ServerEvent } from '@/core/wire/events';
import styles from './InterestButton.module.css';

interface InterestButtonProps {
  event: Pick<ServerEvent, 'isInterested'>;
  size?: 's';
  disabled: boolean;
  onClick: () => void;
}

export function InterestButton({ event: { isInterested }, ...button }: InterestButtonProps) {
  const Icon = isInterested ? Check : Bell;
  return (
    <Button {...button} className={cx(isInterested && styles.on)} aria-pressed={isInterested}>
      <Icon className="s" aria-hidden />
      Interested
    </Button>
  );
}
