// @vitest-environment node
import { expect, it } from 'vitest';
import type { DenWall } from '../wire/den';
import { denRoomLayout } from './denRoomLayout';
import { makeItem } from './presets';
import { isWallBetween, sightWalls } from './walls';

it('seats turn with the furniture, and pets find a place on the sofa but none on chairs', () => {
  // The lamp has no seats and takes no number, so the sofa has 0 and 1 and the table 2 to 5.
  const items = [makeItem('floorLamp', 0, 0), makeItem('sofa', 2, 1, 1), makeItem('gameTable', -2, 0)];
  const layout = denRoomLayout({ items });
  expect(layout.seats).toHaveLength(6);
  // One quarter turn swaps the axes: 0.05 forward is added to x, and half a metre sideways to z.
  expect(layout.seats[0]).toEqual([2.05, 1.5]);
  expect(layout.heading(0)).toBeCloseTo(Math.PI / 2);
  expect(layout.heading(3)).toBeCloseTo(Math.PI);
  // No size is given, so the half size is 6, less 0.4.
  expect(layout.bounds).toEqual({ x: 5.6, z: 5.6 });
  expect(layout.petSurface?.(1)?.spots.map(({ seat }) => seat)).toEqual([0, 1]);
  expect(layout.petSurface?.(4)).toMatchObject({ width: 0.55, spots: [] });
});

it('hides what stands behind a wall, and not what is seen through a doorway or past its end', () => {
  const wall = { x1: -2, z1: 0, x2: 2, z2: 0 };
  // Looks straight along z through the wall's line, at the given x.
  const hides = (x: number, ...doorways: DenWall[]) =>
    isWallBetween({ walls: sightWalls([wall, ...doorways], new Set()) }, { x, z: -3 }, { x, z: 3 });
  const doorway = { x1: -1, z1: 0, x2: 1, z2: 0, door: true };
  expect([hides(0), hides(2.5)]).toEqual([true, false]);
  // The doorway lies on the solid wall's own line, so sightWalls has to open that wall from -1 to
  // 1; at 1.5 it still hides.
  expect([hides(0, doorway), hides(1.5, doorway)]).toEqual([false, true]);
});
