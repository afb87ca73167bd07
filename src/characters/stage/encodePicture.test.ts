// @vitest-environment node
import { expect, test } from 'vitest';
import { clearEdges } from './encodePicture';

test('a half covered white edge is white, not grey', () => {
  // Half the light of white, as a screen writes it.
  const pixels = Uint8Array.of(188, 188, 188, 128, 10, 20, 30, 255, 0, 0, 0, 0);
  clearEdges(pixels);
  expect(pixels[0]).toBeGreaterThan(252);
  expect([...pixels.slice(3)]).toEqual([128, 10, 20, 30, 255, 0, 0, 0, 0]);
});
