import type { ComponentProps, ReactNode } from 'react';
import { cx } from './cx';
import { useKeptFocus } from './focusReturn';

interface IconButtonProps extends Omit<ComponentProps<'button'>, 'aria-label'> {
  /** Names the button for screen readers, and for the pointer unless a `title` says more. */
  label: string;
  icon?: ReactNode;
  /** For a toggle whose label stays the same in both states. */
  pressed?: boolean;
  /** Marks something cut off or muted. */
  danger?: boolean;
  size?: 's' | 'm';
}

export function IconButton(props: IconButtonProps) {
  const { label, icon, pressed, danger, size, className, children, ...rest } = props;
  const button = useKeptFocus(rest);
  return (
    <button
      type="button"
      {...button}
      className={cx('ib', size === 's' && 'sm', pressed && 'on', danger && 'off', className)}
      title={button.title ?? label}
      aria-label={label}
      aria-pressed={pressed ?? button['aria-pressed']}
    >
      {icon}
      {children}
    </button>
  );
}
