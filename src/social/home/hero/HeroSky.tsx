/*
 * Paints the decorative backdrop of the hero: orb, clouds or stars, hills with a tree line, and
 * fireflies at night. The `time` prop alone decides which of these are rendered, while their looks
 * and movement are left to the stylesheet, which gets an index through custom properties.
 */
import type { CSSProperties } from 'react';
import styles from './HeroSky.module.css';
import { hills, LAND, treeLine } from './landscape';
import type { TimeOfDay } from './timeOfDay';

/**
 * Worked out from the index instead of drawn at random, so the stars keep their places on each
 * render. Star 2 lands at 17.2% across and (74 % 60) + 6 = 20% down; no two share a `left`, which
 * therefore serves as the key.
 */
const STARS = Array.from({ length: 14 }, (_, index) => ({
  left: `${(index * 7.1 + 3) % 100}%`,
  top: `${((index * 37) % 60) + 6}%`,
  '--s': index,
})) as CSSProperties[];
/**
 * These stay low and to the right: 52% to 87% across, 55% to 81% down.
 */
const FIREFLIES = Array.from({ length: 6 }, (_, index) => ({
  left: `${52 + 7 * index}%`,
  top: `${55 + ((13 * index) % 30)}%`,
  '--f': index,
})) as CSSProperties[];

/** Follows the hour, and the pointer a little. */
export function HeroSky({ time }: { time: TimeOfDay }) {
  return (
    <div className={styles.sky} aria-hidden>
      <div className={styles.far}>
        <i className={styles.orb} />
      </div>
      <div className={styles.middle}>
        {time !== 'night' && [0, 1, 2].map((cloud) => <i key={cloud} className={styles.cloud} />)}
        {(time === 'dusk' || time === 'night') &&
          STARS.map((place) => <i key={place.left} className={styles.star} style={place} />)}
      </div>
      <svg
        className={styles.land}
        aria-hidden
        viewBox={`0 0 ${LAND.width} ${LAND.height}`}
        preserveAspectRatio="xMidYMax slice"
      >
        {hills.map((path, index) => (
          <path
            key={path}
            d={path}
            fill={`color-mix(in oklab, var(--near) ${16 + index * 19}%, var(--mist))`}
          />
        ))}
        <path d={treeLine} fill="var(--near)" />
      </svg>
      {time === 'night' &&
        FIREFLIES.map((place) => <i key={place.left} className={styles.firefly} style={place} />)}
    </div>
  );
}
