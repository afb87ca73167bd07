import { ArrowDown, ArrowUp } from 'lucide-react';
import { IconButton } from '@/core/ui/IconButton';
import styles from './MoveButtons.module.css';

interface MoveButtonsProps {
  /** Such as "Move category", which "up" and "down" complete. */
  label: string;
  index: number;
  count: number;
  busy: boolean;
  onMove: (step: 1 | -1) => void;
}

/** Shown while the pointer is on their row, or the focus in it; always where there is no pointer. */
export function MoveButtons({ label, index, count, busy, onMove }: MoveButtonsProps) {
  return (
    <span className={styles.arrows}>
      <IconButton
        size="s"
        label={`${label} up`}
        icon={<ArrowUp className="s" />}
        disabled={busy || index === 0}
        onClick={() => onMove(-1)}
      />
      <IconButton
        size="s"
        label={`${label} down`}
        icon={<ArrowDown className="s" />}
        disabled={busy || index === count - 1}
        onClick={() => onMove(1)}
      />
    </span>
  );
}
