import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import type { TableFocus } from '@/rooms/scene/loungeScene';

const DISTANCE = 1.7;
const HEIGHT = 2.5;
const FAR = Math.hypot(DISTANCE, HEIGHT - 0.855);
/** Half a board with its frame. */
const HALF_BOARD = 0.76;
/** How much nearer than the table's middle its near edge is. */
const NEARER = (HALF_BOARD * DISTANCE) / FAR;
/** Pixels for a metre that is a metre away, as a share of the picture's height. */
const LENS = 1.269;
/** A picture narrower than this shows more to all sides. */
const NARROW = 1.35;

export interface TableView {
  width: number;
  height: number;
  /** Pixels at the left edge that a panel takes. */
  covered: number;
}

/** The table as it is seen from above one of its seats: all of the board, and beside the panel. */
export function tableFocus(
  { centre, feltY, roomSeats }: RoomTableLayout,
  seat: number,
  { width, height, covered }: TableView,
): TableFocus {
  const [x, z] = roomSeats[seat] ?? [centre.x, centre.z + 1];
  const far = Math.hypot(x - centre.x, z - centre.z) || 1;
  const [ux, uz] = [(x - centre.x) / far, (z - centre.z) / far];

  const lens = LENS * Math.min(height, width / NARROW);
  // The near edge is the widest: it decides from how far all of the board can be seen.
  const depth = Math.max(FAR - NEARER, (2 * HALF_BOARD * lens) / (width - covered));
  const away = (depth + NEARER) / FAR;
  const aside = Math.max(0, HALF_BOARD + ((covered - width / 2) * depth) / lens);
  // To the camera's left: what it shows moves to the right.
  const [tx, tz] = [centre.x - uz * aside, centre.z + ux * aside];
  return {
    target: [tx, feltY, tz],
    position: [tx + DISTANCE * away * ux, feltY + (HEIGHT - feltY) * away, tz + DISTANCE * away * uz],
  };
}
