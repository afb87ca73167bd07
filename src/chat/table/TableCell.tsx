/*
 * Renders one cell by the type of its column: a switch, stars, a coloured pill or plain text. The
 * value is a string for every type, so each branch reads it in its own way.
 */
import { ToggleLeft, ToggleRight } from 'lucide-react';
import type { CSSProperties } from 'react';
import { cx } from '@/core/ui/cx';
import type { ChannelTableColumn } from '@/core/wire/tables';
import styles from './TableCell.module.css';

const STARS = [1, 2, 3, 4, 5];
/** Told apart at a glance by their place among the options. */
const OPTION_COLORS = ['--text-dim', '--idle', '--online', '--busy', '--accent'];

interface TableCellProps {
  column: ChannelTableColumn;
  /** Empty when not set. */
  value: string;
}

/**
 * Checkbox and rating come before the test for an empty value, since unset they show "No" and zero
 * stars, not a dash.
 */
export function TableCell({ column, value }: TableCellProps) {
  if (column.type === 'checkbox') {
    const on = value === 'true';
    const Glyph = on ? ToggleRight : ToggleLeft;
    return <Glyph className={on ? styles.on : 'dim'} role="img" aria-label={on ? 'Yes' : 'No'} />;
  }
  if (column.type === 'rating') {
    // Text that is no number counts as 0. "3.6" lights four stars and "9" lights five.
    const lit = Math.min(5, Math.max(0, Math.round(Number(value) || 0)));
    return (
      <span className={styles.stars} role="img" aria-label={`${lit} out of 5`}>
        {STARS.map((star) => (
          <span key={star} className={star <= lit ? styles.lit : undefined}>
            ★
          </span>
        ))}
      </span>
    );
  }
  if (!value) return <span className="dim">-</span>;
  if (column.type === 'select') {
    // Colours repeat, so the sixth option looks like the first. A value missing from the options
    // gives -1, which finds no colour, and the dim one is used.
    const color = OPTION_COLORS[column.options.indexOf(value) % OPTION_COLORS.length];
    return (
      <span
        className={cx('pill', styles.status)}
        style={{ '--c': `var(${color ?? '--text-dim'})` } as CSSProperties}
      >
        <i />
        {value}
      </span>
    );
  }
  return value;
}
