// @vitest-environment node
import { BoxGeometry, Group, Mesh, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { pushOutOfObstacles, setPetObstacles } from '@/characters/pets/petObstacles';
import { boxAround, disc, type FloorBlock, floorBlocks, isFree, rectangle, stepTo } from './floorBlocks';

const RADIUS = 0.25;

/**
 * Each step starts where the last one really ended, so pushes add up along the way. Heading 0
 * leads towards +z and π / 2 towards +x; the default 200 steps would cover 30 without obstacles.
 */
function walk(blocks: FloorBlock[], x: number, z: number, heading: number, steps = 200, length = 0.15) {
  let at = { x, z };
  for (let i = 0; i < steps; i++)
    at = stepTo(
      blocks,
      at,
      { x: at.x + Math.sin(heading) * length, z: at.z + Math.cos(heading) * length },
      RADIUS,
    );
  return at;
}

describe('walking against things', () => {
  it('never ends inside a table, from whatever side and however it is turned', () => {
    for (const turn of [0, 0.4, 1.1]) {
      const table = [rectangle(0, 0, 2.6, 1.5, turn)];
      for (let bearing = 0; bearing < 6.28; bearing += 0.05) {
        const from = { x: Math.sin(bearing) * 4, z: Math.cos(bearing) * 4 };
        // Starts 4 from the middle and heads for it. Walks of 0.75 up to 8.85 end before the
        // table, against it and after sliding along it.
        for (let steps = 5; steps < 60; steps += 3) {
          const { x, z } = walk(table, from.x, from.z, bearing + Math.PI, steps);
          // The slack is wider than the 0.001 that `stepTo` itself allows when its pushes run out.
          expect(isFree(table, x, z, RADIUS - 0.01)).toBe(true);
        }
      }
    }
  });

  it('slides along a wall and stops in a corner', () => {
    const walls = [rectangle(0, 5, 10, 0.3), rectangle(5, 0, 0.3, 10)];
    // Twelve steps lead 1.27 along each axis. The wall's face is at 4.85, so z stops at 4.6 while
    // x goes on.
    const along = walk(walls, 0, 4, Math.PI / 4, 12);
    expect(along.x).toBeGreaterThan(1);
    expect(along.z).toBeCloseTo(5 - 0.15 - RADIUS);
    const corner = walk(walls, 0, 0, Math.PI / 4);
    expect(corner.x).toBeCloseTo(4.6);
    expect(corner.z).toBeCloseTo(4.6);
  });

  it('squeezes nobody into what stands at the edge of the room', () => {
    // The plant fills x from 4.2 to 5, right up to the bound. A push towards +x leaves the room,
    // and the pull back leads into the plant again, so the walker has to get clear of both.
    const plant = [disc(4.6, 0, 0.4)];
    const bounds = { x: 5, z: 5 };
    let at = { x: 5, z: -2 };
    for (let i = 0; i < 40; i++) at = stepTo(plant, at, { x: at.x + 0.05, z: at.z + 0.1 }, RADIUS, bounds);
    expect(isFree(plant, at.x, at.z, RADIUS - 0.01)).toBe(true);
    expect(at.x).toBeLessThanOrEqual(5);
  });

  it('lets nobody through a gap narrower than they are, and everybody out of a seat they stand in', () => {
    // The gap runs from -0.2 to 0.2, 0.4 wide, for somebody 0.5 wide.
    const gap = [rectangle(-1.2, 0, 2, 0.6), rectangle(1.2, 0, 2, 0.6)];
    expect(walk(gap, 0, -2, 0).z).toBeLessThan(0);
    // The first step aims at 0.16, inside the disc, and is pushed out to 0.75, its radius plus the
    // walker's; the next steps lead on from there.
    expect(walk([disc(0, 0, 0.5)], 0.01, 0, Math.PI / 2, 5).x).toBeGreaterThan(0.75);
  });
});

it('takes a room’s boxes as they stand, without those above people’s heads', () => {
  const colliders = new Group();
  const add = (height: number, y: number) => {
    const box = new Mesh(new BoxGeometry(2, height, 1));
    box.position.set(3, y, -1);
    box.rotation.y = Math.PI / 2;
    colliders.add(box);
  };
  add(0.7, 0.35);
  // Spans 2.05 to 2.55, wholly above the band's upper limit of 1.7, so it gives no block.
  add(0.5, 2.3);
  const blocks = floorBlocks(colliders);
  expect(blocks).toHaveLength(1);
  // Turned by a quarter, the box covers x 2.5 to 3.5 and z -2 to 0. Unturned it would cover x 2 to
  // 4 and z -1.5 to -0.5, and both answers would be the other way round.
  expect(isFree(blocks, 3, -1.9, 0.05)).toBe(false);
  expect(isFree(blocks, 3.9, -1, 0.05)).toBe(true);
});

it('keeps pets out of chairs, and out of walls towards the room', () => {
  const blocks = [disc(0, 0, 0.5), rectangle(-5, 0, 0.3, 10)];
  setPetObstacles(blocks.map((block) => boxAround(block, { x: 4.6, z: 4.6 })));
  const settle = (x: number) => {
    const at = new Vector3(x, 0, 0);
    pushOutOfObstacles(at);
    return at.x;
  };
  expect(settle(0.2)).toBeCloseTo(0.8);
  // The wall spans -5.15 to -4.85, so its outer side is the nearer one. As it passes the bound of
  // 4.6 it has no outer side, and the pet comes out at -4.85 + 0.3, with the same 0.3 of room as
  // at the chair.
  expect(settle(-5.1)).toBeCloseTo(-4.55);
});
