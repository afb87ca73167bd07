import type { ComponentProps } from 'react';
import { cx } from './cx';
import { useKeptFocus } from './focusReturn';
import { isSecondClick } from './secondPress';

interface ButtonProps extends ComponentProps<'button'> {
  variant?: 'primary' | 'plain' | 'quiet' | 'danger';
  /** Shows that its action is running. The button keeps focus and ignores presses. */
  busy?: boolean;
  size?: 's' | 'm';
  /** Fills the width, as the main action of a form. */
  wide?: boolean;
}

export function Button({ variant = 'plain', busy, size, wide, className, ...props }: ButtonProps) {
  const { onClick, ...button } = useKeptFocus(props);
  return (
    <button
      type="button"
      {...button}
      className={cx(
        'btn',
        variant !== 'plain' && variant,
        size === 's' && 'sm',
        wide && 'wide',
        busy && 'busy',
        className,
      )}
      aria-disabled={busy || button['aria-disabled']}
      aria-busy={busy || button['aria-busy']}
      onClick={(event) => {
        if (busy) event.preventDefault();
        // It may have come up under the finger to ask whether the first click was meant.
        else if (variant !== 'danger' || !isSecondClick()) onClick?.(event);
      }}
    />
  );
}
