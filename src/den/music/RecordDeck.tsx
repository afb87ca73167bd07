/*
 * Draws a record and its arm as plain decoration, with no state of its own.
 */
import { cx } from '@/core/ui/cx';
import styles from './RecordDeck.module.css';

/** A record that turns while music plays; on a pause the arm swings off it. */
export function RecordDeck({ playing }: { playing: boolean }) {
  // `playing` only adds a class at the root, so movement is up to the stylesheet. All of it is
  // hidden from screen readers; the panel's header says the same in words.
  return (
    <div className={cx(styles.deck, playing && styles.playing)} aria-hidden>
      <div className={styles.vinyl}>
        <i />
      </div>
      <svg className={styles.arm} viewBox="0 0 60 120" aria-hidden>
        <circle cx="44" cy="16" r="11" fill="#3a3346" />
        <circle cx="44" cy="16" r="6" fill="#b9b2cb" />
        <path
          d="M44 16v62l-22 26"
          fill="none"
          stroke="#dcd5e8"
          strokeWidth="5"
          strokeLinecap="round"
          strokeLinejoin="round"
        />
        <path d="M26 96l-12 15" stroke="#ff8552" strokeWidth="9" strokeLinecap="round" />
      </svg>
    </div>
  );
}
