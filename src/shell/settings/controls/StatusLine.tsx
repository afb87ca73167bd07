import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import styles from './StatusLine.module.css';

interface StatusLineProps {
  failed?: boolean;
  /** Worth telling apart from a plain report. */
  good?: boolean;
  className?: string;
  children: ReactNode;
}

/** What a control did, or why it did not. */
export function StatusLine({ failed, good, className, children }: StatusLineProps) {
  if (failed) return <ErrorNote className={styles.failed}>{children}</ErrorNote>;
  return (
    <p className={cx(styles.done, good && styles.good, className)} role="status">
      {children}
    </p>
  );
}
