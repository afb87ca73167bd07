/*
 * A progress bar that hands its filled share to the stylesheet as `--part`.
 */
import type { CSSProperties } from 'react';
import styles from './Meter.module.css';

/** How much of something has been watched. */
export function Meter({ label, value, max }: { label: string; value: number; max: number }) {
  // At least 1, so that 0 of 0 gives 0 and not NaN; 3 of 12 gives 0.25.
  const top = Math.max(max, 1);
  return (
    <span
      className={styles.meter}
      role="progressbar"
      aria-label={label}
      aria-valuenow={value}
      aria-valuemin={0}
      aria-valuemax={top}
      style={{ '--part': value / top } as CSSProperties}
    />
  );
}
