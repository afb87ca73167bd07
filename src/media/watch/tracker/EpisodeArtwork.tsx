import { usePicture } from '@/core/ui/hooks/usePicture';
import styles from './EpisodeArtwork.module.css';

/** A picture of an episode, in a box that keeps its shape without one. */
export function EpisodeArtwork({ src }: { src: string | null }) {
  const picture = usePicture(src);
  return (
    <span className={styles.still}>
      {picture ? (
        <img {...picture} alt="" loading="lazy" decoding="async" />
      ) : (
        <small>{src ? 'Image unavailable' : 'No episode image yet'}</small>
      )}
    </span>
  );
}
