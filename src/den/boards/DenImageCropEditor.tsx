/*
 * Shows a live preview of a crop with controls for fit, zoom and position. It keeps no crop of its
 * own: each control reports a complete crop through `onChange`, and the preview moves only once
 * the parent passes that crop back.
 */
import { useId } from 'react';
import { DEFAULT_FRAME_CROP } from '@/core/den/croppedImage';
import { Button } from '@/core/ui/Button';
import { Segmented } from '@/core/ui/Segmented';
import { Slider } from '@/core/ui/Slider';
import type { ImageCrop } from '@/core/wire/den';
import styles from './boards.module.css';
import { CroppedPicture } from './CroppedPicture';

interface DenImageCropEditorProps {
  /** A path on the server. */
  url: string;
  /** Null for the usual one. */
  crop: ImageCrop | null | undefined;
  /**
   * Receives null on reset, so the parent can store that no adjustment exists instead of a copy of
   * the default.
   */
  onChange: (crop: ImageCrop | null) => void;
  onError: () => void;
  width?: number;
  height?: number;
  defaultCrop?: ImageCrop;
  label?: string;
}

/** Chooses what part of a picture shows in its frame. */
export function DenImageCropEditor(props: DenImageCropEditorProps) {
  // The default width and height are the preview canvas's pixels. The zoom slider ends at 4, the
  // same factor for which `CroppedPicture` keeps extra pixels, so both limits belong together.
  const { url, onChange, onError, width = 530, height = 380, defaultCrop = DEFAULT_FRAME_CROP } = props;
  const crop = props.crop ?? defaultCrop;
  const fitId = useId();
  // Merges one changed part into the crop in effect. With zoom 1 and x 0.5, `change({ zoom: 2 })`
  // reports zoom 2 and still x 0.5. If no crop was set, the first change reports the default's
  // other values too.
  const change = (part: Partial<ImageCrop>) => onChange({ ...crop, ...part });
  return (
    <div className={styles.cropEditor}>
      <CroppedPicture
        url={url}
        crop={crop}
        width={width}
        height={height}
        label={props.label ?? 'Selected frame image'}
        zooms
        onError={onError}
        className={styles.preview}
      />
      <span id={fitId}>Image fit</span>
      <Segmented
        fill
        labelledBy={fitId}
        value={crop.fit}
        onChange={(fit) => change({ fit })}
        options={[
          { value: 'contain', label: 'Show whole image' },
          { value: 'cover', label: 'Fill frame (crop)' },
        ]}
      />
      <span>Zoom: {Math.round(crop.zoom * 100)}%</span>
      <Slider
        label="Image zoom"
        min={1}
        max={4}
        step={0.05}
        value={crop.zoom}
        onChange={(zoom) => change({ zoom })}
      />
      <span>Crop left / right</span>
      <Slider
        label="Crop left or right"
        min={-1}
        max={1}
        step={0.01}
        value={crop.x}
        onChange={(x) => change({ x })}
      />
      <span>Crop up / down</span>
      <Slider
        label="Crop up or down"
        min={-1}
        max={1}
        step={0.01}
        value={crop.y}
        onChange={(y) => change({ y })}
      />
      <p className={styles.hint}>
        Choose Fill frame to crop the edges, then zoom and adjust the visible area. Save room to keep your
        changes.
      </p>
      <Button size="s" onClick={() => onChange(null)}>
        Reset image adjustment
      </Button>
    </div>
  );
}
