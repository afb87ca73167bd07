import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import type { TableFocus } from '@/rooms/scene/visitScene';

const DISTANCE = 1.7;
const HEIGHT = 2.5;
const FAR = Math.hypot(DISTANCE, HEIGHT - 0.855);
/** Half a board with its frame. */
const HALF_BOARD = 0.76;
const CORNERS = [
  [-HALF_BOARD, -HALF_BOARD],
  [-HALF_BOARD, HALF_BOARD],
  [HALF_BOARD, -HALF_BOARD],
  [HALF_BOARD, HALF_BOARD],
] as const;
/** As far as the camera may stand off, and how finely that is tried. */
const FARTHEST = 1.65;
const STEP = 0.02;
/** Pixels for a metre that is a metre away, as a share of the picture's height. */
const LENS = 1.269;
/** A picture narrower than this shows more to all sides. */
const NARROW = 1.35;

interface TableView {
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
  /** How far the camera must go aside at least, and at most, for every corner to be in the free part. */
  function room(away: number): readonly [number, number] {
    const bounds = CORNERS.map(([cx, cz]) => {
      const depth = FAR * away - ((cx * ux + cz * uz) * DISTANCE) / FAR;
      const right = cx * uz - cz * ux;
      return [((covered - width / 2) * depth) / lens - right, ((width / 2) * depth) / lens - right] as const;
    });
    return [Math.max(...bounds.map(([least]) => least)), Math.min(...bounds.map(([, most]) => most))];
  }
  let away = 1;
  let [least, most] = room(away);
  while (least > most && away < FARTHEST) {
    away += STEP;
    [least, most] = room(away);
  }
  const aside = Math.max(0, least);
  // To the camera's left: what it shows moves to the right.
  const [tx, tz] = [centre.x - uz * aside, centre.z + ux * aside];
  return {
    target: [tx, feltY, tz],
    position: [tx + DISTANCE * away * ux, feltY + (HEIGHT - feltY) * away, tz + DISTANCE * away * uz],
  };
}
