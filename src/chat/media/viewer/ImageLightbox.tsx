/*
 * Shows a photo in a modal Radix dialog and lets people zoom, drag, copy, save or open it.
 * `usePhotoView` holds the zoom and position; the stage's handlers, the keys and the tool buttons
 * all change that one view, which is drawn as a CSS transform on the image. The component keeps
 * only whether loading failed and how often it was retried. Closing is up to the parent: `onClose`
 * asks for it, and the viewer goes once it is no longer rendered. Events are stopped at the
 * dialog's content, since React would pass them on through the portal.
 */
import * as Radix from '@radix-ui/react-dialog';
import { Copy, Download, ExternalLink, Minus, Plus, X } from 'lucide-react';
import { type KeyboardEvent, type SyntheticEvent, useRef, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { useFocusReturn } from '@/core/ui/focusReturn';
import { useHidesPage } from '@/core/ui/hooks/useCoversPage';
import { IconButton } from '@/core/ui/IconButton';
import { useMakesWay } from '@/core/ui/useMakesWay';
import { copyImageToClipboard } from './copyImageToClipboard';
import { downloadImage } from './downloadImage';
import styles from './ImageLightbox.module.css';
import { usePhotoView } from './usePhotoView';
import { DOUBLE_CLICK_ZOOM, MAX_ZOOM, MIN_ZOOM } from './viewerZoom';

interface ImageLightboxProps {
  url: string;
  /**
   * Titles the dialog, describes the image and suggests a file name for the download. Without it
   * the title is "Photo viewer" and the image's description is empty.
   */
  name?: string;
  /**
   * Has to end the rendering of the viewer; nothing in here hides it.
   */
  onClose: () => void;
}

// React passes events on to the component that renders the viewer, which may be a clickable row.
const keepInside = (event: SyntheticEvent) => event.stopPropagation();

/** Shows one photo over the whole window. It is open for as long as it is rendered. */
export function ImageLightbox({ url, name, onClose }: ImageLightboxProps) {
  // Both parts belong on `Radix.Content`: the props on the layer and the handler for the moment
  // the focus is released.
  const { layerProps, onCloseAutoFocus } = useFocusReturn();
  useMakesWay(onClose);
  useHidesPage('all');
  const closeButton = useRef<HTMLButtonElement>(null);
  const photo = usePhotoView();
  const { view } = photo;
  // While true, a notice with a retry button takes the place of the image.
  const [failed, setFailed] = useState(false);
  // Goes into the image's key together with the address, so each retry gets an element of its own
  // although the address is the same.
  const [attempt, setAttempt] = useState(0);

  // One step is 0.4, so the first press leads from 100% to 140%. `zoomTo` keeps the result between
  // 1 and 8, which makes a press at either limit harmless even though the buttons are only marked
  // as disabled.
  const zoomIn = () => photo.zoomBy(1);
  const zoomOut = () => photo.zoomBy(-1);

  const onKeyDown = (event: KeyboardEvent) => {
    // Comes before the checks, so keys without a meaning here do not reach the components around
    // the viewer either.
    event.stopPropagation();
    // Together with these keys, plus, minus and zero belong to the browser, which zooms the whole
    // page with them.
    if (event.ctrlKey || event.metaKey || event.altKey) return;
    // On many keyboards `=` and `+` share a key, as do `-` and `_`, so zooming works with and
    // without Shift.
    const action = { '+': zoomIn, '=': zoomIn, '-': zoomOut, _: zoomOut, '0': photo.reset }[event.key];
    // Keys without an action keep their default, so Tab still moves the focus and Enter still
    // presses a button.
    if (!action) return;
    event.preventDefault();
    action();
  };

  // `open` is fixed, so when Radix wants to close, that only arrives as a call of `onClose`.
  // Escape takes this way: its event is stopped from travelling on but not prevented, which would
  // keep the dialog open. Presses outside are prevented and close nothing. The retry button lies
  // on the stage, whose pointer handler ignores buttons so that a press there starts no drag.
  return (
    <Radix.Root open onOpenChange={(open) => open || onClose()}>
      <Radix.Portal>
        <Radix.Content
          {...layerProps}
          className={cx('lightbox-overlay', styles.overlay)}
          aria-describedby={undefined}
          onKeyDown={onKeyDown}
          onKeyUp={keepInside}
          onClick={keepInside}
          onDoubleClick={keepInside}
          onContextMenu={keepInside}
          onEscapeKeyDown={(event) => event.stopPropagation()}
          onInteractOutside={(event) => event.preventDefault()}
          onOpenAutoFocus={(event) => {
            // Radix would choose the first element it can focus. Prevented, it leaves the choice
            // to the next line, and the keys work at once because the focus is inside the content.
            event.preventDefault();
            closeButton.current?.focus();
          }}
          onCloseAutoFocus={onCloseAutoFocus}
        >
          <Radix.Title className="sr">{name || 'Photo viewer'}</Radix.Title>
          {/* biome-ignore lint/a11y/noStaticElementInteractions: a press only leaves the focus, and with it the keys, where they are. */}
          <div
            className={styles.stage}
            ref={photo.setStage}
            {...photo.stageHandlers}
            onDoubleClick={() => photo.toggleZoom(DOUBLE_CLICK_ZOOM)}
            onMouseDown={(event) => event.preventDefault()}
          >
            {failed ? (
              <p className={styles.failed} role="alert">
                Could not load this photo.{' '}
                <button
                  type="button"
                  className="btn sm"
                  onClick={() => {
                    // Brings the image back, which starts loading again; another error leads to
                    // the notice once more.
                    setFailed(false);
                    setAttempt(attempt + 1);
                  }}
                >
                  Retry
                </button>
              </p>
            ) : (
              <img
                key={`${url} ${attempt}`}
                src={url}
                alt={name ?? ''}
                draggable={false}
                data-zoomed={view.zoom > MIN_ZOOM}
                data-dragging={photo.isMoving}
                style={{ transform: `translate(${view.x}px, ${view.y}px) scale(${view.zoom})` }}
                onError={() => setFailed(true)}
              />
            )}
          </div>
          <button
            type="button"
            ref={closeButton}
            className={cx('ib', styles.close)}
            title="Close (Esc)"
            aria-label="Close photo"
            onClick={onClose}
          >
            <X />
          </button>
          <div className={styles.tools}>
            <IconButton
              label="Zoom out (−)"
              icon={<Minus />}
              // A disabled button would lose the focus, and with it the keys.
              aria-disabled={view.zoom <= MIN_ZOOM}
              onClick={zoomOut}
            />
            <button
              type="button"
              className={cx('num', styles.zoom)}
              title="Reset zoom (0)"
              onClick={photo.reset}
            >
              {Math.round(view.zoom * 100)}%
            </button>
            <IconButton
              label="Zoom in (+)"
              icon={<Plus />}
              aria-disabled={view.zoom >= MAX_ZOOM}
              onClick={zoomIn}
            />
            <i />
            <IconButton label="Copy image" icon={<Copy />} onClick={() => copyImageToClipboard(url)} />
            <IconButton label="Download image" icon={<Download />} onClick={() => downloadImage(url, name)} />
            <a
              className="ib"
              href={url}
              target="_blank"
              rel="noopener noreferrer"
              title="Open original"
              aria-label="Open original"
            >
              <ExternalLink />
            </a>
          </div>
        </Radix.Content>
      </Radix.Portal>
    </Radix.Root>
  );
}
