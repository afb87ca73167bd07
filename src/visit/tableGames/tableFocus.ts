import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import type { TableFocus } from '@/rooms/scene/loungeScene';

const DISTANCE = 1.7;
const HEIGHT = 2.5;
/** What the camera shows at the table's distance from top to bottom, in metres. */
const VIEW_METRES = 1.87;
/** Half the width of a board's near edge, as a share of the view's height. */
const HALF_BOARD = 0.53;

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

  const board = HALF_BOARD * height;
  const away = Math.max(1, (2 * board) / (width - covered));
  const aside = Math.max(0, covered + board / away - width / 2);
  const metres = (aside * VIEW_METRES * away) / height;
  // To the camera's left: what it shows moves to the right.
  const [tx, tz] = [centre.x - uz * metres, centre.z + ux * metres];
  return {
    target: [tx, feltY, tz],
    position: [tx + DISTANCE * away * ux, feltY + (HEIGHT - feltY) * away, tz + DISTANCE * away * uz],
  };
}
