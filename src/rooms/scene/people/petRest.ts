/*
 * Searches for a pet's resting place in a fixed order and returns the first that fits. Free spots
 * on the furniture come first, provided the pet is small enough and has a way down to the floor.
 * After that, points on the floor are tried in widening rounds around the furniture, or around the
 * owner if there is none. All tests of space and height come from the caller.
 */
import type { PetRestSpot } from '@/characters/figure/characterArt';
import type { FloorPoint, PetSurface } from '@/core/rooms/seatLayout';

interface SeatedOwner extends FloorPoint {
  heading: number;
  seat: number;
  lying: boolean;
}

interface Surroundings {
  occupied: ReadonlySet<number>;
  isFree(x: number, y: number, z: number): boolean;
  groundAt(x: number, z: number): number;
}

/** Between a piece of furniture and a pet beside it. */
const BESIDE = 0.48;
const EXTRA_METRES = [0, 0.45, 0.9, 1.35];

/** Where the pet of somebody who sits can settle: next to them on the sofa, else on the floor near by. */
export function findPetRestSpot(
  owner: SeatedOwner,
  surface: PetSurface | undefined,
  { occupied, isFree, groundAt }: Surroundings,
  petScale = 1.3,
): PetRestSpot | null {
  const pose = owner.lying ? 'lie' : 'sit';
  const { x, z, heading, width, depth } = surface ?? { ...owner, width: 0.9, depth: 0.9 };
  const [cos, sin] = [Math.cos(heading), Math.sin(heading)];
  // Turns a position relative to the furniture into one in the room. At a heading of 90 degrees,
  // one unit along leads to x + 1, and one unit across to z - 1.
  const place = (across: number, along: number): FloorPoint => ({
    x: x + across * cos + along * sin,
    z: z - across * sin + along * cos,
  });
  const freeFloor = (spot: FloorPoint) => isFree(spot.x, groundAt(spot.x, spot.z), spot.z);

  if (surface && petScale <= (surface.maxPetScale ?? Number.POSITIVE_INFINITY))
    for (const spot of surface.spots) {
      if (spot.seat === owner.seat || occupied.has(spot.seat) || !isFree(spot.x, spot.y, spot.z)) continue;
      const [dx, dz] = [spot.x - x, spot.z - z];
      // The reverse of `place`: the spot as seen from the furniture, needed to tell on which side
      // the pet gets down.
      const [across, along] = [dx * cos - dz * sin, dx * sin + dz * cos];
      const exit = [
        place(Math.sign(across) * (width / 2 + BESIDE), along),
        place(across, depth / 2 + BESIDE),
      ].find(freeFloor);
      // A spot without a free way down at the side or the front is passed over.
      if (!exit) continue;
      return {
        x: spot.x,
        y: spot.y,
        z: spot.z,
        heading: spot.heading,
        pose,
        exit: { ...exit, y: groundAt(exit.x, exit.z) },
      };
    }

  for (const extra of EXTRA_METRES) {
    // With a width of 0.9 the sides are tried at 0.93 first and at 2.28 in the last round.
    const [side, front] = [width / 2 + BESIDE + extra, depth / 2 + BESIDE + extra];
    for (const [across, along] of [
      [side, 0],
      [-side, 0],
      [side, front * 0.6],
      [-side, front * 0.6],
      [0, front],
      [0, -front],
    ] as const) {
      const spot = place(across, along);
      // The pet faces the same way as its owner, whereas a spot on the sofa brings its own
      // heading.
      if (freeFloor(spot)) return { ...spot, y: groundAt(spot.x, spot.z), heading: owner.heading, pose };
    }
  }
  return null;
}
