// @vitest-environment node
import { expect, it } from 'vitest';
import { denRoomLayout } from './denRoomLayout';
import { makeItem } from './presets';
import { isWallBetween } from './walls';

it('seats turn with the furniture, and pets find a place on the sofa but none on chairs', () => {
  const items = [makeItem('floorLamp', 0, 0), makeItem('sofa', 2, 1, 1), makeItem('gameTable', -2, 0)];
  const layout = denRoomLayout({ items });
  expect(layout.seats).toHaveLength(6);
  expect(layout.seats[0]).toEqual([2.05, 1.5]);
  expect(layout.heading(0)).toBeCloseTo(Math.PI / 2);
  expect(layout.heading(3)).toBeCloseTo(Math.PI);
  expect(layout.bounds).toEqual({ x: 5.6, z: 5.6 });
  expect(layout.petSurface?.(1)?.spots.map(({ seat }) => seat)).toEqual([0, 1]);
  expect(layout.petSurface?.(4)).toMatchObject({ width: 0.55, spots: [] });
});

it('hides what stands behind a wall, and not what is seen through a doorway or past its end', () => {
  const wall = { x1: -2, z1: 0, x2: 2, z2: 0 };
  const seen = (x: number, door = false) =>
    isWallBetween({ walls: [{ ...wall, door }] }, { x, z: -3 }, { x, z: 3 });
  expect([seen(0), seen(0, true), seen(2.5)]).toEqual([true, false, false]);
});
