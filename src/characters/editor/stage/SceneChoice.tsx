/*
 * Lets the user choose the backdrop and the lighting of the preview. The choices go to the preview
 * store, which also writes them to the device, and `useStageInStep` hands them to the stage. They
 * can be made before there is a stage, which then starts with them.
 */
import { Ban } from 'lucide-react';
import { BACKDROPS, LIGHTS } from '@/characters/stage/scenery';
import { Segmented } from '@/core/ui/Segmented';
import { usePreviewStage } from './previewStage';
import styles from './SceneChoice.module.css';

export function SceneChoice() {
  // Takes the whole state, so a change of any of its fields renders this again.
  const { backdrop, lighting, setBackdrop, setLighting } = usePreviewStage((state) => state);
  return (
    <div className={styles.scene}>
      <div className={styles.backdrops}>
        {BACKDROPS.map(({ id, label, swatch }) => (
          <button
            key={id}
            type="button"
            title={label}
            aria-label={label}
            aria-pressed={id === backdrop}
            style={{ background: swatch }}
            onClick={() => setBackdrop(id)}
          >
            {id === 'none' && <Ban className="s" aria-hidden />}
          </button>
        ))}
      </div>
      <Segmented
        label="Lighting"
        options={LIGHTS.map(({ id, label }) => ({ value: id, label }))}
        value={lighting}
        onChange={setLighting}
      />
    </div>
  );
}
