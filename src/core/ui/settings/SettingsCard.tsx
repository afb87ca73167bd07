import type { ReactNode } from 'react';
import { cx } from '../cx';

interface SettingsCardProps {
  title?: ReactNode;
  /** On the heading, for controls that are named by it. */
  titleId?: string;
  hint?: ReactNode;
  children?: ReactNode;
  className?: string;
}

/** One subject of a page: a heading with its controls under it, or a few rows that belong together. */
export function SettingsCard({ title, titleId, hint, children, className }: SettingsCardProps) {
  return (
    <section className={cx('sx-sec', className)}>
      {title && (
        <header>
          <h2 id={titleId}>{title}</h2>
          {hint && <span className="sx-hint">{hint}</span>}
        </header>
      )}
      {children}
    </section>
  );
}
