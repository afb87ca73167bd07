/*
 * Opens the editor's two questions, about unsaved changes and about deleting all pieces, whenever
 * the store asks for them. Other components only set the state, and the answers clear it or pass
 * the decision on.
 */
import { Trash2, TriangleAlert } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import type { Leave } from '@/den/leaveRequest';
import type { DenEditorProps } from '../DenEditor';
import { useDenEditor, useDenEditorStore } from '../useDenEditor';
import { Question } from './Question';
import styles from './Question.module.css';

type Decisions = Pick<DenEditorProps, 'onSave' | 'onCancel'>;

/**
 * proceed comes from the leave request and is absent when the footer's Cancel opened the question.
 */
function UnsavedChanges({ onSave, onCancel, proceed }: Decisions & Leave) {
  const store = useDenEditorStore();
  const isUploading = useDenEditor((state) => state.uploading);
  const close = () => store.setState({ leaving: null });

  // The question is closed and the working copy dropped before the leave goes on.
  function discard() {
    close();
    onCancel();
    proceed?.();
  }

  // Saving must not call close first: the editor's onSave reads the pending request from the store
  // to learn whether to go on to another room, and clears it itself.
  return (
    <Question
      label="Unsaved changes"
      sign={<TriangleAlert aria-hidden />}
      title="You have unsaved changes"
      stay="Keep editing"
      onStay={close}
      answers={
        <>
          <Button onClick={discard}>Discard</Button>
          <Button variant="primary" disabled={isUploading} onClick={() => onSave()}>
            Save room
          </Button>
        </>
      }
    >
      <p>Your changes will be lost if you leave now. Save the room to keep them.</p>
    </Question>
  );
}

function DeleteAll() {
  const store = useDenEditorStore();
  // Read from the live layout, so the title follows the number of pieces.
  const count = useDenEditor((state) => state.den.items.length);
  const deleteAll = useDenEditor((state) => state.deleteAll);
  return (
    <Question
      label="Delete all pieces"
      sign={<Trash2 aria-hidden />}
      title={`Delete all ${count} pieces?`}
      stay="Keep them"
      onStay={() => store.setState({ asksDeleteAll: false })}
      answers={
        <Button variant="danger" onClick={deleteAll}>
          Delete all
        </Button>
      }
    >
      <p>
        This removes every piece of furniture and decor from the room. Walls, the TV and the room style stay.
        You can Undo, or Cancel without saving to get them back.
      </p>
    </Question>
  );
}

export function EditorAlerts({ onSave, onCancel }: Decisions) {
  // Null means that nobody is leaving. An object without any fields still opens the question.
  const leaving = useDenEditor((state) => state.leaving);
  const asksDeleteAll = useDenEditor((state) => state.asksDeleteAll);
  return (
    <div className={styles.alerts}>
      {leaving && <UnsavedChanges onSave={onSave} onCancel={onCancel} {...leaving} />}
      {asksDeleteAll && <DeleteAll />}
    </div>
  );
}
