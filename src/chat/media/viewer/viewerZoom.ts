/** How the viewer shows its photo: magnified, and moved by pixels from the centre of the stage. */
export interface PhotoView {
  readonly zoom: number;
  readonly x: number;
  readonly y: number;
}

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
export function zoomAt(view: PhotoView, wanted: number, pointer: { x: number; y: number }): PhotoView {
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
