/*
 * Checks how far one crown of leaves lets a camera stand off that looks from five metres away.
 */
import { Sphere, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { clearDistance } from './holdBack';

// The crown at 3 is met at 2, and the gap of 0.2 leaves 1.8. At 1.5 only 0.3 would remain, so the
// least distance of 1.2 holds.
test.each([
  ['behind the camera', [0, 0, 8], 5],
  ['round the camera', [0, 0, 5], 3.8],
  ['between it and the person', [0, 0, 3], 1.8],
  ['beside the line of sight', [3, 0, 3], 5],
  ['round the person, who must stay in the picture', [0, 0, 0.5], 5],
  ['right behind the person', [0, 0, 1.5], 1.2],
] as const)('a crown %s leaves the camera this far off', (_, at, far) => {
  const crown = new Sphere(new Vector3(...at), 1);
  expect(clearDistance([crown], new Vector3(), new Vector3(0, 0, 5))).toBeCloseTo(far);
});
