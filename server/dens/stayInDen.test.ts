// @vitest-environment node
import { expect, test } from 'vitest';
import { denSeats } from '@/core/den/denSeats';
import { defaultDen, makeItem } from '@/core/den/presets';
import type { DenItem } from '@/core/wire/den';
import { stayInDen } from './stayInDen';

const [plant, chair, sofa] = [makeItem('plant', 4, 4), makeItem('armchair', -3, 0), makeItem('sofa', 2, 0)];
const den = (...items: DenItem[]) => ({ ...defaultDen(), items });
const before = den(chair, plant, sofa);
const seatPose = (items: DenItem[], seat: number) => {
  const { x = 0, z = 0, heading = 0 } = denSeats({ items })[seat] ?? {};
  return { x, z, heading, seat };
};
/**
 * The chair has one seat and the plant none, so in `before` seat 0 is the chair and seat 2 the
 * second place on the sofa.
 */
const [onChair, onSofa] = [seatPose(before.items, 0), seatPose(before.items, 2)];
const standing = { x: -1, z: 3, heading: 1, seat: null };
/**
 * With the type kept, one sofa is gone and one has come, so `stayInDen` pairs them and the sitter
 * moves along.
 */
const movedSofa = { ...sofa, x: 1, z: -2, rot: 1 };

test.each([
  ['a chair came elsewhere', onSofa, den(...before.items, makeItem('armchair', -3, 4)), onSofa],
  ['the seat has another number', onSofa, den(plant, sofa), { ...onSofa, seat: 1 }],
  ['the sofa was moved', onSofa, den(chair, plant, movedSofa), seatPose([chair, movedSofa], 2)],
  ['a chair came while one stands', standing, den(...before.items, makeItem('armchair', 1, 4)), standing],
])('people stay where they are when %s', (_, pose, now, stays) => {
  expect(stayInDen(before, now, pose, [])).toEqual(stays);
});

test.each([
  ['their chair is gone', onChair, den(plant, sofa)],
  ['a sofa stands there now', standing, den(...before.items, makeItem('sofa', standing.x, standing.z))],
])('people stand up close by when %s', (_, pose, now) => {
  // If no place came back, 9, 9 would lie far beyond the distance allowed below.
  const { x = 9, z = 9, seat } = stayInDen(before, now, pose, []) ?? {};
  expect(seat).toBeNull();
  expect(Math.hypot(x - pose.x, z - pose.z)).toBeLessThan(1.5);
});

test('people leave a doorway that is taken out of its wall', () => {
  const wall = { x1: -6, z1: standing.z, x2: 6, z2: standing.z };
  // The doorway spans x -2 to 0, with the standing person at -1, in its middle.
  const opened = { ...before, walls: [wall, { ...wall, x1: -2, x2: 0, door: true }] };
  expect(stayInDen(opened, opened, standing, [])).toEqual(standing);
  // Without the door the wall closes from -6 to 6 and counts as new, so stepping aside along it is
  // not enough: z has to change.
  expect(stayInDen(opened, { ...before, walls: [wall] }, standing, [])?.z).not.toBe(standing.z);
});
