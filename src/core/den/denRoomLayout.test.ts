import { describe, expect, it } from 'vitest';
import { isWallBetween } from './denPlaces';
import { denRoomLayout } from './denRoomLayout';

const sofa = {
  w: 2.2,
  d: 0.9,
  seats: [
    [-0.7, 0.1],
    [0, 0.1],
    [0.7, 0.1],
  ] as const,
};
const corner = {
  w: 1,
  d: 1,
  seats: [
    [0, 0],
    [0.5, 0],
  ] as const,
  seatHeadings: [0, 1],
  seatHeight: 0.4,
};
const lamp = { w: 0.4, d: 0.4 };

describe('the seats of a Den', () => {
  const layout = denRoomLayout(
    {
      items: [
        { type: 'lamp', x: 0, z: 0, rot: 0 },
        { type: 'sofa', x: 2, z: 1, rot: 1 },
        { type: 'corner', x: -2, z: 0, rot: 0 },
      ],
    },
    { sofa, corner, lamp },
  );

  it('are numbered along the furniture and turn with it', () => {
    expect(layout.seats).toHaveLength(5);
    expect(layout.seats[0]).toEqual([2.1, 1.7]);
    expect(layout.heading(0)).toBeCloseTo(Math.PI / 2);
    expect([layout.heading(4), layout.height(4)]).toEqual([1, 0.4]);
    expect(layout.bounds).toEqual({ x: 5.6, z: 5.6 });
  });

  it('leave pets a place on the sofa, and none on chairs', () => {
    expect(layout.petSurface?.(1)?.spots.map(({ seat }) => seat)).toEqual([0, 1, 2]);
    expect(layout.petSurface?.(4)).toMatchObject({ width: 0.55, spots: [] });
  });
});

it('hides what stands behind a wall, and not what is seen through a doorway or past its end', () => {
  const wall = { x1: -2, z1: 0, x2: 2, z2: 0 };
  const seen = (x: number, door = false) =>
    isWallBetween({ walls: [{ ...wall, door }], items: [] }, { x, z: -3 }, { x, z: 3 });
  expect([seen(0), seen(0, true), seen(2.5)]).toEqual([true, false, false]);
});
