/*
 * Compares the edits with what is stored and offers to save or revert them. The account fields and
 * the customisation are checked separately but share one pair of buttons, so a change in either is
 * enough to enable them.
 */
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { differs } from './accountEdits';
import styles from './ProfileSaveBar.module.css';
import { isThemeSongValid, unsavedCustomization, useProfileEdits } from './profileEdits';
import { useProfilePreview } from './useProfilePreview';

/** Says whether anything waits to be saved, and saves it. */
export function ProfileSaveBar() {
  const { user, customization, stored } = useProfilePreview();
  const edits = useProfileEdits((state) => state);
  const { saving, saveError } = edits;
  // unsavedCustomization gives null when nothing differs, so an undone edit counts as no change.
  const changed = differs(edits.account, user) || unsavedCustomization(edits.customization, stored) !== null;
  // A bad link blocks saving but not reverting, so the user can still get out of it.
  const songValid = isThemeSongValid(customization);
  // One running upload of any kind holds back the save.
  const uploading = Object.values(edits.uploading).some(Boolean);

  // The first matching message wins: with an invalid song link and a changed name, the user reads
  // about the link, which is what keeps Save disabled.
  return (
    <footer className={styles.bar}>
      {saveError && <ErrorNote>{saveError}</ErrorNote>}
      <p role="status" className={cx(changed && styles.changed)}>
        <i aria-hidden />
        {saving
          ? 'Saving your profile…'
          : !songValid
            ? 'Check your theme song link'
            : changed
              ? 'You have unsaved profile changes'
              : 'Your profile is up to date'}
      </p>
      <Button variant="quiet" disabled={!changed || saving} onClick={edits.revert}>
        Revert
      </Button>
      <Button
        variant="primary"
        disabled={!changed || saving || !songValid || uploading}
        onClick={() => void edits.save()}
      >
        {saving ? 'Saving…' : 'Save changes'}
      </Button>
    </footer>
  );
}
