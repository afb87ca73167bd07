import type { ReactNode } from 'react';
import styles from './CardButtons.module.css';

/** The buttons that end a card or a page. */
export function CardButtons({ children }: { children: ReactNode }) {
  return <div className={styles.buttons}>{children}</div>;
}
