import type { CSSProperties } from 'react';
import { useLookEdits } from '../look/lookEdits';
import styles from './Sparkle.module.css';

/** Where the sparks go, in percent of the stage, and when they set out. */
const SPARKS = [
  { x: -22, y: -20, after: 0 },
  { x: -13, y: 9, after: 90 },
  { x: -17, y: -4, after: 150 },
  { x: 20, y: -24, after: 40 },
  { x: 15, y: 2, after: 120 },
  { x: 23, y: -8, after: 190 },
  { x: 2, y: -33, after: 70 },
];

/** Answers every change of the look. */
export function Sparkle() {
  const changeCount = useLookEdits((state) => state.changeCount);
  if (changeCount === 0) return null;
  return (
    // As a new element, it starts anew.
    <div key={changeCount} className={styles.sparkle} aria-hidden>
      {SPARKS.map(({ x, y, after }) => (
        <i
          key={after}
          style={{ '--x': `${x}cqw`, '--y': `${y}cqh`, animationDelay: `${after}ms` } as CSSProperties}
        />
      ))}
    </div>
  );
}
