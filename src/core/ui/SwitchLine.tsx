import type { ReactNode } from 'react';
import { cx } from './cx';
import { Switch } from './Switch';

interface SwitchLineProps {
  /** What is switched, in words that people can press as well. */
  children: ReactNode;
  /** The switch's accessible name. */
  label: string;
  on: boolean;
  onChange: (on: boolean) => void;
  disabled?: boolean;
  className?: string;
}

/** Words with their switch at the end of the line: pressing either does the same. */
export function SwitchLine({ children, className, ...control }: SwitchLineProps) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the switch is a button, which a label may hold.
    <label className={cx('row', className)}>
      {children}
      <Switch {...control} />
    </label>
  );
}
