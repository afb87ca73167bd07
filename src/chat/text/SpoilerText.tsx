import type { KeyboardEvent, ReactNode, SyntheticEvent } from 'react';
import { cx } from '@/core/ui/cx';
import { useRowState } from '../messages/list/rowState';
import styles from './SpoilerText.module.css';

interface SpoilerTextProps {
  /** What is hidden, as it was written. */
  text: string;
  children: ReactNode;
}

/** Hides its content under a bar until it is clicked; it then stays revealed for as long as the list it stands in. */
export function SpoilerText({ text, children }: SpoilerTextProps) {
  const [revealed, setRevealed] = useRowState(`spoiler ${text}`, false);
  if (revealed) return <span className={cx(styles.spoiler, styles.revealed)}>{children}</span>;

  // The click must reach neither what is hidden (a mention opens a card) nor the message around it.
  const reveal = (event: SyntheticEvent) => {
    event.preventDefault();
    event.stopPropagation();
    setRevealed(true);
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Enter' || event.key === ' ') reveal(event);
  };

  return (
    // biome-ignore lint/a11y/useSemanticElements: a <button> does not break across lines as text does.
    <span
      className={styles.spoiler}
      role="button"
      tabIndex={0}
      title="Spoiler — click to reveal"
      onClickCapture={reveal}
      onKeyDown={onKeyDown}
    >
      <span className={styles.hidden} inert>
        {children}
      </span>
    </span>
  );
}
