/*
 * Shows an image behind a fixed frame, lets the person move and zoom it, and hands over the framed
 * part as a PNG. Zoom and offset are kept in the frame's on-screen pixels, and the drawn size is
 * derived from them on each render. Pointer, arrow keys and slider all pass through the same
 * clamping before the offset changes. Applying scales these measures up to the output and repeats
 * the drawing on a canvas, so the file matches what the frame showed.
 */
import { type KeyboardEvent, type PointerEvent, useEffect, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { useObjectUrl } from '@/core/ui/hooks/useObjectUrl';
import { useStaysOpen } from '@/core/ui/leaveWindows';
import { Slider } from '@/core/ui/Slider';
import { guardWork } from '@/core/ui/unsavedWork';
import { clampOffset, croppedFileName, drawnSize, frameSize, type Offset, type Size } from './cropGeometry';
import styles from './ImageCropDialog.module.css';

interface ImageCropDialogProps {
  file: File;
  /** Width divided by height. */
  aspect: number;
  /**
   * In pixels of the finished file; the height follows from the aspect.
   */
  outWidth: number;
  /**
   * Changes only how the frame looks: the file keeps its corners.
   */
  round?: boolean;
  title?: string;
  onCancel: () => void;
  /** Gets a PNG of exactly the wanted size. */
  onConfirm: (cropped: File) => void;
}

const MAX_ZOOM = 4;
const KEY_STEP_PX = 10;
const ARROWS: Readonly<Record<string, Offset>> = {
  ArrowLeft: { x: -KEY_STEP_PX, y: 0 },
  ArrowRight: { x: KEY_STEP_PX, y: 0 },
  ArrowUp: { x: 0, y: -KEY_STEP_PX },
  ArrowDown: { x: 0, y: KEY_STEP_PX },
};

/** Lets someone choose the part of an image that a fixed frame shows. */
export function ImageCropDialog(props: ImageCropDialogProps) {
  const { file, aspect, outWidth, round, title = 'Adjust image', onCancel, onConfirm } = props;
  const url = useObjectUrl(file);
  const photo = useRef<HTMLImageElement>(null);
  // The offset minus the pointer's position at the start of a drag, or null while nothing is
  // dragged. It is a ref because changing it needs no render.
  const drag = useRef<Offset | null>(null);
  // The natural size, null until the image has loaded. Until then nothing can be moved or applied.
  const [image, setImage] = useState<Size | null>(null);
  const [zoom, setZoom] = useState(1);
  const [offset, setOffset] = useState<Offset>({ x: 0, y: 0 });
  const [busy, setBusy] = useState(false);

  const frame = frameSize(aspect);
  const drawn = image && drawnSize(image, frame, zoom);

  const moveTo = (wanted: Offset) => drawn && setOffset(clampOffset(wanted, drawn, frame));
  // Clamps against the size at the next zoom, because `drawn` still holds the one of this render.
  const changeZoom = (next: number) => {
    setZoom(next);
    if (image) setOffset(clampOffset(offset, drawnSize(image, frame, next), frame));
  };

  const onPointerDown = (event: PointerEvent<HTMLElement>) => {
    if (event.button !== 0) return;
    // With the capture, moves keep coming when the pointer leaves the frame. Losing it, by release
    // or cancellation, is what ends the drag.
    event.currentTarget.setPointerCapture(event.pointerId);
    // Starting at offset -40 with the pointer at 300 stores -340; a move to 310 then gives -30, so
    // the image follows without a jump.
    drag.current = { x: offset.x - event.clientX, y: offset.y - event.clientY };
  };
  const onPointerMove = ({ clientX, clientY }: PointerEvent) => {
    if (drag.current) moveTo({ x: drag.current.x + clientX, y: drag.current.y + clientY });
  };
  const endDrag = () => {
    drag.current = null;
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const step = ARROWS[event.key];
    if (!step) return;
    // Keeps the arrows from scrolling the page. Other keys have returned above, so Tab still
    // leaves the frame.
    event.preventDefault();
    moveTo({ x: offset.x + step.x, y: offset.y + step.y });
  };

  const apply = async () => {
    if (!photo.current || !drawn) return;
    setBusy(true);
    // Busy ends even when cropping fails; the failure then goes on to the caller and nothing is
    // confirmed.
    const cropped = await crop(
      photo.current,
      frameSize(aspect, outWidth),
      outWidth / frame.width,
      offset,
      drawn,
    ).finally(() => setBusy(false));
    // Without a blob the dialog just stays open, and the person can try again.
    if (cropped) onConfirm(new File([cropped], croppedFileName(file.name), { type: 'image/png' }));
  };

  return (
    <Dialog
      title={title}
      note="Drag to reposition · use the slider to zoom"
      mark="crop-overlay"
      className={styles.dialog}
      busy={busy}
      onClose={onCancel}
    >
      <StaysOpen />
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms. */}
      <div
        className={cx(styles.window, round && styles.round)}
        style={frame}
        role="group"
        aria-label="Position"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys move the image.
        tabIndex={0}
        onPointerDown={onPointerDown}
        onPointerMove={onPointerMove}
        onLostPointerCapture={endDrag}
        onKeyDown={onKeyDown}
      >
        {url && (
          <img
            key={url}
            ref={photo}
            src={url}
            alt=""
            draggable={false}
            style={
              drawn ? { ...drawn, transform: `translate(${offset.x}px, ${offset.y}px)` } : { opacity: 0 }
            }
            onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) => {
              // An image that reports no size leaves `image` null, which keeps it invisible and
              // Apply disabled.
              if (naturalWidth && naturalHeight) setImage({ width: naturalWidth, height: naturalHeight });
            }}
          />
        )}
      </div>
      <Slider label="Zoom" min={1} max={MAX_ZOOM} step={0.01} value={zoom} onChange={changeZoom} />
      <DialogActions>
        <Button variant="quiet" disabled={busy} onClick={onCancel}>
          Cancel
        </Button>
        <Button variant="primary" disabled={!image} busy={busy} onClick={apply}>
          Apply
        </Button>
      </DialogActions>
    </Dialog>
  );
}

/** A call that is accepted would take the image along, and so would a reload. */
function StaysOpen() {
  useStaysOpen(true);
  // The effect hands back what guardWork returns as its cleanup, so the guard ends with the
  // dialog.
  useEffect(() => guardWork(() => true), []);
  return null;
}

/** Draws the whole image enlarged to the output; what lies outside the canvas is cut off. */
async function crop(
  image: HTMLImageElement,
  output: Size,
  scale: number,
  offset: Offset,
  drawn: Size,
): Promise<Blob | null> {
  const canvas = document.createElement('canvas');
  canvas.width = output.width;
  canvas.height = output.height;
  const context = canvas.getContext('2d');
  if (!context) return null;
  // Set after the canvas has its size, since resizing a canvas resets the state of its context.
  context.imageSmoothingQuality = 'high';
  // Offset and size take the same factor. With a frame 320 wide and an output of 512 it is 1.6,
  // and an offset of -50 becomes -80.
  context.drawImage(image, offset.x * scale, offset.y * scale, drawn.width * scale, drawn.height * scale);
  // `toBlob` waits for the page to be idle, which takes a second while anything on it moves.
  const written = await fetch(canvas.toDataURL('image/png'));
  return written.blob();
}
