import type { ReactNode } from 'react';
import { cx } from './cx';

interface EmptyStateProps {
  title: string;
  /** One sentence. */
  text?: ReactNode;
  /** A small drawing: an `svg` with the class `art`, or an icon. */
  art?: ReactNode;
  /** The next step, if there is one. */
  action?: ReactNode;
  className?: string;
}

export function EmptyState({ title, text, art, action, className }: EmptyStateProps) {
  return (
    <div className={cx('empty', className)}>
      {art}
      <h3>{title}</h3>
      {text && <p>{text}</p>}
      {action && <div className="row">{action}</div>}
    </div>
  );
}
