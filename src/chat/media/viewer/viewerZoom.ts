/** How the viewer shows its photo: magnified, and moved by pixels from the centre of the stage. */
export interface PhotoView {
  readonly zoom: number;
  readonly x: number;
  readonly y: number;
}

export interface Point {
  readonly x: number;
  readonly y: number;
}

const CENTRE: Point = { x: 0, y: 0 };

export const MIN_ZOOM = 1;
export const MAX_ZOOM = 8;
export const ZOOM_STEP = 0.4;
export const DOUBLE_CLICK_ZOOM = 2.5;
export const FITTED: PhotoView = { zoom: 1, x: 0, y: 0 };

/** Zooms about the centre; a photo that fits again is centred again. */
export function zoomTo(view: PhotoView, wanted: number): PhotoView {
  const zoom = Math.min(MAX_ZOOM, Math.max(MIN_ZOOM, Math.round(wanted * 100) / 100));
  return zoom <= MIN_ZOOM ? FITTED : { ...view, zoom };
}

/** Zooms so that what lies under the pointer stays there. `pointer` is relative to the stage's centre. */
export function zoomAt(view: PhotoView, wanted: number, pointer: Point): PhotoView {
  const next = zoomTo(view, wanted);
  if (next.zoom === view.zoom) return view;
  if (next === FITTED) return next;
  const ratio = next.zoom / view.zoom;
  return {
    zoom: next.zoom,
    x: pointer.x - (pointer.x - view.x) * ratio,
    y: pointer.y - (pointer.y - view.y) * ratio,
  };
}

/** One pointer moves the photo, two also stretch it. The points are relative to the stage's centre. */
export function pinch(view: PhotoView, from: readonly Point[], to: readonly Point[]): PhotoView {
  const [before, after] = [middleOf(from), middleOf(to)];
  const stretch = from.length > 1 ? spanOf(to) / spanOf(from) : 1;
  const next = zoomAt(view, view.zoom * stretch, before);
  if (next.zoom <= MIN_ZOOM) return FITTED;
  return { ...next, x: next.x + after.x - before.x, y: next.y + after.y - before.y };
}

function middleOf([one = CENTRE, other = one]: readonly Point[]): Point {
  return { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 };
}

/** At least a pixel, so that fingers at one place stretch nothing to infinity. */
function spanOf([one = CENTRE, other = one]: readonly Point[]): number {
  return Math.max(1, Math.hypot(one.x - other.x, one.y - other.y));
}
