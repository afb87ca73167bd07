import { Trash2, TriangleAlert } from 'lucide-react';
import { denHalfSize } from '@/core/den/denParts';
import { Button } from '@/core/ui/Button';
import type { DenEditorProps } from '../DenEditor';
import { useDenEditor, useDenEditorStore } from '../useDenEditor';
import { AlertBox, Question } from './AlertBox';
import styles from './AlertBox.module.css';

type Decisions = Pick<DenEditorProps, 'onSave' | 'onCancel'>;

function UnsavedChanges({ onSave, onCancel, proceed }: Decisions & { proceed?: () => void }) {
  const store = useDenEditorStore();
  const close = () => store.setState({ leaving: null });

  function discard() {
    close();
    onCancel();
    proceed?.();
  }

  function save() {
    close();
    onSave();
  }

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
          <Button variant="primary" onClick={save}>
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

function ResizeNote({ from, to }: { from: number; to: number }) {
  const isLarger = to > from;
  return (
    <AlertBox
      label="Room size"
      sign={<TriangleAlert aria-hidden />}
      title={isLarger ? 'Room expanded, but not saved yet' : 'Smaller room, not saved yet'}
    >
      <p>
        Press <b>Save room</b> to {isLarger ? 'unlock the new space' : 'apply the new size'}. Until then the
        room is still {from} × {from} m and you can't walk into the new area.
      </p>
    </AlertBox>
  );
}

export function EditorAlerts({ onSave, onCancel }: Decisions) {
  const leaving = useDenEditor((state) => state.leaving);
  const asksDeleteAll = useDenEditor((state) => state.asksDeleteAll);
  const openingSize = useDenEditor((state) => state.openingSize);
  const size = useDenEditor((state) => 2 * denHalfSize(state.den));
  return (
    <div className={styles.alerts}>
      {leaving && <UnsavedChanges onSave={onSave} onCancel={onCancel} proceed={leaving.proceed} />}
      {asksDeleteAll && <DeleteAll />}
      {!leaving && size !== openingSize && <ResizeNote from={openingSize} to={size} />}
    </div>
  );
}
