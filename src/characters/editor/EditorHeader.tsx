/*
 * Offers undo, redo and a random look, all acting on the shared look store. The random look is
 * made from the working one, so its button waits until that is loaded, and it is applied with
 * `applyLookChange` like other edits.
 */
import { Dices, Redo2, Undo2 } from 'lucide-react';
import { randomiseAppearance } from '@/characters/appearance/randomiseAppearance';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import styles from './EditorHeader.module.css';
import { useLookEdits } from './look/lookEdits';

export function EditorHeader() {
  // Selecting the whole state renders the header again on every change to the store.
  const { working, undoable, redoable, saving, undo, redo, applyLookChange } = useLookEdits((state) => state);
  return (
    <header className={styles.head}>
      <div className={styles.title}>
        <small>Your room identity</small>
        <h1>3D Character</h1>
      </div>
      <IconButton label="Undo" icon={<Undo2 />} disabled={saving || undoable.length === 0} onClick={undo} />
      <IconButton label="Redo" icon={<Redo2 />} disabled={saving || redoable.length === 0} onClick={redo} />
      <Button
        disabled={saving || !working}
        onClick={() => working && applyLookChange(randomiseAppearance(working))}
      >
        <Dices className="s" aria-hidden />
        Surprise me
      </Button>
    </header>
  );
}
