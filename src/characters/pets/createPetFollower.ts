/*
 * Moves a pet by writing its world matrix each frame, either round a pedestal or through a room
 * after its owner. In a room, an update first refreshes the owner's matrix, then lets the rest
 * helper move a busy pet, or else finds a goal, steps a gait towards it, corrects the result for
 * owner and obstacles, and draws the pose. Following and resting share one place record, so a pet
 * sets off from where it rested.
 */
import { Matrix4, Quaternion, Vector3 } from 'three';
import { isReducedMotion } from '@/core/presence/quietMotion';
import type { CharacterArt, FigureMode, PetBody } from '../figure/characterArt';
import type { PetFollower } from '../figure/effects/petFollower';
import { createScurry, createSmoothGait } from './petGait';
import { pushOutOfObstacles } from './petObstacles';
import { floorDistance, headingTo, LONGEST_STEP, type PetPlace } from './petPlace';
import { createPetRest } from './petRest';
import { isPetTrick, type PetTrick, TRICK_SECONDS, type TrickPose, trickPose } from './petTricks';

const UP = new Vector3(0, 1, 0);
const FORWARD = new Vector3(0, 0, 1);
/** Radians a second, round a pedestal. */
const ORBIT_SPEED = 0.45;
/** Further from its goal than this the pet appears there: its owner has been moved. */
const FARTHEST = 6;
const STUCK_SECONDS = 1.2;
/** Height of the middle of a pet's body, in its own size: it rolls about that, not through the floor. */
const BODY_MIDDLE = 0.15;

