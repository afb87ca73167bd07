import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import type { TableFocus } from '@/rooms/scene/loungeScene';

const DISTANCE = 1.7;
const HEIGHT = 2.5;

/** The table as it is seen from above one of its seats. */
export function tableFocus({ centre, feltY, roomSeats }: RoomTableLayout, seat: number): TableFocus {
  const [x, z] = roomSeats[seat] ?? [centre.x, centre.z + 1];
  const away = Math.hypot(x - centre.x, z - centre.z) || 1;
  return {
    target: [centre.x, feltY, centre.z],
    position: [
      centre.x + (DISTANCE * (x - centre.x)) / away,
      HEIGHT,
      centre.z + (DISTANCE * (z - centre.z)) / away,
    ],
  };
}
