import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from './Button';
import { cx } from './cx';

interface ErrorNoteProps {
  children: ReactNode;
  onRetry?: () => void;
  retryLabel?: string;
  /** While the retry runs. */
  busy?: boolean;
  id?: string;
  className?: string;
}

/** Says what went wrong where it happened, with the way to try again beside it. */
export function ErrorNote({ children, onRetry, retryLabel = 'Retry', busy, id, className }: ErrorNoteProps) {
  return (
    <div className={cx('note bad', className)} role="alert" id={id}>
      <TriangleAlert aria-hidden />
      <span>{children}</span>
      {onRetry && (
        <Button size="s" onClick={onRetry} busy={busy}>
          {retryLabel}
        </Button>
      )}
    </div>
  );
}
