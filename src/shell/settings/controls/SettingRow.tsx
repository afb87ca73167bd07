import type { ReactNode } from 'react';
import { SettingsHint } from '@/core/ui/settings/SettingsHint';
import styles from './SettingRow.module.css';

interface SettingRowProps {
  title: ReactNode;
  /** On the heading, for a control that is named by it. */
  titleId?: string;
  hint?: ReactNode;
  /** The control, at the row's end. */
  children: ReactNode;
}

/** What a setting is, with its control beside it. */
export function SettingRow({ title, titleId, hint, children }: SettingRowProps) {
  return (
    <div className={styles.row}>
      <div>
        <h2 id={titleId}>{title}</h2>
        {hint && <SettingsHint>{hint}</SettingsHint>}
      </div>
      {children}
    </div>
  );
}
