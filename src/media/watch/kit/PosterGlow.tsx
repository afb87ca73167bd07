import styles from './PosterGlow.module.css';

/** A poster's own light, behind what belongs to it. The surroundings need a position and a place in the stack. */
export function PosterGlow({ poster }: { poster: string | null }) {
  return poster ? (
    <span className={styles.glow} style={{ backgroundImage: `url("${encodeURI(poster)}")` }} aria-hidden />
  ) : null;
}
