// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { CAMPFIRE_SEATS, campfireGroundHeight } from './campfirePlaces';
import { cinemaFloorHeight } from './cinemaPlaces';
import { ROOM_LAYOUTS, type WorldTheme } from './roomLayouts';
import { startingPlace } from './startingPlace';
import { tableLayoutsForTheme, tableOfSeat } from './tableLayouts';

const themes = Object.keys(ROOM_LAYOUTS) as WorldTheme[];

describe('seats', () => {
  // Servers of an earlier version and every open client know seats by these numbers.
  it.each<[WorldTheme, number, number, number, number, number]>([
    ['Cinema', 0, -3.23, -3.14, 2.963, 1.4],
    ['Cinema', 11, 3.24, -1.31, -2.979, 1.7],
    ['Cinema', 47, 4.52, 2.11, -2.948, 2.3],
    ['Cinema', 50, 4.9, 10.6, Math.PI, 2.58],
    ['NightLounge', 12, -5.7, -7.4, 0, 0.55],
    ['GameRoom', 4, 0, -2.85, Math.PI, 0.85],
    ['GameRoom', 25, -10.6, -6.2, 2.18, 0.42],
    ['Campfire', 0, 3.71, 2.78, -2.21, 0.55],
    ['Campfire', 20, -15.3, -10.5, 0, 0.52],
    ['Campfire', 23, 13.5, -11.45, 0, 0.67],
    ['Campfire', 35, -1.35, -24.35, 0.83, 1.98],
    ['Campfire', 40, 0.55, -20.4, Math.PI, 2.15],
    ['Lounge', 13, 0, -8.5, Math.PI, 0.55],
  ])('of the %s: %i', (theme, seat, x, z, heading, height) => {
    const layout = ROOM_LAYOUTS[theme];
    expect(layout.seats[seat]).toEqual([x, z]);
    expect(Math.cos(layout.heading(seat) - heading)).toBeCloseTo(1, 3);
    expect(layout.height(seat)).toBeCloseTo(height);
  });

  it('are as many as people know', () => {
    expect(themes.map((theme) => ROOM_LAYOUTS[theme].seats.length)).toEqual([15, 24, 27, 41, 52]);
    expect(CAMPFIRE_SEATS.slice(5, 12)).toEqual([
      [1.67, -4.32],
      [-1.67, -4.32],
      [-2.65, -3.8],
      [-4.58, -0.71],
      [-4.62, 0.39],
      [-2.65, 3.8],
      [-1.67, 4.32],
    ]);
  });
});

it('raises the ground of the hill, the deck and the tiers', () => {
  expect([
    campfireGroundHeight(0, -19),
    campfireGroundHeight(0, -14),
    campfireGroundHeight(14.2, -12),
  ]).toEqual([1.6, 0, 0.2]);
  expect([cinemaFloorHeight(0, -12), cinemaFloorHeight(0, -7), cinemaFloorHeight(0, 13)]).toEqual([
    0, 0.3, 2.1,
  ]);
});

it('finds the table of a seat', () => {
  const tables = tableLayoutsForTheme('GameRoom');
  expect([10, 15, 3, null].map((seat) => tableOfSeat(tables, seat))).toEqual([0, 1, null, null]);
  expect(tableLayoutsForTheme('Campfire')[0]?.stools).toEqual([16, 17]);
});

it.each(themes)('gives nine people of the %s a free place each', (theme) => {
  const people: { x: number; z: number }[] = [];
  for (let i = 0; i < 9; i++) people.push(startingPlace(theme, people));
  const { seats, bounds } = ROOM_LAYOUTS[theme];
  for (const [i, { x, z }] of people.entries()) {
    expect(Math.abs(x) < bounds.x && Math.abs(z) < bounds.z).toBe(true);
    const others = [
      ...people.filter((_, other) => other !== i),
      ...seats.map(([sx, sz]) => ({ x: sx, z: sz })),
    ];
    expect(Math.min(...others.map((other) => Math.hypot(other.x - x, other.z - z)))).toBeGreaterThan(0.77);
  }
});
