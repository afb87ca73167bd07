/*
 * Shows what went wrong or is under way, and offers the two ways to end the work. Saving goes
 * straight to the owner of the working copy, while cancelling first checks the store for unsaved
 * changes.
 */
import { CircleAlert } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import type { DenEditorProps } from './DenEditor';
import styles from './DenEditor.module.css';
import { useDenEditor, useDenEditorStore } from './useDenEditor';

export function EditorFooter(props: Pick<DenEditorProps, 'saving' | 'error' | 'onSave' | 'onCancel'>) {
  const { saving, onSave, onCancel } = props;
  const store = useDenEditorStore();
  const uploading = useDenEditor((state) => state.uploading);
  const uploadError = useDenEditor((state) => state.uploadError);
  // A failed save hides an upload error.
  const error = props.error || uploadError;
  const isLocked = saving || uploading;

  function cancel() {
    // An empty object is truthy, so the question opens, but with no proceed to run: Discard then
    // only drops the work.
    if (store.getState().isDirty()) store.setState({ leaving: {} });
    else onCancel();
  }

  return (
    <footer className={styles.footer}>
      <div className="grow">
        {error && (
          <p className={styles.error} role="alert">
            <CircleAlert className="s" aria-hidden />
            {error}
          </p>
        )}
        {uploading && <p role="status">Uploading image…</p>}
      </div>
      <Button variant="quiet" disabled={isLocked} onClick={cancel}>
        Cancel
      </Button>
      <Button variant="primary" disabled={isLocked} onClick={() => onSave()}>
        {saving ? 'Saving...' : 'Save room'}
      </Button>
    </footer>
  );
}
