// @vitest-environment node
import { describe, expect, it } from 'vitest';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenLayout } from '@/core/wire/den';
import { denStartingPlace } from './denStartingPlace';
import { DEN_PRESETS, defaultDen, makeItem } from './presets';

const den = (change: Partial<DenLayout>): DenLayout => ({ ...defaultDen(), items: [], ...change });

/** Degrees off the middle of the first picture, and metres away. */
function seen(from: FloorPoint & { heading: number }, { x, z }: FloorPoint) {
  // A heading of 0 looks along +z and Math.PI / 2 along +x, hence atan2 with x first.
  const turn = Math.atan2(x - from.x, z - from.z) - from.heading;
  // Sine and cosine bring the turn back to between -180 and 180 degrees, so that 350 degrees
  // counts as 10 off the middle.
  const off = Math.abs(Math.atan2(Math.sin(turn), Math.cos(turn))) * (180 / Math.PI);
  return { off, away: Math.hypot(x - from.x, z - from.z) };
}

describe('who comes into a Den', () => {
  it.each(Object.entries(DEN_PRESETS))('sees the heart of %s', (_, { data }) => {
    const start = denStartingPlace(data, []);
    const items: DenLayout['items'] = data.items;
    const heart = items.find(({ type }) => ['fireplace', 'rugRect', 'rugRound', 'armchair'].includes(type));
    expect(seen(start, heart as FloorPoint).off).toBeLessThan(40);
    // A sofa may be near or in the middle of the picture, but not both: within 35 degrees it has
    // to be over 2 metres away.
    for (const piece of items.filter(({ type }) => type === 'sofa')) {
      const { off, away } = seen(start, piece);
      expect(off > 35 || away > 2).toBe(true);
    }
  });

  it('looks at the side of an inner wall where something stands', () => {
    const walls = [{ x1: -6, z1: 0, x2: 6, z2: 0 }];
    for (const side of [-1, 1]) {
      // The wall runs along z = 0, so multiplying z by the side makes one check serve for both
      // halves of the room.
      const floor = makeItem('discoFloor', 0, 3 * side);
      const start = denStartingPlace(den({ walls, items: [floor] }), []);
      expect(start.z * side).toBeGreaterThan(0);
      expect(seen(start, floor).off).toBeLessThan(40);
    }
  });

  it('prefers a group to a fire that burns alone', () => {
    const group = [
      makeItem('fishTank', 5, 0, 3),
      makeItem('jukebox', 5.3, -3, 3),
      makeItem('arcade', 5.3, 3, 3),
      makeItem('bookshelf', 4, -5.7),
    ];
    const start = denStartingPlace(den({ items: [makeItem('fireplace', -5.6, 0, 1), ...group] }), []);
    expect(group.filter((piece) => seen(start, piece).off < 42).length).toBeGreaterThan(1);
  });

  it('stands apart from others, also where little room is left', () => {
    const people: FloorPoint[] = [];
    for (let n = 0; n < 12; n++) {
      const next = denStartingPlace(defaultDen(), people);
      // 0.9 is twice the room kept around each person.
      for (const other of people) expect(seen(next, other).away).toBeGreaterThan(0.9);
      people.push(next);
    }
    // Rows of kitchen islands with one narrow way between them, off every line of the coarse search.
    const items = [-5, -3.5, -2, -0.5, 1, 3.6, 5.1].flatMap((x) =>
      Array.from({ length: 9 }, (_, n) => makeItem('kitchenIsland', x, n * 1.4 - 5.6)),
    );
    // The islands at 1 and 3.6 reach to 1.8 and 2.8. With 0.45 metres kept free on both sides,
    // only x from 2.25 to 2.35 remains, and the close search has a line at 2.333.
    const { x } = denStartingPlace(den({ items }), []);
    expect(x).toBeCloseTo(2.33);
  });
});
