import { expect, it } from 'vitest';
import { createPixelRatio } from './pixelRatio';

it('draws coarser on a slow device, step by step down to a limit', () => {
  const watch = createPixelRatio(1.25, 0);
  const ratios: [second: number, ratio: number][] = [];
  for (let time = 0; time < 60_000; time += 50) {
    const ratio = watch(50, time);
    if (ratio) ratios.push([Math.round(time / 1000), ratio]);
  }
  expect(ratios).toEqual([
    [9, 1],
    [18, 0.75],
  ]);
});

it('takes a hidden page for no slow one', () => {
  const watch = createPixelRatio(1, 0);
  for (let i = 0; i < 200; i++) expect(watch(i % 50 ? 33 : 4000, 10_000 + i * 100)).toBeUndefined();
});
