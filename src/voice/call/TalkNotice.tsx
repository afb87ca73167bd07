import type { ReactNode } from 'react';
import styles from './TalkNotice.module.css';

/** What a talk has to tell, over every screen. */
export function TalkNotice({ children }: { children: ReactNode }) {
  return (
    <p className={styles.notice} role="status">
      {children}
    </p>
  );
}
