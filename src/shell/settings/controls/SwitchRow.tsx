import type { ReactNode } from 'react';
import { Switch } from '@/core/ui/Switch';
import { SettingsHint } from '@/core/ui/settings/SettingsHint';
import styles from './SettingRow.module.css';

interface SwitchRowProps {
  title: string;
  hint?: ReactNode;
  /** The switch's accessible name, where it says more than the title. */
  label?: string;
  on: boolean;
  onChange: (on: boolean) => void;
}

/** A setting that is on or off. The whole row switches it. */
export function SwitchRow({ title, hint, label = title, on, onChange }: SwitchRowProps) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the switch is a button, which a label may hold.
    <label className={styles.row}>
      <span>
        <b>{title}</b>
        {hint && <SettingsHint>{hint}</SettingsHint>}
      </span>
      <Switch label={label} on={on} onChange={onChange} />
    </label>
  );
}
