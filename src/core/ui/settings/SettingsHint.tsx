import type { ReactNode } from 'react';
import { cx } from '../cx';
import styles from './SettingsHint.module.css';

interface SettingsHintProps {
  /** A paragraph of its own, rather than a line of its heading. */
  as?: 'p' | 'span';
  className?: string;
  children: ReactNode;
}

/** What a setting does, under its name or its controls. */
export function SettingsHint({ as: Tag = 'span', className, children }: SettingsHintProps) {
  return <Tag className={cx(styles.hint, className)}>{children}</Tag>;
}
