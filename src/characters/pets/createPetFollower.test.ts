/*
 * Checks how a pet follows, rests, does tricks and avoids furniture, by running the follower on a
 * simulated clock. `walk` sets up an owner and a pet whose `update` is a mock, so tests can look
 * at both the pet's place and what its body was told. Obstacles and the motion preference are
 * shared by the module, and are reset after each test.
 */
import { Group, Vector3 } from 'three';
import { afterEach, expect, it, vi } from 'vitest';
import { setMotionPreference } from '@/core/presence/quietMotion';
import type { CharacterArt, PetBody } from '../figure/characterArt';
import { createPetFollower } from './createPetFollower';
import { pushOutOfObstacles, setPetObstacles } from './petObstacles';

afterEach(() => {
  setPetObstacles([]);
  setMotionPreference('system');
});

function walk(realistic = true, stageRadius?: number) {
  const owner = new Group();
  const update = vi.fn<PetBody['update']>();
  const pet: PetBody = { object: new Group(), realistic, update, dispose() {} };
  const figure = { object: owner } as unknown as CharacterArt;
  const follower = createPetFollower(figure, pet, stageRadius);
  let clock = 0;
  return {
    owner,
    follower,
    update,
    // Steps by 0.02 seconds, and the clock runs on between calls, so consecutive calls make one
    // continuous walk.
    for(seconds: number, mode: 'idle' | 'sit' = 'idle') {
      for (let passed = 0; passed < seconds; passed += 0.02) {
        clock += 0.02;
        follower.update(mode, 0.02, clock);
      }
    },
    // Each read makes a new vector, so a value kept from earlier doesn't move along with the pet.
    get at() {
      return new Vector3().setFromMatrixPosition(pet.object.matrixWorld);
    },
  };
}
const floorGap = (a: Vector3, b: Vector3) => Math.hypot(a.x - b.x, a.z - b.z);

it.each([true, false])('comes along and settles beside its owner (model: %s)', (realistic) => {
  const pet = walk(realistic);
  pet.for(0.1);
  expect(pet.at.x).toBeCloseTo(0.55 * 1.3);
  pet.owner.position.set(0, 0, 4);
  pet.for(0.5);
  expect(pet.at.z).toBeLessThan(3);
  pet.for(8);
  // The resting place is 0.715 to the side and 0.455 behind: with the owner at z 4 that is z
  // 3.545.
  expect(floorGap(pet.at, new Vector3(0.715, 0, 3.545))).toBeLessThan(0.1);
  expect(pet.update.mock.lastCall?.[1]).toBe(false);
});

it('appears beside an owner who was moved far away', () => {
  const pet = walk();
  pet.for(0.1);
  pet.owner.position.set(20, 0, 0);
  // A single step is too short to walk 20 units, so the pet must have jumped.
  pet.for(0.02);
  expect(floorGap(pet.at, pet.owner.position)).toBeLessThan(1);
});

it('follows somebody else when sent, and comes back when called', () => {
  const pet = walk();
  pet.for(0.1);
  pet.follower.follow({ x: 3, y: 0, z: 0 });
  pet.for(6);
  expect(pet.at.x).toBeCloseTo(3.65, 1);
  pet.follower.follow(null);
  pet.for(6);
  expect(pet.at.x).toBeCloseTo(0.715, 1);
});

it('hops onto its spot once, rests there, and hops down when its owner gets up', () => {
  const pet = walk();
  pet.for(0.1);
  const spot = { x: 1, y: 0.5, z: 0, heading: 0, pose: 'lie', exit: { x: 1, y: 0, z: 1 } } as const;
  // The room says it again with every frame.
  for (let frame = 0; frame < 60; frame++) {
    // The copy is a new object each time, so the same spot has to be recognised by its values or
    // the hop would start over.
    pet.follower.rest({ ...spot });
    pet.for(0.02, 'sit');
  }
  expect(pet.at.y).toBeCloseTo(0.5);
  expect(pet.update.mock.lastCall?.[4]).toBe('lie');
  pet.follower.rest(null);
  pet.for(0.4);
  // Still high after 0.4 seconds: the pet takes its time to come down instead of dropping at once.
  expect(pet.at.y).toBeGreaterThan(0.3);
  pet.for(5);
  expect(pet.at.y).toBeCloseTo(0);
  expect(floorGap(pet.at, new Vector3(0.715, 0, -0.455))).toBeLessThan(0.1);
});

it('stays where it sits until the trick ends', () => {
  const pet = walk();
  pet.for(0.1);
  const before = pet.at;
  pet.follower.trick('sit');
  pet.for(0.1);
  pet.owner.position.set(0, 0, 3);
  // The owner has walked off, yet the trick holds for these 3 seconds; within 6 more it is over
  // and the pet catches up.
  pet.for(3);
  expect(floorGap(pet.at, before)).toBeLessThan(0.01);
  expect(pet.update.mock.lastCall?.[4]).toBe('sit');
  pet.for(6);
  expect(pet.at.z).toBeGreaterThan(2);
});

it('stands still on a pedestal for those who want less motion', () => {
  // Set before the follower is made, so that it applies from its first step.
  setMotionPreference('reduce');
  const pet = walk(true, 1);
  pet.for(1);
  expect(pet.at.z).toBeCloseTo(0);
  expect(pet.update.mock.lastCall?.slice(0, 2)).toEqual([0, false]);
});

it.each([
  ['inside, nearest to the left', [-0.9, 0, 0.1], [-1.3, 0.1]],
  ['on the border', [-1.3, 0, 0], [-1.3, 0]],
  ['as near to the left as to the front', [-0.8, 0, 0.8], [-1.3, 0.8]],
  ['on top of it', [0, 0.6, 0], [0, 0]],
] as const)('keeps out of furniture: %s', (_, from, to) => {
  // The first box pushes points out to 0.3 beyond its sides, hence -1.3. The second is only 0.02
  // high and surrounds all the points, but must not move them. At (-0.8, 0.8) both ways out are
  // 0.5 long, and x wins.
  setPetObstacles([
    { min: { x: -1, y: 0, z: -1 }, max: { x: 1, y: 0.5, z: 1 } },
    { min: { x: -5, y: 0, z: -5 }, max: { x: 5, y: 0.02, z: 5 } },
  ]);
  const point = new Vector3(...from);
  pushOutOfObstacles(point);
  expect(point.x).toBeCloseTo(to[0]);
  expect(point.z).toBeCloseTo(to[1]);
});
