import { Vector3, type Vector3Like } from 'three';
import { ease } from '@/core/numbers';
import type { PetBody, PetRestSpot } from '../figure/characterArt';
import { floorDistance, headingTo, LONGEST_STEP, type PetPlace, turnToward } from './petPlace';

/** Higher or lower than this, a spot is reached by a jump. */
const STEP_HEIGHT = 0.15;

interface Journey {
  from: Vector3;
  to: Vector3;
  seconds: number;
  passed: number;
  hop: boolean;
}

/** Takes a pet to the spot beside its seated owner, and back to the floor. */
export function createPetRest(pet: PetBody, place: PetPlace) {
  let spot: PetRestSpot | null = null;
  let journey: Journey | null = null;

  const leaveFor = (to: Vector3Like, hop: boolean) => {
    const from = place.position.clone();
    const goal = new Vector3(to.x, to.y, to.z);
    journey = { from, to: goal, seconds: Math.max(0.75, from.distanceTo(goal) / 2), passed: 0, hop };
  };

  return {
    /** It rests, or is on its way to or from its spot. */
    get busy() {
      return !!journey;
    },
    set(next: PetRestSpot | null) {
      if (next) {
        if (spot && same(spot, next)) return;
        leaveFor(next, Math.abs(next.y - place.position.y) > STEP_HEIGHT);
      } else if (spot) {
        if (spot.exit && place.position.y > 0.2) leaveFor(spot.exit, true);
        else journey = null;
      }
      spot = next && { ...next };
    },
    /** Returns how high the pet is above the line of its jump. */
    step(size: number, dt: number): number {
      if (!journey) return 0;
      const { from, to, seconds, hop } = journey;
      const time = Math.min(dt, LONGEST_STEP);
      journey.passed += time;
      const done = Math.min(1, journey.passed / seconds);
      const arrived = done === 1;
      const before = place.position.clone();
      place.position.lerpVectors(from, to, ease(done));

      // On foot it looks where it goes until it is there: sideways its paws would slide.
      const onItsWay = !spot || (!hop && !arrived && floorDistance(from, to) > 0.1);
      turnToward(place, onItsWay ? headingTo(from, to) : (spot?.heading ?? place.heading), 6 * time);

      const pace = time > 0 ? floorDistance(before, place.position) / time / size : 0;
      const speed = hop ? 0.35 : pace;
      pet.update(
        time,
        !arrived && speed > 0.025,
        false,
        arrived ? 0 : speed,
        arrived ? spot?.pose : undefined,
      );
      if (arrived && !spot) journey = null;
      return hop ? 0.55 * Math.sin(Math.PI * done) : 0;
    },
    get hopping() {
      return !!journey?.hop && journey.passed < journey.seconds;
    },
  };
}

const same = (a: PetRestSpot, b: PetRestSpot) =>
  a.x === b.x && a.y === b.y && a.z === b.z && a.heading === b.heading && a.pose === b.pose;
