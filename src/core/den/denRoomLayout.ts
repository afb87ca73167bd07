import { exitsAround } from '@/core/rooms/seatExits';
import type { PetSurface, SeatLayout } from '@/core/rooms/seatLayout';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { denHalfSize } from './denParts';
import { denSeats } from './denSeats';
import { kindOf } from './itemCatalog';
import { itemPoint } from './walls';

/** Where pets rest on furniture: this far forward and this high. */
const PET_SPOTS: Partial<Record<string, { ahead: number; height: number }>> = {
  bed: { ahead: -0.1, height: 0.69 },
  sofa: { ahead: 0.17, height: 0.58 },
  windowSeat: { ahead: 0.04, height: 0.54 },
};

const { PI } = Math;
export const denSeatExits = exitsAround(1.1, [0, PI / 3, -PI / 3, PI / 2, -PI / 2]);

/** What each seat of a piece offers to a pet; chairs round a table offer one each. */
function petSurfaces(item: DenItem, first: number): PetSurface[] {
  const { w = 0, d = 0, seats = [], seatHeadings } = kindOf(item.type) ?? {};
  const heading = (item.rot * PI) / 2;
  const resting = PET_SPOTS[item.type];
  const shared: PetSurface = {
    ...{ x: item.x, z: item.z, heading, width: w, depth: d },
    ...(item.type === 'windowSeat' && { maxPetScale: 1.35 }),
    spots: resting
      ? seats.map(([across], i) => {
          const [x, z] = itemPoint(item, across, resting.ahead);
          const turn = item.type === 'bed' ? 0 : (Math.sign(across) * PI) / 2;
          return { x, z, y: resting.height, seat: first + i, heading: heading + turn };
        })
      : [],
  };
  return seats.map(([across, along], i) => {
    if (!seatHeadings) return shared;
    const [x, z] = itemPoint(item, across, along);
    return { x, z, heading: heading + (seatHeadings[i] ?? 0), width: 0.55, depth: 0.55, spots: [] };
  });
}

/** Where people sit in a Den. Seats are numbered along its furniture, in the order of the document. */
export function denRoomLayout(den: Pick<DenLayout, 'items' | 'size'>): SeatLayout {
  const seats = denSeats(den);
  const surfaces: PetSurface[] = [];
  for (const item of den.items) surfaces.push(...petSurfaces(item, surfaces.length));
  const bound = denHalfSize(den) - 0.4;
  return {
    seats: seats.map(({ x, z }) => [x, z]),
    heading: (seat) => seats[seat]?.heading ?? 0,
    height: (seat) => seats[seat]?.height ?? 0.5,
    cushion: (seat) => seats[seat]?.cushion,
    exits: denSeatExits,
    bounds: { x: bound, z: bound },
    lying: (seat) => seats[seat]?.lie ?? false,
    petSurface: (seat) => surfaces[seat],
  };
}
