import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { closedDoorWalls, denHalfSize, denPendant, denTvPlacement, denWindows } from './denParts';
import { kindOf } from './itemCatalog';
import { isWallBetween, sightWalls, windowToRoom } from './walls';

/** What one would show a friend; other pieces count 1. */
const CHARM: Readonly<Record<string, number>> = {
  fireplace: 8.5,
  discoFloor: 6,
  firepit: 5,
  jukebox: 4,
  arcade: 3.5,
  fishTank: 3.5,
  sofa: 3,
  piano: 3,
  neonSign: 2.5,
  bed: 2.5,
  armchair: 2.5,
  gameTable: 2,
  bookshelf: 2,
  beanbag: 1.5,
  tallPlant: 2.5,
  plant: 1.5,
  rugRect: 1.5,
  rugRound: 1.5,
  nightstand: 0.5,
  gamingChair: 0,
  wallLabel: 0,
  // Most boards are empty.
  photoBoard: 0,
};
const TV_CHARM = 2.5;
const WINDOW_CHARM = 2;
const PENDANT_RADIUS = 0.42;
const TV_HALF = 0.95;
/** Lesser things may stand half hidden. */
const HIDES_FROM = 4;

const DIRECTIONS = 32;
/** Whoever comes into a full Den must not wait for this. */
const MOST_SIGHTS = 80;
/** Nearer things fill the picture, or lie below it. Farther ones get small, with bare floor before them. */
const NEAREST = 1.7;
/** From eye height, what lies nearer than this is below the picture. */
const LYING_NEAREST = 2.4;
/** What stands upright nearer than this hides the room. */
const IN_THE_WAY = 2.6;
const WALL_AHEAD = 5.5;
const BESIDE = 0.6;
/** However strong one thing is, alone it makes no room: beyond so many times what shows around it, it counts less. */
const COMPANY = 3;
const BEYOND_COMPANY = 0.3;
/** Fires and dance floors: the heart of a room. */
const HEART_FROM = 5;
/** A narrow picture shows little more to each side. */
const NARROW = 0.18;
/** What is farther off was not what one came for. */
const WIDE = 0.6;

const { PI } = Math;
const turnTo = (from: number, to: number) => ((((to - from) % (2 * PI)) + 3 * PI) % (2 * PI)) - PI;
const turnBetween = (a: number, b: number) => Math.abs(turnTo(a, b));
const headingTo = (from: FloorPoint, to: FloorPoint) => Math.atan2(to.x - from.x, to.z - from.z);

/** The middle counts most: it is all that a narrow picture shows. */
const inPicture = (off: number) => 0.2 * Math.exp(-((off / 0.3) ** 2)) + 0.8 / (1 + (off / 0.62) ** 6);

interface Sight extends FloorPoint {
  charm: number;
  wide: number;
  lies?: boolean;
  /** Where its front looks. */
  front: number;
  /** How much of its charm is on its front: all of a fireplace's, little of a round table's. */
  frontal: number;
}

interface Look {
  heading: number;
  /** How much one would like to see it. */
  worth: number;
}

const LYING = new Set(['rugRect', 'rugRound', 'bathMat', 'catBed', 'plushie', 'discoFloor']);
const isUpright = ({ type }: DenItem) => !LYING.has(type) && (kindOf(type)?.d ?? 0) > 0.25;

function frontalShare(type: string): number {
  const { wall, seats } = kindOf(type) ?? {};
  if (wall) return type === 'bed' ? 0.5 : 1;
  return seats && type !== 'gameTable' ? 0.65 : 0;
}

const widthOf = (thing: FloorPoint | DenItem) =>
  ('type' in thing && kindOf(thing.type)?.w) || 2 * PENDANT_RADIUS;

