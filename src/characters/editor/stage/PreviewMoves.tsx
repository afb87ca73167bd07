/*
 * Offers poses that last and emotes that play once. A pose is kept in the preview store, from
 * where `useStageInStep` passes it to the stage, while an emote is called on the stage directly
 * and leaves no state behind. Without a stage, the whole set is disabled.
 */
import { EMOTES } from '@/core/characters/emotes';
import styles from './PreviewMoves.module.css';
import { usePreviewStage } from './previewStage';

/**
 * `as const` keeps each pose a literal type, which `setPose` needs.
 */
const POSES = [
  { pose: 'idle', label: 'Idle' },
  { pose: 'walk', label: 'Walk' },
  { pose: 'sit', label: 'Sit' },
] as const;

export function PreviewMoves() {
  const stage = usePreviewStage((state) => state.stage);
  const shown = usePreviewStage((state) => state.pose);
  const setPose = usePreviewStage((state) => state.setPose);
  return (
    <fieldset className={styles.moves} aria-label="Preview animation" disabled={!stage}>
      {POSES.map(({ pose, label }) => (
        <button key={pose} type="button" aria-pressed={pose === shown} onClick={() => setPose(pose)}>
          {label}
        </button>
      ))}
      <i aria-hidden />
      {EMOTES.map(({ id, chipLabel }) => (
        <button key={id} type="button" onClick={() => stage?.emote(id)}>
          {chipLabel}
        </button>
      ))}
    </fieldset>
  );
}
