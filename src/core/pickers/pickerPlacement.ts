/** The bounds of the button that opened a picker, in window pixels. */
export interface PickerAnchor {
  readonly top: number;
  readonly bottom: number;
  readonly right: number;
  readonly left?: number;
}

export interface WindowSize {
  readonly width: number;
  readonly height: number;
}

export interface PickerPlacement extends WindowSize {
  readonly top: number;
  readonly left: number;
}

const MARGIN_PX = 8;
const REACTION_PICKER_PX = { width: 300, height: 320 };
const MEDIA_PICKER_PX = { width: 380, height: 420, minHeight: 240 };

const fitting = (wanted: WindowSize, window: WindowSize): WindowSize => ({
  width: Math.min(wanted.width, window.width - 2 * MARGIN_PX),
  height: Math.min(wanted.height, window.height - 2 * MARGIN_PX),
});

/** Lines up the right edges, as far as the window allows. Without a button the picker stands at the right. */
function leftOf(anchor: PickerAnchor | undefined, width: number, window: WindowSize): number {
  const farthest = window.width - width - MARGIN_PX;
  return anchor ? Math.max(MARGIN_PX, Math.min(anchor.right - width, farthest)) : farthest;
}

/** Below its button, above it when there is no room, and always inside the window. */
export function placeReactionPicker(anchor: PickerAnchor | undefined, window: WindowSize): PickerPlacement {
  const size = fitting(REACTION_PICKER_PX, window);
  const left = leftOf(anchor, size.width, window);
  if (!anchor) return { ...size, left, top: MARGIN_PX };
  const farthestTop = window.height - size.height - MARGIN_PX;
  const below = anchor.bottom + MARGIN_PX;
  const above = anchor.top - MARGIN_PX - size.height;
  const top = below <= farthestTop ? below : above >= MARGIN_PX ? above : Math.max(MARGIN_PX, farthestTop);
  // A phone's keyboard, which the search box calls up, makes the window lower than it was for the button.
  return { ...size, left, top: Math.min(top, farthestTop) };
}

/** Hangs above its button, which it covers when there is too little room. */
export function placeMediaPicker(anchor: PickerAnchor | undefined, window: WindowSize): PickerPlacement {
  const size = fitting(MEDIA_PICKER_PX, window);
  const left = leftOf(anchor, size.width, window);
  if (!anchor) return { ...size, left, top: MARGIN_PX };
  const room = anchor.top - 2 * MARGIN_PX;
  const height = Math.max(MEDIA_PICKER_PX.minHeight, Math.min(size.height, room));
  return { width: size.width, height, left, top: Math.max(MARGIN_PX, anchor.top - MARGIN_PX - height) };
}
