import styles from './ThemeSongPlayer.module.css';

/** The player belongs to another site, so it is shown only when asked for. */
export const ThemeSongPlayer = ({ url }: { url: string }) => (
  <iframe
    className={styles.player}
    title="Theme song preview"
    src={url}
    allow="autoplay; encrypted-media"
    referrerPolicy="strict-origin-when-cross-origin"
    loading="lazy"
  />
);
