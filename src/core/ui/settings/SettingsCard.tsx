import type { ReactNode } from 'react';
import { cx } from '../cx';
import styles from './SettingsCard.module.css';
import { SettingsHint } from './SettingsHint';

interface SettingsCardProps {
  title?: ReactNode;
  /** On the heading, for controls that are named by it. */
  titleId?: string;
  /** Its accessible name, where it is a region of its own. */
  label?: string;
  hint?: ReactNode;
  /** Draws a rule under the heading. */
  ruled?: boolean;
  /** Makes it a form, which checks what was entered by itself. */
  onSubmit?: () => void;
  children?: ReactNode;
  className?: string;
}

/** One subject of a page: a heading with its controls under it, or a few rows that belong together. */
export function SettingsCard(props: SettingsCardProps) {
  const { title, titleId, label, hint, ruled, onSubmit, children, className } = props;
  const card = { className: cx(styles.card, ruled && styles.ruled, className), 'aria-label': label };
  const content = (
    <>
      {title && (
        <header>
          <h2 id={titleId}>{title}</h2>
          {hint && <SettingsHint>{hint}</SettingsHint>}
        </header>
      )}
      {children}
    </>
  );
  if (!onSubmit) return <section {...card}>{content}</section>;
  return (
    <form
      {...card}
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      {content}
    </form>
  );
}
