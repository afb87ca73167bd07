/*
 * Renders a label's text with a star titled "Required" behind it.
 */
import styles from './EventWizard.module.css';

export const RequiredLabel = ({ children }: { children: string }) => (
  <>
    {children}{' '}
    <em className={styles.required} title="Required">
      *
    </em>
  </>
);
