import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import type { TableFocus } from '@/rooms/scene/visitScene';

/** From where a table is seen at the nearest: to the side, and above its top. */
const DISTANCE = 1.7;
const HEIGHT = 1.645;
/** The top of a sitting person's hair above the table's. */
const HEAD = 0.78;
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

/** Pixels that the room's toolbar takes at the foot. */
const FOOT = 74;
/** The same above the head of whoever sits opposite, where the header reaches the middle, and elsewhere. */
const HEADER = 64;
const TOP = 10;
/** In wider windows the header leaves the middle free. */
const WIDE_PIXELS = 1250;

interface TableView {
  width: number;
  height: number;
  /** Pixels at the left edge that a panel takes. */
  covered: number;
}

/** The table as it is seen from above one of its seats: all of the board beside the panel, and who sits opposite. */
export function tableFocus(
  { centre, feltY, roomSeats }: RoomTableLayout,
  seat: number,
  { width, height, covered }: TableView,
): TableFocus {
  const [x, z] = roomSeats[seat] ?? [centre.x, centre.z + 1];
  const far = Math.hypot(x - centre.x, z - centre.z) || 1;
  const [ux, uz] = [(x - centre.x) / far, (z - centre.z) / far];
  const lens = LENS * Math.min(height, width / NARROW);
  const top = width < WIDE_PIXELS ? HEADER : TOP;
  const reach = Math.max(...CORNERS.map(([cx, cz]) => cx * ux + cz * uz));

  /** How far down the camera looks for the near edge of the board to lie right above the toolbar. */
  const tiltFrom = (away: number) =>
    Math.atan2(HEIGHT * away, DISTANCE * away - reach) - Math.atan((height / 2 - FOOT) / lens);

  function showsFace(away: number): boolean {
    const down = Math.atan2(HEIGHT * away - HEAD, DISTANCE * away + far);
    return tiltFrom(away) - down <= Math.atan((height / 2 - top) / lens);
  }

  /** How far the camera must go aside at least, and at most, for every corner to be in the free part. */
  function room(away: number): readonly [number, number] {
    const tilt = tiltFrom(away);
    const bounds = CORNERS.map(([cx, cz]) => {
      const ahead = DISTANCE * away - (cx * ux + cz * uz);
      const depth = ahead * Math.cos(tilt) + HEIGHT * away * Math.sin(tilt);
      const right = cx * uz - cz * ux;
      return [((covered - width / 2) * depth) / lens - right, ((width / 2) * depth) / lens - right] as const;
    });
    return [Math.max(...bounds.map(([least]) => least)), Math.min(...bounds.map(([, most]) => most))];
  }
  let away = 1;
  let [least, most] = room(away);
  while ((least > most || !showsFace(away)) && away < FARTHEST) {
    away += STEP;
    [least, most] = room(away);
  }
  const aside = Math.max(0, least);
  // To the camera's left: what it shows moves to the right.
  const [tx, tz] = [centre.x - uz * aside, centre.z + ux * aside];
  const eye = feltY + HEIGHT * away;
  return {
    // Above the middle, so that the table turns about itself.
    target: [tx, eye - DISTANCE * away * Math.tan(tiltFrom(away)), tz],
    position: [tx + DISTANCE * away * ux, eye, tz + DISTANCE * away * uz],
  };
}
