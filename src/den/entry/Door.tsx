/*
 * Draws a front door as one inline SVG of 420 by 216 units. Later shapes paint over earlier ones,
 * so the order of the markup is the depth: wall, floor, glow, frame, door leaf, wreath, then
 * plant, lamp and mat. Repeated parts come from small tables and from formulas over an index.
 * isLit only adds a class to the root; the glowing shapes are in the markup either way, and their
 * look is left to the stylesheet.
 */
import { useId } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './Door.module.css';

/**
 * x, y and height; the width is 34 for each. The columns span 170 to 204 and 216 to 250, within a
 * door leaf that reaches from 158 to 262. x and y together form the React key, so no two may share
 * both.
 */
const PANELS = [
  [170, 46, 58],
  [216, 46, 58],
  [170, 118, 62],
  [216, 118, 62],
] as const;
/**
 * Centres, 19 to 20 units from the middle of the wreath at 210, 82. The first number is also the
 * React key and must differ.
 */
const BERRIES = [
  [196, 96],
  [222, 98],
  [210, 63],
] as const;
/**
 * A full turn over 14 leaves is about 25.7 degrees each, the step written into the leaves'
 * rotation below. Another count needs another step there.
 */
const WREATH_LEAVES = 14;
/**
 * Steps of 26 degrees from -78 to 78, so the fourth leaf stands upright. The fan is centred for
 * seven leaves only.
 */
const PLANT_LEAVES = 7;

/**
 * times(3) gives [0, 1, 2].
 */
const times = (count: number) => Array.from({ length: count }, (_, n) => n);

/** A closed front door. Light from inside breathes around it while somebody may yet open. */
export function Door({ isLit }: { isLit: boolean }) {
  // Gradient ids hold for the whole page: fixed ones would clash if two doors were shown at once.
  const halo = useId();
  const sheen = useId();
  return (
    <svg
      className={cx(styles.door, isLit && styles.lit)}
      viewBox="0 0 420 216"
      preserveAspectRatio="xMidYMax slice"
      aria-hidden
    >
      <radialGradient id={halo}>
        <stop stopColor="#ffcf80" stopOpacity=".55" />
        <stop offset=".45" stopColor="#ffcf80" stopOpacity=".2" />
        <stop offset="1" stopColor="#ffcf80" stopOpacity="0" />
      </radialGradient>
      <linearGradient id={sheen} x2=".7" y2="1">
        <stop stopColor="#fff" stopOpacity=".2" />
        <stop offset=".5" stopColor="#fff" stopOpacity="0" />
        <stop offset="1" stopColor="#1a0c14" stopOpacity=".18" />
      </linearGradient>

      <rect width="420" height="216" fill="#2f4a44" />
      <path
        d={times(14)
          .map((n) => `M${n * 32 + 8} 0v160`)
          .join('')}
        stroke="#3b5a52"
        strokeWidth="3"
      />
      <path d="M0 150h420v50H0z" fill="#e6d9c2" />
      <path d="M0 150h420" stroke="#fff6e4" strokeWidth="5" />
      <path d="M0 198h420v18H0z" fill="#7a5238" />

      <g className={styles.glow}>
        <circle cx="210" cy="110" r="190" fill={`url(#${halo})`} />
        <path d="M156 198h108l46 18H110z" fill="#ffd48a" />
      </g>
      <path d="M146 198V30a8 8 0 0 1 8-8h112a8 8 0 0 1 8 8v168z" fill="#f6ead2" />
      <path className={styles.glow} d="M154 198V34q0-4 4-4h104q4 0 4 4v164z" fill="#ffd48a" />
      {['#9a5638', `url(#${sheen})`].map((fill) => (
        <path key={fill} d="M158 195V36q0-3 3-3h98q3 0 3 3v159z" fill={fill} />
      ))}
      {PANELS.map(([x, y, height]) => (
        <rect
          key={`${x} ${y}`}
          {...{ x, y, height }}
          width="34"
          rx="3"
          fill="#8a4a30"
          stroke="#b06a48"
          strokeWidth="2"
        />
      ))}
      <circle cx="250" cy="112" r="5" fill="#f0cf7a" />

      {times(WREATH_LEAVES).map((n) => {
        // In radians for the sine and cosine, while rotate() below takes degrees.
        const turn = (n / WREATH_LEAVES) * 2 * Math.PI;
        // The first leaf sits at 229, 82, right of the middle. As y grows downwards in SVG, the
        // others follow clockwise.
        const place = `translate(${210 + 19 * Math.cos(turn)} ${82 + 19 * Math.sin(turn)})`;
        // Leaves 0, 3, 6, 9 and 12 get the lighter green.
        const fill = n % 3 ? '#4f8a59' : '#6fa86a';
        return <ellipse key={n} transform={`${place} rotate(${n * 25.7 + 40})`} rx="9" ry="5" fill={fill} />;
      })}
      {BERRIES.map(([cx, cy]) => (
        <circle key={cx} {...{ cx, cy }} r="3" fill="#e2503f" />
      ))}

      <g transform="translate(338 200) scale(.82)">
        <path d="M-22-34h44l-6 38h-32z" fill="#c4704a" />
        {times(PLANT_LEAVES).map((n) => (
          <path
            key={n}
            transform={`translate(0 -34) rotate(${n * 26 - 78})`}
            d="M0 4C14-20 10-52 0-68-10-52-14-20 0 4z"
            fill={n % 2 ? '#4f7d4a' : '#3f6b3f'}
          />
        ))}
      </g>
      <g transform="translate(102 60)">
        <path d="M-5 30h10v12H-5z" fill="#b8893f" />
        <path d="M-17 0h34l7 30h-48z" fill="#ffe6b0" />
        <circle cy="18" r="46" fill={`url(#${halo})`} />
      </g>
      <rect x="150" y="200" width="120" height="9" rx="4" fill="#a8553a" />
      <path d="M156 204.5h108" stroke="#d9a441" strokeWidth="2" strokeDasharray="4 4" />
    </svg>
  );
}
