/*
 * Chooses a resting place for the pet of each seated owner and hands it to the body. `begin` has
 * to run before the frame's `settle` calls, since places given earlier in the frame are refused to
 * later pets. The search itself is done by `findPetRestSpot`; what is supplied here is the test of
 * whether a point is free.
 */
import type { PetSurface } from '@/core/rooms/seatLayout';
import type { RoomAvatar } from '@/core/wire/lounge';
import { groundAt, type SceneState, seatOf } from '../sceneState';
import { isFree } from '../walking/floorBlocks';
import type { AvatarView } from './avatarView';
import { findPetRestSpot } from './petRest';

const PET_RADIUS = 0.3;

/** Lets pets settle while their owners sit, each in a place of its own. */
export function createPetPlaces(state: SceneState) {
  const { session } = state;
  let taken: { x: number; y: number; z: number }[] = [];
  const near = (a: { x: number; z: number }, x: number, z: number, far: number) =>
    Math.hypot(a.x - x, a.z - z) < far;

  return {
    /** A new frame: every place is free. */
    begin() {
      taken = [];
    },

    settle({ body, lift }: AvatarView, avatar: RoomAvatar, seat: number | null) {
      if (!body?.setPetRest || !avatar.appearance?.pet) return;
      // An owner who stands up releases the pet from its place.
      if (seat === null) return body.setPetRest(null);
      const { layout, blocks } = state;
      const surface = layout.petSurface?.(seat);
      /** What is as high as a pet on the sofa, apart from the sofa. */
      const above = (sofa: PetSurface, y: number) =>
        blocks.filter((block) => block.top > y + 0.05 && !block.radius && !near(block, sofa.x, sofa.z, 0.01));
      const others = [...session.avatars.values()].filter(
        ({ connectionId }) => connectionId !== avatar.connectionId,
      );
      // The last argument is the pet's scale: a `lift` of 0 gives 1.3, and a `lift` of -1.2 gives
      // about 0.54.
      const spot = findPetRestSpot(
        { x: avatar.x, z: avatar.z, heading: layout.heading(seat), seat, lying: !!layout.lying?.(seat) },
        surface,
        {
          occupied: new Set(others.flatMap((other) => seatOf(state, other) ?? [])),
          groundAt: (x, z) => groundAt(state, x, z),
          // A place must be 0.4 inside the bounds, 0.65 from other people and 0.7 from pets at a
          // similar height. For a place on the sofa only blocks that rise above it count, without
          // the sofa, which would otherwise block its own seats.
          isFree: (x, y, z) =>
            Math.abs(x) <= layout.bounds.x - 0.4 &&
            Math.abs(z) <= layout.bounds.z - 0.4 &&
            !taken.some((one) => Math.abs(one.y - y) < 0.3 && near(one, x, z, 0.7)) &&
            !others.some((other) => near(other, x, z, 0.65)) &&
            isFree(surface && y > groundAt(state, x, z) + 0.2 ? above(surface, y) : blocks, x, z, PET_RADIUS),
        },
        (Math.max(0.75, 1.8 + lift) / 1.8) * 1.3,
      );
      // Whoever is settled first has first choice.
      if (spot) taken.push(spot);
      body.setPetRest(spot);
    },
  };
}
