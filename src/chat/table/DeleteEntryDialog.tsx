/*
 * Asks before an entry is deleted, then deletes it, loads the table anew and closes, in that
 * order. If a step fails, the dialog stays open with the reason, and its buttons work again.
 */
import { useState } from 'react';
import { api } from '@/core/api/api';
import { Button } from '@/core/ui/Button';
import { DialogActions } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { ChannelTableEntry } from '@/core/wire/tables';
import { TableDialog } from './TableDialog';
import { tableErrorText } from './tableErrorText';

interface DeleteEntryDialogProps {
  channelId: string;
  /**
   * Goes whole to the delete call, not just as an id.
   */
  entry: ChannelTableEntry;
  /** What tells it from the others. */
  name?: string;
  onClose: () => void;
  /** Loads the table anew. */
  onDeleted: () => Promise<void>;
}

export function DeleteEntryDialog({ channelId, entry, name, onClose, onDeleted }: DeleteEntryDialogProps) {
  const [deleting, setDeleting] = useState(false);
  const [error, setError] = useState('');

  // Handles failures itself, which is why the button can drop the promise with void.
  async function remove() {
    setDeleting(true);
    setError('');
    try {
      await api.deleteTableRow(channelId, entry);
      // Awaited before closing, so the dialog remains busy until the reload is done.
      await onDeleted();
      onClose();
    } catch (reason) {
      setError(tableErrorText(reason));
    } finally {
      // Runs after success and failure alike; without it, a failed attempt would leave both
      // buttons disabled.
      setDeleting(false);
    }
  }

  return (
    <TableDialog title="Delete entry?" busy={deleting} onClose={onClose}>
      <div className="stack">
        {name && <b className="cut">{name}</b>}
        <p className="dialog-note">This entry will be permanently deleted.</p>
        {error && <ErrorNote>{error}</ErrorNote>}
        <DialogActions>
          <Button variant="quiet" disabled={deleting} onClick={onClose}>
            Cancel
          </Button>
          <Button variant="danger" disabled={deleting} onClick={() => void remove()}>
            Delete entry
          </Button>
        </DialogActions>
      </div>
    </TableDialog>
  );
}
