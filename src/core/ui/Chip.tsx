import type { ComponentProps } from 'react';
import { cx } from './cx';

/** One of several small choices, or a filter that is on or off. */
export function Chip({ on, className, ...button }: ComponentProps<'button'> & { on: boolean }) {
  return <button type="button" aria-pressed={on} {...button} className={cx('chip', on && 'on', className)} />;
}
