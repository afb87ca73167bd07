import { type FormEvent, useState } from 'react';
import { tableErrorText } from './tableErrorText';

interface TableSave {
  save: () => Promise<unknown>;
  /** Loads the table anew. */
  onSaved: () => Promise<void>;
  onClose: () => void;
  /** Whether the table has moved on from what is being edited. */
  isOutdated: boolean;
}

/** Saves what a dialog edits: it closes after success, and keeps everything typed after a refusal. */
export function useTableSave({ save, onSaved, onClose, isOutdated }: TableSave) {
  const [saving, setSaving] = useState(false);
  const [error, setError] = useState('');
  // While saving, a new revision is most likely this person's own.
  const outdated = !saving && isOutdated;

  async function submit(event: FormEvent) {
    event.preventDefault();
    if (saving || outdated) return;
    setSaving(true);
    setError('');
    try {
      await save();
      await onSaved();
      onClose();
    } catch (reason) {
      setError(tableErrorText(reason));
      // Shows whether it was refused because somebody else was faster.
      void onSaved();
    } finally {
      setSaving(false);
    }
  }

  return { saving, error, outdated, submit };
}
