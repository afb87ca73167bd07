/*
 * Tells that there are unsaved changes and lets the user drop or save them. The editor shows it
 * only while draft and role differ, so it does not check that itself. Saving goes through the
 * store and is followed by a reload.
 */
import { PencilLine } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import styles from './RoleSaveBar.module.css';
import { useRoleEdits } from './useRoleEdits';

interface RoleSaveBarProps {
  serverId: string;
  /**
   * False while the name is blank. This bars saving but leaves Reset open.
   */
  canSave: boolean;
  refresh: () => Promise<void>;
}

export function RoleSaveBar({ serverId, canSave, refresh }: RoleSaveBarProps) {
  const save = useRoleEdits((state) => state.save);
  const reset = useRoleEdits((state) => state.reset);
  const { busy, error, run } = useAction();

  const submit = () =>
    run(async () => {
      try {
        await save(serverId);
      } finally {
        // Reloads after a failed save as well, so that the user sees the role as it now is. The
        // error still reaches run and is shown with a way to try again.
        await refresh();
      }
    }, 'Could not save the role.');

  return (
    <div className={styles.bar}>
      {error && (
        <ErrorNote className={styles.error} onRetry={() => void submit()} busy={busy}>
          {error}
        </ErrorNote>
      )}
      <PencilLine aria-hidden />
      <span className="grow" role="status">
        You have unsaved changes.
      </span>
      <Button variant="quiet" disabled={busy} onClick={reset}>
        Reset
      </Button>
      <Button variant="primary" disabled={busy || !canSave} onClick={() => void submit()}>
        {busy ? 'Saving…' : 'Save Changes'}
      </Button>
    </div>
  );
}
