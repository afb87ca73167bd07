// @vitest-environment node
import { expect, test } from 'vitest';
import { layRow } from './layRow';

// For the last row, the span is 2.4 + 0.04 + 1.14 = 3.58. The first centre is -1.79 + 1.2 = -0.59,
// the second 0.65 + 0.57 = 1.22.
test.each([
  { people: 'nobody', radii: [], centres: [], span: 0 },
  { people: 'one', radii: [0.57], centres: [0], span: 1.14 },
  { people: 'three', radii: [0.57, 0.57, 0.57], centres: [-1.18, 0, 1.18], span: 3.5 },
  { people: 'two, one with a pet', radii: [1.2, 0.57], centres: [-0.59, 1.22], span: 3.58 },
])('stands for $people are centred side by side', ({ radii, centres, span }) => {
  const row = layRow(radii);
  // Adding 0 turns -0 into 0, which toEqual tells apart.
  expect(row.centres.map((centre) => Number(centre.toFixed(3)) + 0)).toEqual(centres);
  expect(row.span).toBeCloseTo(span);
});
