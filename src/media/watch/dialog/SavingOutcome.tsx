import { ErrorNote } from '@/core/ui/ErrorNote';
import styles from './SavingOutcome.module.css';
import type { TitleSaving } from './useTitleSaving';

/** What came of the last thing that was done. */
export function SavingOutcome({ saving: { error, message } }: { saving: TitleSaving }) {
  return (
    <>
      {error && <ErrorNote>{error}</ErrorNote>}
      {message && (
        <p className={styles.message} role="status">
          {message}
        </p>
      )}
    </>
  );
}
