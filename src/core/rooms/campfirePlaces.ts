import { ease } from '@/core/numbers';
import { round2 } from './round2';
import { exitsAround } from './seatExits';
import type { SeatLayout } from './seatLayout';

/** Where things are round the campfire. The fire burns at (0, 0); a bearing b looks along (sin b, cos b). */

const { PI } = Math;
const DEGREE = PI / 180;

type Spot = readonly [x: number, z: number];

export const CAMPFIRE_BENCH_ANGLES = [60, 108, 152, 208, 268, 332];
export const CAMPFIRE_BENCH_RADIUS = 4.6;
export const CAMPFIRE_TABLES: readonly Spot[] = [[15.9, 1.7]];
export const CAMPFIRE_TABLE_SIZE = 1.7;
export const CAMPFIRE_BOUNDS = { x: 28, z: 28 };
export const CAMPFIRE_HILL = { x: 0, z: -23, top: 4.5, foot: 9, height: 1.6 };
export const CAMPFIRE_DECK = { x: 14.2, z: -12, width: 5, depth: 3.4, height: 0.2, roof: 2.87 };
export const CAMPFIRE_PICNIC_TABLE: Spot = [9, 15.6];
export const CAMPFIRE_CHAIR_CIRCLE: Spot = [-15.3, -9.2];
export const CAMPFIRE_BLANKET: Spot = [-14.2, 8.6];
export const CAMPFIRE_HAMMOCKS = [
  { x: -18.2, z: 5.6, angle: 0.5 },
  { x: -11, z: 12.6, angle: -0.9 },
];
/** The paths away from the fire. */
export const CAMPFIRE_TRAILS = [
  { angle: 0, length: 18 },
  { angle: 30, length: 17 },
  { angle: 84, length: 15 },
  { angle: 130, length: 16 },
  { angle: 180, length: 21 },
  { angle: 238, length: 16 },
  { angle: 300, length: 15 },
];

export const campfireBearingPoint = (bearing: number, far: number, cx = 0, cz = 0): Spot => [
  round2(cx + Math.sin(bearing * DEGREE) * far),
  round2(cz + Math.cos(bearing * DEGREE) * far),
];

const around = ([x, z]: Spot, offsets: readonly Spot[]): Spot[] =>
  offsets.map(([dx, dz]) => [round2(x + dx), round2(z + dz)]);

const benchSeats = CAMPFIRE_BENCH_ANGLES.flatMap((bearing) => {
  const [x, z] = campfireBearingPoint(bearing, CAMPFIRE_BENCH_RADIUS);
  const b = bearing * DEGREE;
  return [-0.55, 0.55].map(
    (along): Spot => [round2(x + Math.cos(b) * along), round2(z - Math.sin(b) * along)],
  );
});

export const CAMPFIRE_SEATS: SeatLayout['seats'] = [
  ...benchSeats,
  ...CAMPFIRE_TABLES.flatMap((table) =>
    around(table, [
      [0, -1.75],
      [0, 1.75],
      [-1.75, 0],
      [1.75, 0],
      [1.4, -1.4],
      [-1.4, 1.4],
    ]),
  ),
  ...[36, 108, 180, 252, 324].map((bearing) => campfireBearingPoint(bearing, 1.3, ...CAMPFIRE_CHAIR_CIRCLE)),
  ...around(
    [CAMPFIRE_DECK.x, CAMPFIRE_DECK.z],
    [
      [-0.7, 0.55],
      [0.7, 0.55],
      [-0.7, -0.75],
      [0.7, -0.75],
    ],
  ),
  ...around(CAMPFIRE_PICNIC_TABLE, [
    [-0.6, -0.8],
    [0.6, -0.8],
    [-0.6, 0.8],
    [0.6, 0.8],
  ]),
  ...around(CAMPFIRE_BLANKET, [
    [-0.65, 0],
    [0.65, 0],
  ]),
  ...CAMPFIRE_HAMMOCKS.map(({ x, z }): Spot => [x, z]),
  ...around(
    [CAMPFIRE_HILL.x, CAMPFIRE_HILL.z],
    [
      [-1.35, -1.35],
      [1.35, -1.35],
      [-1.35, 1.15],
      [1.35, 1.15],
      [-0.55, 2.6],
      [0.55, 2.6],
    ],
  ),
];

/** Four chairs and two stools, all facing the middle of the table. */
export const CAMPFIRE_TABLE_SEAT_HEADINGS = [0, PI, PI / 2, -PI / 2, -PI / 4, (3 * PI) / 4];

export function campfireSeatHeading(seat: number): number {
  const [x, z] = CAMPFIRE_SEATS[seat] ?? [0, 0];
  const towards = (px: number, pz: number) => Math.atan2(px - x, pz - z);
  if (seat < 12) return towards(0, 0);
  if (seat < 18) return CAMPFIRE_TABLE_SEAT_HEADINGS[seat - 12] ?? 0;
  if (seat < 23) return towards(...CAMPFIRE_CHAIR_CIRCLE);
  if (seat < 29) return 0;
  if (seat < 33) return PI;
  if (seat < 35) return (CAMPFIRE_HAMMOCKS[seat - 33]?.angle ?? 0) + PI / 2;
  return seat < 39 ? towards(0, -23.1) : PI;
}

export function campfireGroundHeight(x: number, z: number): number {
  const far = Math.hypot(x - CAMPFIRE_HILL.x, z - CAMPFIRE_HILL.z);
  if (far < CAMPFIRE_HILL.foot) {
    const t = Math.min(1, (CAMPFIRE_HILL.foot - far) / (CAMPFIRE_HILL.foot - CAMPFIRE_HILL.top));
    return CAMPFIRE_HILL.height * ease(t);
  }
  const onDeck =
    Math.abs(x - CAMPFIRE_DECK.x) < CAMPFIRE_DECK.width / 2 &&
    Math.abs(z - CAMPFIRE_DECK.z) < CAMPFIRE_DECK.depth / 2;
  return onDeck ? CAMPFIRE_DECK.height : 0;
}

const SEAT_HEIGHTS = [
  { until: 12, height: 0.55 },
  { until: 18, height: 0.5 },
  { until: 23, height: 0.52 },
  { until: 27, height: 0.47 },
  { until: 31, height: 0.48 },
  { until: 33, height: 0.38 },
  { until: 35, height: 0.55 },
  { until: 39, height: 0.38 },
];

/** Only the deck and the hill are raised, so the ground counts for all alike. */
export function campfireSeatHeight(seat: number): number {
  const [x, z] = CAMPFIRE_SEATS[seat] ?? [0, 0];
  const above = SEAT_HEIGHTS.find(({ until }) => seat < until)?.height ?? 0.55;
  return campfireGroundHeight(x, z) + above;
}

export const campfireSeatRoof = (seat: number): number | undefined =>
  seat >= 23 && seat < 27 ? CAMPFIRE_DECK.roof : undefined;

export const campfireSeatExits = exitsAround(1.15, [
  0,
  PI / 3,
  -PI / 3,
  PI / 2,
  -PI / 2,
  (2 * PI) / 3,
  (-2 * PI) / 3,
  PI,
]);