/** Answers, for a place in a Den, the way to look from there first. */
export function createFirstLook(den: DenLayout): (from: FloorPoint) => Look {
  const half = denHalfSize(den);
  const tv = denTvPlacement(den);
  const pendant = denPendant(den);
  const walls = sightWalls(den.walls, closedDoorWalls(den));
  const upright = den.items.filter(isUpright);
  const sights: Sight[] = [
    ...den.items.map(({ type, x, z, rot }) => ({
      ...{
        x,
        z,
        charm: CHARM[type] ?? 1,
        wide: kindOf(type)?.w ?? 1,
        lies: LYING.has(type),
        front: (rot * PI) / 2,
        frontal: frontalShare(type),
      },
    })),
    { x: tv.x, z: tv.z, charm: TV_CHARM, wide: 2 * TV_HALF, front: (tv.rot * PI) / 2, frontal: 1 },
    ...denWindows(den).map(({ wall, x }) => {
      const at = windowToRoom(wall, x, half);
      const inwards = windowToRoom(wall, 0, -1);
      return { ...at, charm: WINDOW_CHARM, wide: 2, front: Math.atan2(inwards.x, inwards.z), frontal: 1 };
    }),
  ]
    .filter(({ charm }) => charm > 0)
    .sort((a, b) => b.charm - a.charm)
    .slice(0, MOST_SIGHTS);

  /** Metres to the wall ahead. */
  function freeLine({ x, z }: FloorPoint, heading: number): number {
    for (let far = 1; far < WALL_AHEAD; far += 0.5) {
      const to = { x: x + Math.sin(heading) * far, z: z + Math.cos(heading) * far };
      const isOutside = Math.max(Math.abs(to.x), Math.abs(to.z)) > half;
      if (isOutside || isWallBetween({ walls }, { x, z }, to)) return far;
    }
    return WALL_AHEAD;
  }

  /** Who looks at a fireplace from behind an armchair sees an armchair. */
  const isBehind = (from: FloorPoint, sight: Sight, far: number) =>
    upright.some((thing) => {
      const away = Math.hypot(thing.x - from.x, thing.z - from.z);
      const half = Math.atan2(widthOf(thing) / 2, away);
      return away < far - 1 && turnBetween(headingTo(from, thing), headingTo(from, sight)) < 0.7 * half;
    });

  return (from) => {
    const far = (to: FloorPoint) => Math.hypot(to.x - from.x, to.z - from.z);
    const seen = sights
      .filter((sight) => far(sight) > 0.5 && !isWallBetween({ walls }, from, sight))
      .map((sight) => {
        const heading = headingTo(from, sight);
        const away = far(sight);
        const near = (sight.lies ? LYING_NEAREST : NEAREST) + sight.wide / 2;
        const size = away < near ? (away / near) ** 2 : Math.min(1, ((near + 1) / away) ** 1.6);
        // 1 for a thing that looks at us, -1 for one that shows its back.
        const facing = -Math.cos(sight.front - heading);
        const shown = 1 - sight.frontal + sight.frontal * facing;
        const hidden = sight.charm >= HIDES_FROM && isBehind(from, sight, away) ? 0.4 : 1;
        return { heading, charm: sight.charm, worth: sight.charm * size * shown * hidden };
      });
    const near = [...upright, ...(pendant.hidden ? [] : [pendant])]
      .map((thing) => ({
        heading: headingTo(from, thing),
        away: far(thing) - widthOf(thing) / 2,
        half: Math.atan2(widthOf(thing) / 2, far(thing)),
      }))
      .filter(({ away }) => away < IN_THE_WAY);
    const [toTv, toPendant] = [headingTo(from, tv), headingTo(from, pendant)];
    const apart = Math.atan2(PENDANT_RADIUS, far(pendant)) + Math.atan2(TV_HALF, far(tv));
    const hidesTv = !pendant.hidden && far(pendant) < far(tv) && turnBetween(toTv, toPendant) < apart;

    let best: Look = { heading: 0, worth: Number.NEGATIVE_INFINITY };
    for (let n = 0; n < DIRECTIONS; n++) {
      const heading = (n * 2 * PI) / DIRECTIONS;
      let worth = hidesTv ? -5 * inPicture(turnBetween(heading, toTv)) : 0;
      const shares = seen.map((sight) => sight.worth * inPicture(turnBetween(heading, sight.heading)));
      const sum = shares.reduce((all, share) => all + share, 0);
      const strongest = Math.max(0, ...shares);
      worth += sum - (1 - BEYOND_COMPANY) * Math.max(0, strongest - COMPANY * (sum - strongest));
      for (const { heading: side, away, half } of near) {
        const off = Math.max(0, turnBetween(heading, side) - half);
        worth -= 3 * (IN_THE_WAY - away) * Math.exp(-((off / 0.35) ** 2));
      }
      for (const side of worth > best.worth ? [0, -BESIDE, BESIDE] : [])
        worth -= (side ? 1 : 3) * (WALL_AHEAD - freeLine(from, heading + side));
      if (worth > best.worth) best = { heading, worth };
    }

    // The heart shows in a narrow picture too.
    const off = seen
      .filter(({ charm }) => charm >= HEART_FROM)
      .map((sight) => turnTo(best.heading, sight.heading))
      .find((turn) => Math.abs(turn) < WIDE);
    if (off) best.heading += off - Math.max(-NARROW, Math.min(NARROW, off));
    return best;
  };
}
