import styles from './SignalBars.module.css';

const BARS = [1, 2, 3, 4];

/** Four bars of rising height, as many of them lit as the connection has. */
export function SignalBars({ bars }: { bars: number }) {
  return (
    <span className={styles.bars} data-bars={bars} aria-hidden>
      {BARS.map((bar) => (
        <i key={bar} data-lit={bar <= bars || undefined} />
      ))}
    </span>
  );
}
