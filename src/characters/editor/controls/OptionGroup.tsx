import type { ReactNode } from 'react';
import styles from './OptionGroup.module.css';

/** Options under their heading. */
export function OptionGroup({ title, children }: { title: ReactNode; children: ReactNode }) {
  return (
    <section className={styles.group}>
      <h2>{title}</h2>
      {children}
    </section>
  );
}

/** A word on the options of a tab. */
export const TabNote = ({ children }: { children: ReactNode }) => <p className={styles.note}>{children}</p>;
