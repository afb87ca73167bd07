// @vitest-environment node
import { expect, it, vi } from 'vitest';
import { createPaces } from './paces';

it('keeps each pace on average however pictures fall, and forgives a page that slept', () => {
  vi.spyOn(performance, 'now').mockReturnValue(0);
  const paces = createPaces();
  const steps: number[] = [];
  paces.every(
    () => 50,
    (seconds) => steps.push(seconds),
  );
  for (let now = 33; now <= 1000; now += 33) paces.update(now);
  expect(steps.length).toBeGreaterThanOrEqual(19);
  expect(steps.every((seconds) => seconds === 0.05)).toBe(true);
  paces.update(60_000);
  paces.update(60_010);
  expect(steps.at(-1)).toBe(1);
});
