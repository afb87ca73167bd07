/*
 * Edits the room's hanging lamp, which is part of the layout and not one of its items. Changes
 * therefore go through edit with a whole new layout, copied from the den prop with a new pendant.
 */
import { RotateCcw, Trash2 } from 'lucide-react';
import { denPendant } from '@/core/den/denParts';
import type { DenLayout } from '@/core/wire/den';
import { Brightness } from '../controls/lines';
import { useDenEditor, useDenEditorStore } from '../useDenEditor';
import { Panel } from './Panel';
import styles from './properties.module.css';
import { SignButton } from './SignButton';

export function LampPanel({ den }: { den: DenLayout }) {
  const store = useDenEditorStore();
  const edit = useDenEditor((state) => state.edit);
  // Copied whole into each change, so adjusting the brightness keeps the lamp's other fields. It
  // also stores a pendant where there was none, which enables the Default spot button.
  const lamp = denPendant(den);

  function remove() {
    // The lamp is hidden rather than cleared, because a null pendant means the default lamp.
    edit({ ...den, pendant: { ...lamp, hidden: true } });
    // Closes the selection on a lamp that is no longer shown.
    store.setState({ selection: null });
  }

  return (
    <Panel label="Hanging lamp" title={<b>💡 Hanging lamp</b>}>
      <Brightness
        label="Hanging lamp brightness"
        value={lamp.brightness}
        onChange={(brightness) => edit({ ...den, pendant: { ...lamp, brightness } })}
      />
      <div className={styles.actions}>
        <SignButton
          icon={RotateCcw}
          sign="↺"
          disabled={!den.pendant}
          onClick={() => edit({ ...den, pendant: null })}
        >
          Default spot
        </SignButton>
        <SignButton icon={Trash2} sign="🗑" className={styles.delete} onClick={remove}>
          Delete
        </SignButton>
      </div>
      <p className={styles.hint}>
        Drag it on the plan to move it · Delete removes it, and you can bring it back from the Style tab · Esc
        deselects
      </p>
    </Panel>
  );
}
