import styles from './ProfileError.module.css';

/** Why something that was pressed on a profile did not work, if so. */
export function ProfileError({ text }: { text: string | null }) {
  if (!text) return null;
  return (
    <small className={styles.error} role="alert">
      {text}
    </small>
  );
}
