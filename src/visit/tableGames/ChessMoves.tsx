/*
 * Lays a flat list of moves out as numbered rows of two, and scrolls to the bottom whenever the
 * number of moves changes.
 */
import { useEffect, useRef } from 'react';
import styles from './ChessMoves.module.css';

/** The moves so far, white's and black's side by side. */
export function ChessMoves({ history }: { history: readonly string[] }) {
  const list = useRef<HTMLOListElement>(null);
  const count = history.length;
  useEffect(() => {
    list.current?.scrollTo({ top: list.current.scrollHeight });
  }, [count]);

  if (!count) return null;
  // Five moves give Math.ceil(5 / 2) = 3 rows; the third takes slice(4, 6), which holds one move,
  // and its index 4 equals count - 1, so it is marked as the last.
  return (
    <ol ref={list} className={styles.moves} aria-label="Moves">
      {Array.from({ length: Math.ceil(count / 2) }, (_, turn) => (
        <li key={turn}>
          <span className="num">{turn + 1}.</span>
          {history.slice(turn * 2, turn * 2 + 2).map((move, side) => (
            <b key={side} className={turn * 2 + side === count - 1 ? styles.last : undefined}>
              {move}
            </b>
          ))}
        </li>
      ))}
    </ol>
  );
}
