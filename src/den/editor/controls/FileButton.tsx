import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './controls.module.css';

interface FileButtonProps {
  /** Names the chooser for screen readers. */
  label: string;
  accept: string;
  disabled?: boolean;
  onChoose: (file: File) => void;
  children: ReactNode;
}

export const FileButton = ({ label, accept, disabled, onChoose, children }: FileButtonProps) => (
  <label className={cx('btn sm', styles.file)} aria-disabled={disabled}>
    {children}
    <input
      type="file"
      className="sr"
      aria-label={label}
      accept={accept}
      disabled={disabled}
      onChange={({ target }) => {
        const file = target.files?.[0];
        // Emptied, so that the same file can be chosen again.
        target.value = '';
        if (file) onChoose(file);
      }}
    />
  </label>
);
