import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './TalkNotice.module.css';

/** What a talk has to tell, over every screen. */
export function TalkNotice({ className, children }: { className?: string; children: ReactNode }) {
  return (
    <p className={cx(styles.notice, className)} role="status">
      {children}
    </p>
  );
}
