import styles from './Equaliser.module.css';

/** Three dancing bars beside what is playing; still while it is paused. */
export function Equaliser({ paused }: { paused: boolean }) {
  return (
    <span className={styles.bars} data-paused={paused || undefined} aria-hidden>
      <i />
      <i />
      <i />
    </span>
  );
}
