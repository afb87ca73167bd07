const WINDOW_MARGIN_PX = 8;

interface Size {
  width: number;
  height: number;
}

const within = (value: number, room: number) =>
  Math.max(WINDOW_MARGIN_PX, Math.min(value, room - WINDOW_MARGIN_PX));

/** Where a card stands beside an element: on the side with more room, and inside the window. */
export function placeBeside(anchor: DOMRect, card: Size, gapPx: number, view: Size) {
  const isRight = anchor.left > view.width / 2;
  const left = isRight ? anchor.left - card.width - gapPx : anchor.right + gapPx;
  return { left: within(left, view.width - card.width), top: within(anchor.top, view.height - card.height) };
}

/** The same for a card that one works with: near the lower edge it stands above the element instead. */
export function placeCard(anchor: DOMRect, card: Size, gapPx: number, view: Size) {
  const place = placeBeside(anchor, card, gapPx, view);
  const fits = anchor.top + card.height <= view.height - WINDOW_MARGIN_PX;
  return fits
    ? place
    : { ...place, top: within(anchor.top - card.height - gapPx, view.height - card.height) };
}
