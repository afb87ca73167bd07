/*
 * Holds the buttons for turning, zooming and photographing the figure. Turning is a setting in the
 * preview store and can be switched without a stage, whereas zoom and photo act on the stage
 * itself and are disabled until it exists.
 */
import { Camera, Rotate3d, ZoomIn, ZoomOut } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '@/core/ui/IconButton';
import { PhotoDialog } from './PhotoDialog';
import { usePreviewStage } from './previewStage';
import styles from './StageTools.module.css';

/** Factors of the distance to the figure. */
const CLOSER = 0.85;
/**
 * Nearly the inverse of `CLOSER`: 0.85 × 1.18 = 1.003, so zooming in and out again ends about
 * where it began.
 */
const FURTHER = 1.18;

export function StageTools() {
  const stage = usePreviewStage((state) => state.stage);
  const turntable = usePreviewStage((state) => state.turntable);
  const toggleTurntable = usePreviewStage((state) => state.toggleTurntable);
  // The picture as it was at the click; later changes of the look don't alter it. The dialog is
  // open as long as this is set.
  const [photo, setPhoto] = useState<string | null>(null);
  return (
    <div className={styles.tools}>
      <IconButton label="Turntable" icon={<Rotate3d />} pressed={turntable} onClick={toggleTurntable} />
      <IconButton label="Zoom in" icon={<ZoomIn />} disabled={!stage} onClick={() => stage?.zoom(CLOSER)} />
      <IconButton
        label="Zoom out"
        icon={<ZoomOut />}
        disabled={!stage}
        onClick={() => stage?.zoom(FURTHER)}
      />
      <IconButton
        label="Take photo"
        icon={<Camera />}
        disabled={!stage}
        onClick={() => stage && setPhoto(stage.snapshot())}
      />
      {photo && <PhotoDialog photo={photo} onClose={() => setPhoto(null)} />}
    </div>
  );
}
