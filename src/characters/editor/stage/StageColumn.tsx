import { useEffect, useRef } from 'react';
import { BACKDROPS } from '@/characters/stage/scenery';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLookEdits } from '../look/lookEdits';
import { PreviewMoves } from './PreviewMoves';
import { usePreviewStage } from './previewStage';
import { SceneChoice } from './SceneChoice';
import { Sparkle } from './Sparkle';
import styles from './StageColumn.module.css';
import { StageTools } from './StageTools';
import { useStageInStep } from './useStageInStep';

interface StageColumnProps {
  /** Grows when a stage that could not be created shall be tried again. */
  attempt: number;
  onRetry: () => void;
}

/** The figure as it will be seen, and how to look at it. */
export function StageColumn({ attempt, onRetry }: StageColumnProps) {
  const place = useRef<HTMLDivElement>(null);
  const { stage, stageError, isDark, isStandIn, backdrop, open } = usePreviewStage((state) => state);
  const loadError = useLookEdits((state) => state.loadError);
  const swatch = BACKDROPS.find(({ id }) => id === backdrop)?.swatch;
  useStageInStep(place);

  // Another attempt is a reason of its own.
  useEffect(() => (place.current ? open(place.current) : undefined), [open, attempt]);

  return (
    <>
      {/* The colours of the backdrop are there before it is painted. */}
      <div className={styles.stage} style={{ background: swatch }}>
        <div
          ref={place}
          className={cx(styles.view, stage && styles.ready)}
          role="img"
          aria-label="Rotating 3D character preview"
        />
        <Sparkle />
        {stageError ? (
          <ErrorNote
            className={styles.message}
            // With the look missing too, its own note offers the same.
            onRetry={loadError ? undefined : onRetry}
            retryLabel="Retry loading"
          >
            {stageError}
          </ErrorNote>
        ) : (
          !stage && (
            <p className={styles.message} role="status">
              Loading 3D models...
            </p>
          )
        )}
        {stage && isDark && (
          <ErrorNote className={styles.message} onRetry={onRetry} retryLabel="Retry loading">
            Your device took its graphics away. The preview comes back with them.
          </ErrorNote>
        )}
        {stage && !isDark && isStandIn && (
          <ErrorNote
            className={cx(styles.message, styles.aside)}
            onRetry={onRetry}
            retryLabel="Retry loading"
          >
            The figure could not be loaded.
          </ErrorNote>
        )}
        <StageTools />
        <PreviewMoves />
      </div>
      <SceneChoice />
    </>
  );
}
