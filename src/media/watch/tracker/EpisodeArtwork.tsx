import { useState } from 'react';
import styles from './EpisodeArtwork.module.css';

/** A picture of an episode, in a box that keeps its shape without one. */
export function EpisodeArtwork({ src }: { src: string | null }) {
  const [broken, setBroken] = useState<string>();
  return (
    <span className={styles.still}>
      {!src ? (
        <small>No episode image yet</small>
      ) : src === broken ? (
        <small>Image unavailable</small>
      ) : (
        <img src={src} alt="" loading="lazy" decoding="async" onError={() => setBroken(src)} />
      )}
    </span>
  );
}
