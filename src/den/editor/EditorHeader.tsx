/*
 * Heads the plan with a line of text on the current activity and with the undo, redo and help
 * buttons. Everything but the saving flag is read from the editor's store, and the buttons call
 * the store's own actions.
 */
import { CircleQuestionMark, Redo2, Undo2 } from 'lucide-react';
import { denHalfSize } from '@/core/den/denParts';
import { kindOf } from '@/core/den/itemCatalog';
import { cx } from '@/core/ui/cx';
import styles from './DenEditor.module.css';
import type { DenEditorState } from './denEditorStore';
import { useDenEditor } from './useDenEditor';

/** What the person is doing, else what the room is. */
function subtitle({ den, wallTool, selection, placing }: DenEditorState): string {
  // The order decides when several states hold at once: a wall tool wins over a selected wall,
  // that over a piece being placed, and that over a selected piece.
  if (wallTool) return wallTool === 'door' ? 'Adding doorways' : 'Drawing walls';
  if (selection?.kind === 'wall')
    return `Editing: ${den.walls?.[selection.index]?.door ? 'Doorway' : 'Wall'}`;
  if (placing) return `Placing: ${kindOf(placing)?.label}`;
  // May be false or undefined, the latter when the index points past the list. Both fall through
  // to the room summary.
  const item = selection?.kind === 'item' && den.items[selection.index];
  // A kind missing from the catalogue is named by its raw type.
  if (item) return `Editing: ${kindOf(item.type)?.label ?? item.type}`;
  const count = den.items.length;
  // The size is kept as a half, so 6 gives "12×12 m".
  const side = 2 * denHalfSize(den);
  return `Build your cosy room · ${count} ${count === 1 ? 'piece' : 'pieces'} · ${side}×${side} m`;
}

export function EditorHeader({ saving }: { saving: boolean }) {
  // The result is a string, which compares equal as long as the words stay the same, whatever else
  // changed in the state.
  const words = useDenEditor(subtitle);
  const canUndo = useDenEditor((state) => state.history.past.length > 0);
  const canRedo = useDenEditor((state) => state.history.future.length > 0);
  const isHelpShown = useDenEditor((state) => state.isHelpShown);
  const undo = useDenEditor((state) => state.undo);
  const redo = useDenEditor((state) => state.redo);
  const showHelp = useDenEditor((state) => state.showHelp);
  return (
    <header className={styles.header}>
      <div className="grow">
        <h2>Decorate</h2>
        <small className="num">{words}</small>
      </div>
      <button
        type="button"
        className="ib"
        aria-label="Undo"
        title="Undo (Ctrl+Z)"
        disabled={!canUndo || saving}
        onClick={undo}
      >
        <Undo2 />
      </button>
      <button
        type="button"
        className="ib"
        aria-label="Redo"
        title="Redo (Ctrl+Y)"
        disabled={!canRedo || saving}
        onClick={redo}
      >
        <Redo2 />
      </button>
      <button
        type="button"
        className={cx('ib', isHelpShown && 'on')}
        aria-label="How to decorate"
        title="How to decorate"
        aria-expanded={isHelpShown}
        onClick={() => showHelp(!isHelpShown)}
      >
        <CircleQuestionMark />
      </button>
    </header>
  );
}
