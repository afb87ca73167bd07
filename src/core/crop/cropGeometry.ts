export interface Size {
  width: number;
  height: number;
}
export interface Offset {
  x: number;
  y: number;
}

const WINDOW_WIDTH_PX = 340;

/** A frame of the given aspect; its height is a whole number of pixels. */
export function frameSize(aspect: number, width = WINDOW_WIDTH_PX): Size {
  return { width, height: Math.round(width / aspect) };
}

/** The size at which the image covers the window, times the zoom. */
export function drawnSize(image: Size, window: Size, zoom: number): Size {
  const scale = Math.max(window.width / image.width, window.height / image.height) * zoom;
  return { width: image.width * scale, height: image.height * scale };
}

/** Keeps the image's edges outside the window, so that no gap shows. */
export function clampOffset(offset: Offset, drawn: Size, window: Size): Offset {
  return {
    x: Math.min(0, Math.max(window.width - drawn.width, offset.x)),
    y: Math.min(0, Math.max(window.height - drawn.height, offset.y)),
  };
}

export function croppedFileName(name: string): string {
  return `${name.replace(/\.\w+$/, '')}.png`;
}
