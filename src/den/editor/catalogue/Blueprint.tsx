/*
 * Draws the plan of a room as SVG: one centred square for each size in DEN_SIZES, with the present
 * one marked, and a dot for each item. Item places count in metres from the middle of the room, so
 * squares and dots both start from MIDDLE.
 */
import { DEN_SIZES } from '@/core/den/denParts';
import { cx } from '@/core/ui/cx';
import type { DenItem } from '@/core/wire/den';
import styles from './StyleTab.module.css';

const MIDDLE = 60;
/**
 * The view box is 120 units wide, so a room of 25 m would just fill it.
 */
const UNITS_PER_METRE = 4.8;

const GRID = [20, 40, 60, 80, 100].map((at) => `M0 ${at}h120M${at} 0v120`).join('');

/** All sizes that a room can have, drawn to scale. */
export const Blueprint = ({ side, items }: { side: number; items: readonly DenItem[] }) => (
  <svg viewBox="0 0 120 120" role="img" aria-label={`Blueprint: room is ${side} by ${side} metres`}>
    <rect width="120" height="120" rx="8" className={styles.paper} />
    <path d={GRID} stroke="#fff" opacity=".09" />
    {DEN_SIZES.map((size) => {
      const length = size * UNITS_PER_METRE;
      // A size of 12 gives a length of 57.6 and a corner at 31.2, so its square runs from 31.2 to
      // 88.8 around 60.
      const corner = MIDDLE - length / 2;
      return (
        <rect
          key={size}
          className={cx(styles.size, size === side && styles.now)}
          x={corner}
          y={corner}
          width={length}
          height={length}
        />
      );
    })}
    {items.map(({ x, z }, index) => (
      <circle
        key={index}
        className={styles.item}
        cx={MIDDLE + x * UNITS_PER_METRE}
        cy={MIDDLE + z * UNITS_PER_METRE}
        r="1.1"
      />
    ))}
  </svg>
);
