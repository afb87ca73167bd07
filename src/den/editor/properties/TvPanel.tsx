/*
 * Sets or resets the border colour of the TV. Both controls hand the store a copy of the whole
 * layout with another `tvColor`, where null stands for the default colour. The reset button is
 * disabled while no colour is stored, since there is nothing to undo.
 */
import { RotateCcw } from 'lucide-react';
import { DEFAULT_TV_COLOR } from '@/core/den/styles';
import type { DenLayout } from '@/core/wire/den';
import { Swatches } from '../controls/Swatches';
import { useDenEditor } from '../useDenEditor';
import { Panel } from './Panel';
import styles from './properties.module.css';
import { SignButton } from './SignButton';

export function TvPanel({ den }: { den: DenLayout }) {
  // Takes a complete layout, so the rest of `den` has to be spread into it.
  const edit = useDenEditor((state) => state.edit);
  return (
    <Panel label="TV" title={<b>📺 TV</b>}>
      <Swatches
        label="TV border colour"
        prefix="TV border"
        customLabel="Custom TV border colour"
        value={den.tvColor ?? DEFAULT_TV_COLOR}
        onPick={(tvColor) => edit({ ...den, tvColor })}
      />
      <div className={styles.actions}>
        <SignButton
          icon={RotateCcw}
          sign="↺"
          disabled={!den.tvColor}
          onClick={() => edit({ ...den, tvColor: null })}
        >
          Default
        </SignButton>
      </div>
      <p className={styles.hint}>Drag the TV on the plan to move it to another wall · Esc deselects</p>
    </Panel>
  );
}
