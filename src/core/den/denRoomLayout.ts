import { exitsAround } from '@/core/rooms/seatExits';
import type { FloorPoint, PetSurface, SeatLayout } from '@/core/rooms/seatLayout';
import { type DenPlaces, type DenThing, denHalfSize } from './denPlaces';

/** What seats need to know of a kind of furniture. */
export interface DenSeating {
  /** Width and depth of its footprint. */
  w: number;
  d: number;
  /** In the furniture's own axes. */
  seats?: readonly (readonly [x: number, z: number])[];
  seatHeight?: number;
  seatHeadings?: readonly number[];
  /** People lie on it. */
  lie?: boolean;
}

/** Where pets rest on furniture: this far forward and this high. */
const PET_SPOTS: Partial<Record<string, { ahead: number; height: number }>> = {
  bed: { ahead: -0.1, height: 0.69 },
  sofa: { ahead: 0.17, height: 0.58 },
  windowSeat: { ahead: 0.04, height: 0.54 },
};

const { PI } = Math;
const denExits = exitsAround(1.1, [0, PI / 3, -PI / 3, PI / 2, -PI / 2]);
const milli = (value: number) => Math.round(value * 1000) / 1000;

/** A point given in a thing's own axes, in the room's. */
export function denItemPoint({ x, z, rot }: DenThing, across: number, along: number): FloorPoint {
  const turn = (rot * PI) / 2;
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  return { x: milli(x + across * cos + along * sin), z: milli(z - across * sin + along * cos) };
}

interface DenSeat extends FloorPoint {
  heading: number;
  height: number;
  lying: boolean;
  surface: PetSurface;
}

function seatsOf(item: DenThing, seating: DenSeating, first: number): DenSeat[] {
  const { w, d, seats = [], seatHeadings, seatHeight = 0.5, lie = false } = seating;
  const heading = (item.rot * PI) / 2;
  const resting = PET_SPOTS[item.type];
  const shared: PetSurface = {
    ...{ x: item.x, z: item.z, heading, width: w, depth: d },
    ...(item.type === 'windowSeat' && { maxPetScale: 1.35 }),
    spots: resting
      ? seats.map(([across], i) => ({
          ...denItemPoint(item, across, resting.ahead),
          y: resting.height,
          seat: first + i,
          heading: item.type === 'bed' ? heading : heading + (Math.sign(across) * PI) / 2,
        }))
      : [],
  };
  return seats.map(([across, along], i) => {
    const place = { ...denItemPoint(item, across, along), heading: heading + (seatHeadings?.[i] ?? 0) };
    const own = { ...place, width: 0.55, depth: 0.55, spots: [] };
    return { ...place, height: seatHeight, lying: lie, surface: seatHeadings ? own : shared };
  });
}

/** Where people sit in a Den. Seats are numbered along its furniture, in the order of the document. */
export function denRoomLayout(
  den: DenPlaces,
  furniture: Readonly<Partial<Record<string, DenSeating>>>,
): SeatLayout {
  const seats: DenSeat[] = [];
  for (const item of den.items) {
    const seating = furniture[item.type];
    if (seating) seats.push(...seatsOf(item, seating, seats.length));
  }
  const bound = denHalfSize(den) - 0.4;
  return {
    seats: seats.map(({ x, z }) => [x, z]),
    heading: (seat) => seats[seat]?.heading ?? 0,
    height: (seat) => seats[seat]?.height ?? 0.5,
    exits: denExits,
    bounds: { x: bound, z: bound },
    lying: (seat) => seats[seat]?.lying ?? false,
    petSurface: (seat) => seats[seat]?.surface,
  };
}
