/** The bounds of the button that opened a picker, in window pixels. */
export interface PickerAnchor {
  readonly top: number;
  readonly bottom: number;
  readonly right: number;
}

const MARGIN_PX = 8;
const MAX_WIDTH_PX = 300;
const MAX_HEIGHT_PX = 320;

/** Puts the picker below its button, above it when there is no room, and always inside the window. */
export function placePicker(anchor: PickerAnchor | undefined, windowWidth: number, windowHeight: number) {
  const width = Math.min(MAX_WIDTH_PX, windowWidth - 2 * MARGIN_PX);
  const height = Math.min(MAX_HEIGHT_PX, windowHeight - 2 * MARGIN_PX);
  const farthestLeft = windowWidth - width - MARGIN_PX;
  const farthestTop = windowHeight - height - MARGIN_PX;
  if (!anchor) return { top: MARGIN_PX, left: farthestLeft, width, height };

  const below = anchor.bottom + MARGIN_PX;
  const above = anchor.top - MARGIN_PX - height;
  return {
    top: below <= farthestTop ? below : above >= MARGIN_PX ? above : Math.max(MARGIN_PX, farthestTop),
    left: Math.max(MARGIN_PX, Math.min(anchor.right - width, farthestLeft)),
    width,
    height,
  };
}
