/*
 * Pins the fire's gain beside it, at 42 metres where the falloff ends, and beyond.
 */
import { expect, it } from 'vitest';
import { fireGain } from './createRoomSounds';

it('the fire swells on the way to it, and is faint from afar', () => {
  expect([0, 42, 90].map(fireGain)).toEqual([1.6500000000000001, 0.05, 0.05]);
});
