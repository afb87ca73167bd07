import { ChevronDown } from 'lucide-react';
import { cx } from '@/core/ui/cx';
import styles from './JumpLine.module.css';

interface JumpLineProps {
  /** What came of the last jump or action. */
  status: string | null;
  atEnd: boolean;
  onEnd: () => void;
}

/** The way back to the newest messages, above the composer. */
export function JumpLine({ status, atEnd, onEnd }: JumpLineProps) {
  return (
    <div className={styles.line}>
      <p role="status">{status}</p>
      {!atEnd && (
        <button
          type="button"
          className={cx('btn sm', styles.jump)}
          title="Jump to the latest messages"
          onClick={onEnd}
        >
          Jump to Present <ChevronDown className="s" aria-hidden />
        </button>
      )}
    </div>
  );
}
