// @vitest-environment node
import { expect, it } from 'vitest';
import { createPixelRatio } from './pixelRatio';

// With gaps of 50 ms, 60 frames after the warm-up end at 8950 ms; with 400 ms, the twelfth long
// gap comes at 10400 ms. Each step starts a new warm-up.
it.each([
  { name: 'slow', gap: 50, seconds: [9, 18] },
  { name: 'very slow', gap: 400, seconds: [10, 21] },
])('draws coarser on a $name device, step by step down to a limit', ({ gap, seconds }) => {
  const watch = createPixelRatio(1.25, 0);
  const ratios: [second: number, ratio: number][] = [];
  for (let time = 0; time < 60_000; time += gap) {
    const ratio = watch(gap, time);
    if (ratio) ratios.push([Math.round(time / 1000), ratio]);
  }
  expect(ratios).toEqual([
    [seconds[0], 1],
    [seconds[1], 0.75],
  ]);
});

it('takes a hidden page for no slow one', () => {
  const watch = createPixelRatio(1, 0);
  // Every fiftieth gap is a long one. It empties the running sum, and the short gap after it
  // clears the count of pauses.
  for (let i = 0; i < 200; i++) expect(watch(i % 50 ? 33 : 4000, 10_000 + i * 100)).toBeUndefined();
});
