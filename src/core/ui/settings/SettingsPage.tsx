import type { ReactNode } from 'react';
import { cx } from '../cx';
import styles from './SettingsPage.module.css';
import { SETTINGS_ICONS, type SettingsIcon } from './settingsIcons';

interface SettingsPageProps {
  title: string;
  description: string;
  icon: SettingsIcon;
  /** Its subject is one to be careful with. */
  danger?: boolean;
  className?: string;
  children: ReactNode;
}

/** An open page of a settings window, under its header. Needs a `key` for each page: a new element starts at the top. */
export function SettingsPage(props: SettingsPageProps) {
  const { title, description, icon, danger, className, children } = props;
  const Icon = SETTINGS_ICONS[icon];
  return (
    <div className="scroll">
      <div className={cx('sx-enter', styles.page, className)}>
        <header className={cx(styles.hero, danger && styles.danger)}>
          <div>
            <h1>{title}</h1>
            <p>{description}</p>
          </div>
          <span className={styles.orbit} aria-hidden>
            <i />
            <Icon />
          </span>
        </header>
        {children}
      </div>
    </div>
  );
}