/** Lets a pet follow its owner through a room or, with a stage radius, walk round a pedestal. */
export function createPetFollower(owner: CharacterArt, pet: PetBody, stageRadius?: number): PetFollower {
  const { object, shadow } = pet;
  for (const own of shadow ? [object, shadow] : [object]) {
    // Both matrices are set by hand below; three's own update would overwrite them from position
    // and rotation. The shadow has its own so that it can stay on the floor while the body hops.
    own.matrixAutoUpdate = false;
    own.matrixWorldAutoUpdate = false;
  }

  const place: PetPlace = { position: new Vector3(), heading: 0 };
  const goal = new Vector3();
  const ownerAt = new Vector3();
  const before = new Vector3();
  const rest = createPetRest(pet, place);
  const smooth = createSmoothGait(pet);
  const scurry = createScurry(pet);
  let placed = false;
  let target: Vector3 | null = null;
  let stuck = 0;
  let orbit = 0;
  // The start stays empty until a frame supplies the clock, since the call that begins a trick has
  // none.
  let trick: { kind: PetTrick; start?: number } | null = null;

  const heightOfOwner = () => 1.8 + (owner.labelOffset ?? 0);
  // An owner 1.8 high gets a pet of size 1.3 and one 1.2 high a pet of 0.87; below a height of
  // 0.75 the pet shrinks no more.
  const sizeOfPet = () => (Math.max(0.75, heightOfOwner()) / 1.8) * 1.3;

  const circle = (radius: number, dt: number) => {
    const time = isReducedMotion() ? 0 : Math.min(dt, LONGEST_STEP);
    const size = Math.min(sizeOfPet(), 1.75 * radius);
    // Leaves room for the body inside the rim: a radius of 1 and a size of 1.3 give 0.89 - 0.39 -
    // 0.015 = 0.485.
    const way = 0.89 * radius - 0.3 * size - 0.015;
    orbit += ORBIT_SPEED * time;
    position.set(way * Math.cos(orbit), -owner.object.position.y, way * Math.sin(orbit));
    // At angle 0 the pet is at +x and heads for +z, the way an unturned pet faces, so turning by
    // minus the orbit keeps it along the circle.
    matrix.compose(position, turn.setFromAxisAngle(UP, -orbit), scale.setScalar(size));
    object.matrixWorld.multiplyMatrices(owner.object.matrixWorld, matrix);
    shadow?.matrixWorld.copy(object.matrixWorld);
    pet.update(time, time > 0, false, (ORBIT_SPEED * way) / size);
  };

  const findGoal = (mode: FigureMode, size: number) => {
    const height = ownerAt.y - (mode === 'sit' ? 0.3 * heightOfOwner() : 0);
    if (target) goal.set(target.x + 0.5 * size, height, target.z + 0.5 * size);
    else {
      // Beside the owner, a little behind.
      const axes = owner.object.matrixWorld.elements;
      const facing = Math.atan2(axes[8] as number, axes[10] as number);
      goal
        .set(0.55 * size, 0, -0.35 * size)
        .applyAxisAngle(UP, facing)
        .add(ownerAt)
        .setY(height);
    }
    pushOutOfObstacles(goal);
  };

  const follow = (mode: FigureMode, dt: number, clock: number) => {
    const size = sizeOfPet();
    findGoal(mode, size);
    const sitting = trick?.kind === 'sit';
    // A sitting pet is its own goal, so it isn't drawn back to its owner and doesn't count as
    // stuck.
    if (sitting && placed) goal.copy(place.position);
    if (!placed) {
      place.position.copy(goal);
      place.heading = headingTo(ownerAt, goal) + Math.PI;
      placed = true;
    }
    if (stuck > STUCK_SECONDS || floorDistance(place.position, goal) > FARTHEST) {
      place.position.copy(goal);
      smooth.halt();
      stuck = 0;
    }
    before.copy(place.position);
    const gait = pet.realistic ? smooth : scurry;
    const moving = gait.step(place, goal, ownerAt, size, dt, sitting ? 'sit' : undefined);
    keepApart(place.position, ownerAt, 0.42 * size);
    // Obstacles come after the owner, so where both push, the obstacle has the last word.
    pushOutOfObstacles(place.position);

    // Measured after the corrections, so a pet that walks against an obstacle counts as standing
    // still. With no time passed, 1 avoids a division by zero.
    const speed = dt > 0 ? floorDistance(before, place.position) / dt : 1;
    stuck = floorDistance(place.position, goal) > 0.9 * size && speed < 0.15 ? stuck + dt : 0;
    // Height eases towards the goal's; the cap keeps a long frame from overshooting it.
    place.position.y += (goal.y - place.position.y) * Math.min(1, 6 * dt);

    const pose = poseOfTrick(clock);
    // Pets with a model sit down and breathe by themselves.
    if (pet.realistic) show(size, 0, 1, pose && { ...pose, height: 1 });
    else show(size, hopHeight(moving, clock), 1 + 0.03 * Math.sin(2.2 * clock), pose);
  };

  const poseOfTrick = (clock: number) => {
    if (!trick) return null;
    trick.start ??= clock;
    const done = (clock - trick.start) / TRICK_SECONDS[trick.kind];
    if (done < 1) return trickPose(trick.kind, done);
    trick = null;
    return null;
  };

  // Scratch values for circle and show, refilled when they are used, so nothing may be kept in
  // them between calls.
  const position = new Vector3();
  const scale = new Vector3();
  const middle = new Vector3();
  const turn = new Quaternion();
  const roll = new Quaternion();
  const matrix = new Matrix4();
  const show = (size: number, lift: number, breath = 1, pose: TrickPose | null = null) => {
    turn.setFromAxisAngle(UP, place.heading);
    scale.setScalar(size);
    // Composed before lift, breath and trick are applied, so the shadow stays flat at the pet's
    // place.
    shadow?.matrixWorld.compose(place.position, turn, scale);

    scale.set(size / breath, size * breath * (pose?.height ?? 1), size / breath);
    position.copy(place.position);
    position.y += (lift + (pose?.lift ?? 0)) * size;
    if (pose?.spin) turn.multiply(roll.setFromAxisAngle(UP, pose.spin));
    if (pose?.roll) {
      position.y += BODY_MIDDLE * size;
      turn.multiply(roll.setFromAxisAngle(FORWARD, pose.roll));
      // Puts the turned body's middle back where it was: after half a roll the origin is 0.3 of
      // the size up and the middle still at 0.15.
      position.sub(middle.set(0, BODY_MIDDLE * size, 0).applyQuaternion(turn));
    }
    object.matrixWorld.compose(position, turn, scale);
  };

  return {
    object,
    update(mode, dt, clock) {
      owner.object.updateWorldMatrix(true, false);
      ownerAt.setFromMatrixPosition(owner.object.matrixWorld);
      if (stageRadius !== undefined) return circle(stageRadius, dt);
      if (shadow) shadow.visible = !rest.hopping;
      if (!rest.busy) return follow(mode, dt, clock);
      // Tricks aren't shown here, but their time runs out.
      poseOfTrick(clock);
      const size = sizeOfPet();
      // The height is divided by the size because show multiplies it again.
      show(size, rest.step(size, dt) / size);
      smooth.halt();
    },
    trick(kind) {
      if (isPetTrick(kind)) trick = { kind };
    },
    follow(to) {
      target = to && (target ?? new Vector3()).copy(to);
    },
    rest(spot) {
      // A pet sent to rest before its first walk starts from the owner's spot on the floor, not
      // from the world's origin.
      if (spot && !placed) {
        owner.object.getWorldPosition(place.position).setY(0);
        placed = true;
      }
      rest.set(spot);
    },
    dispose() {
      object.removeFromParent();
      pet.dispose();
    },
  };
}

/** Keeps a pet from standing in its owner. */
function keepApart(pet: Vector3, owner: Vector3, least: number): void {
  const distance = floorDistance(owner, pet);
  if (distance >= least) return;
  // Right on top of the owner there is no direction to push in, so +x is taken.
  const [x, z] = distance > 0.001 ? [(pet.x - owner.x) / distance, (pet.z - owner.z) / distance] : [1, 0];
  pet.x = owner.x + x * least;
  pet.z = owner.z + z * least;
}

/** In the pet's own size: quick bounds on its way, one small hop every five seconds beside its owner. */
function hopHeight(moving: boolean, clock: number): number {
  if (moving) return Math.abs(Math.sin(11 * clock)) * 0.06;
  const beat = clock % 5;
  // Half a sine wave: it leaves the floor at 0, peaks at 0.08 after 0.175 seconds and lands at
  // 0.35.
  return beat < 0.35 ? 0.08 * Math.sin((Math.PI * beat) / 0.35) : 0;
}
