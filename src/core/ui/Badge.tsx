import { cx } from './cx';

interface BadgeProps {
  count: number;
  /** Larger counts show this number and a plus. */
  max?: 9 | 99;
  className?: string;
}

/** A count of what is new; nothing while there is none. */
export function Badge({ count, max = 9, className }: BadgeProps) {
  if (count <= 0) return null;
  return <span className={cx('badge', className)}>{count > max ? `${max}+` : count}</span>;
}
