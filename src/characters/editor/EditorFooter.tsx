/*
 * Tells whether the look is saved and offers to reset, discard or save it, all through the look
 * store. A status from the store goes before the text worked out from `isDirty`. Reset applies the
 * normalised default look with `applyLookChange`, as picking a card does. All three buttons are
 * locked while a save runs.
 */
import { DEFAULT_APPEARANCE, normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import styles from './EditorFooter.module.css';
import { isDirty, useLookEdits } from './look/lookEdits';
import { usePreviewStage } from './stage/previewStage';

export function EditorFooter() {
  const { working, status, saving, saveError, applyLookChange, discard, save } = useLookEdits(
    (state) => state,
  );
  const hasChanges = useLookEdits(isDirty);
  // Saving needs a stage as well as changes. Selecting a boolean renders the footer again only
  // when a stage comes or goes, not when one replaces another.
  const hasStage = usePreviewStage((state) => state.stage !== null);
  return (
    <footer className={styles.foot}>
      <span className={styles.status} role="status">
        <i className={cx(hasChanges && styles.unsaved)} aria-hidden />
        {status ?? (hasChanges ? 'Unsaved changes' : 'All changes saved')}
      </span>
      <Button
        variant="quiet"
        disabled={saving || !working}
        onClick={() => applyLookChange(normaliseAppearance(DEFAULT_APPEARANCE))}
      >
        Reset to default
      </Button>
      <Button variant="quiet" disabled={saving || !hasChanges} onClick={discard}>
        Discard changes
      </Button>
      <Button variant="primary" disabled={saving || !hasChanges || !hasStage} onClick={() => void save()}>
        {saving ? 'Saving...' : 'Save character'}
      </Button>
      {saveError && <ErrorNote className={styles.error}>{saveError}</ErrorNote>}
    </footer>
  );
}
