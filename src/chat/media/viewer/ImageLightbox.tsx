import * as Radix from '@radix-ui/react-dialog';
import { Copy, Download, ExternalLink, Minus, Plus, X } from 'lucide-react';
import {
  type KeyboardEvent,
  type PointerEvent,
  type SyntheticEvent,
  useEffect,
  useRef,
  useState,
} from 'react';
import { useFocusReturn } from '@/core/ui/focusReturn';
import { IconButton } from '@/core/ui/IconButton';
import { copyImageToClipboard } from './copyImageToClipboard';
import { downloadImage } from './downloadImage';
import { DOUBLE_CLICK_ZOOM, FITTED, MAX_ZOOM, MIN_ZOOM, ZOOM_STEP, zoomAt, zoomTo } from './viewerZoom';
import './viewer.css';

interface ImageLightboxProps {
  url: string;
  name?: string;
  onClose: () => void;
}

// React passes events on to the component that renders the viewer, which may be a clickable row.
const keepInside = (event: SyntheticEvent) => event.stopPropagation();

/** Shows one photo over the whole window. It is open for as long as it is rendered. */
export function ImageLightbox({ url, name, onClose }: ImageLightboxProps) {
  const { layerProps, onCloseAutoFocus } = useFocusReturn();
  const closeButton = useRef<HTMLButtonElement>(null);
  const [stage, setStage] = useState<HTMLElement | null>(null);
  const [view, setView] = useState(FITTED);
  const [drag, setDrag] = useState<{ x: number; y: number } | null>(null);
  const [failed, setFailed] = useState(false);
  const [attempt, setAttempt] = useState(0);

  const zoomIn = () => setView((now) => zoomTo(now, now.zoom + ZOOM_STEP));
  const zoomOut = () => setView((now) => zoomTo(now, now.zoom - ZOOM_STEP));
  const reset = () => setView(FITTED);

  useEffect(() => {
    if (!stage) return;
    const onWheel = (event: WheelEvent) => {
      // React listens passively, which would leave the browser free to zoom the whole page.
      event.preventDefault();
      const bounds = stage.getBoundingClientRect();
      const pointer = {
        x: event.clientX - bounds.left - bounds.width / 2,
        y: event.clientY - bounds.top - bounds.height / 2,
      };
      setView((now) => zoomAt(now, now.zoom - ZOOM_STEP * Math.sign(event.deltaY), pointer));
    };
    stage.addEventListener('wheel', onWheel, { passive: false });
    return () => stage.removeEventListener('wheel', onWheel);
  }, [stage]);

  const onKeyDown = (event: KeyboardEvent) => {
    event.stopPropagation();
    if (event.ctrlKey || event.metaKey || event.altKey) return;
    const action = { '+': zoomIn, '=': zoomIn, '-': zoomOut, _: zoomOut, '0': reset }[event.key];
    if (!action) return;
    event.preventDefault();
    action();
  };

  const onPointerDown = (event: PointerEvent<HTMLElement>) => {
    if (view.zoom <= MIN_ZOOM || event.button !== 0) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    setDrag({ x: view.x - event.clientX, y: view.y - event.clientY });
  };
  const onPointerMove = ({ clientX, clientY }: PointerEvent) => {
    if (drag) setView((now) => ({ ...now, x: drag.x + clientX, y: drag.y + clientY }));
  };

  return (
    <Radix.Root open onOpenChange={(open) => open || onClose()}>
      <Radix.Portal>
        <Radix.Content
          {...layerProps}
          className="lightbox-overlay"
          aria-describedby={undefined}
          onKeyDown={onKeyDown}
          onKeyUp={keepInside}
          onClick={keepInside}
          onDoubleClick={keepInside}
          onContextMenu={keepInside}
          onEscapeKeyDown={(event) => event.stopPropagation()}
          onInteractOutside={(event) => event.preventDefault()}
          onOpenAutoFocus={(event) => {
            event.preventDefault();
            closeButton.current?.focus();
          }}
          onCloseAutoFocus={onCloseAutoFocus}
        >
          <Radix.Title className="sr">{name || 'Photo viewer'}</Radix.Title>
          {/* biome-ignore lint/a11y/noStaticElementInteractions: a press only leaves the focus, and with it the keys, where they are. */}
          <div className="lightbox-stage" ref={setStage} onMouseDown={(event) => event.preventDefault()}>
            {failed ? (
              <p className="lightbox-failed" role="alert">
                Could not load this photo.{' '}
                <button
                  type="button"
                  className="btn sm"
                  onClick={() => {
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
                data-dragging={drag !== null}
                style={{ transform: `translate(${view.x}px, ${view.y}px) scale(${view.zoom})` }}
                onError={() => setFailed(true)}
                onDoubleClick={() =>
                  setView(zoomTo(view, view.zoom > MIN_ZOOM ? MIN_ZOOM : DOUBLE_CLICK_ZOOM))
                }
                onPointerDown={onPointerDown}
                onPointerMove={onPointerMove}
                onLostPointerCapture={() => setDrag(null)}
              />
            )}
          </div>
          <button
            type="button"
            ref={closeButton}
            className="ib lightbox-close"
            title="Close (Esc)"
            aria-label="Close photo"
            onClick={onClose}
          >
            <X />
          </button>
          <div className="lightbox-tools">
            <IconButton
              label="Zoom out (−)"
              icon={<Minus />}
              // A disabled button would lose the focus, and with it the keys.
              aria-disabled={view.zoom <= MIN_ZOOM}
              onClick={zoomOut}
            />
            <button type="button" className="lightbox-zoom num" title="Reset zoom (0)" onClick={reset}>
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
