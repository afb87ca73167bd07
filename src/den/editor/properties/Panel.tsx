/*
 * Frames a properties panel: a section whose label names it for assistive technology, with the
 * visible title in a header above the children.
 */
import type { ReactNode } from 'react';
import styles from './properties.module.css';

interface PanelProps {
  label: string;
  title: ReactNode;
  children: ReactNode;
}

export const Panel = ({ label, title, children }: PanelProps) => (
  <section aria-label={label} className={styles.panel}>
    <header>{title}</header>
    {children}
  </section>
);
