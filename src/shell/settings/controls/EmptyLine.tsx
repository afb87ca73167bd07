import type { ReactNode } from 'react';
import styles from './EmptyLine.module.css';

/** Stands where there is nothing to show yet. */
export function EmptyLine({ role, children }: { role?: 'status'; children: ReactNode }) {
  return (
    <p className={styles.line} role={role}>
      {children}
    </p>
  );
}
