/** Pixels at the upper and lower edge where the visit's controls lie, those of the television included. */
const COVERED = { top: 72, bottom: 170 };
/** There the header and the toolbar take two rows, and the chat has one of its own. */
const COVERED_IN_NARROW = { top: 180, bottom: 290 };
const NARROW = 560;
/** Low windows are for the picture first. */
const MOST_COVERED = 0.36;

/** The part of a picture's height that no controls cover, and where its middle is, from the upper edge. */
export function freeHeight({ clientWidth, clientHeight }: Pick<Element, 'clientWidth' | 'clientHeight'>) {
  const { top, bottom } = clientWidth < NARROW ? COVERED_IN_NARROW : COVERED;
  const part = Math.min(1 / clientHeight, MOST_COVERED / (top + bottom));
  const share = 1 - (top + bottom) * part;
  return { share, middle: top * part + share / 2 };
}
