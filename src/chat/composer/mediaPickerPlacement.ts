/**
 * Works out where the media picker goes and how large it is, from its anchor and the window's size
 * alone.
 */
const MARGIN_PX = 8;
const MAX_WIDTH_PX = 380;
const MAX_HEIGHT_PX = 420;
const MIN_HEIGHT_PX = 240;

/** Hangs the picker above its anchor and keeps it inside the window. */
export function placeMediaPicker(
  anchor: { top: number; right: number } | undefined,
  windowWidth: number,
  windowHeight: number,
) {
  const width = Math.min(MAX_WIDTH_PX, windowWidth - 2 * MARGIN_PX);
  const farthestLeft = windowWidth - width - MARGIN_PX;
  const tallest = windowHeight - 2 * MARGIN_PX;
  if (!anchor) return { top: MARGIN_PX, left: farthestLeft, width, height: Math.min(MAX_HEIGHT_PX, tallest) };
  const room = anchor.top - 2 * MARGIN_PX;
  // The minimum wins over the room: an anchor at 200 leaves 184, yet the height stays 240 and the
  // top stops at 8.
  const height = Math.max(MIN_HEIGHT_PX, Math.min(MAX_HEIGHT_PX, room, tallest));
  return {
    top: Math.max(MARGIN_PX, anchor.top - MARGIN_PX - height),
    left: Math.max(MARGIN_PX, Math.min(anchor.right - width, farthestLeft)),
    width,
    height,
  };
}
