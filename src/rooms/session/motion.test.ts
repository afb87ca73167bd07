// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { motionSpeed, pushMotionSample, sampleMotion } from './motion';
import type { MotionSample } from './sceneSession';

/**
 * Goes through `pushMotionSample`, so its rules for equal times and old samples apply to every
 * track built here.
 */
const walk = (...points: [t: number, x: number, heading?: number][]): MotionSample[] => {
  const samples: MotionSample[] = [];
  for (const [t, x, heading = 0] of points) pushMotionSample(samples, { t, x, z: 0, heading });
  return samples;
};

describe('the way of an avatar', () => {
  it('is followed between what arrived, and ends where the last word put it', () => {
    const samples = walk([0, 0], [100, 1], [300, 2]);
    expect(sampleMotion([], 0)).toBeUndefined();
    // 200 is halfway from 100 to 300, hence 1.5; times outside the track get its first or last
    // place.
    expect([-50, 50, 200, 900].map((time) => sampleMotion(samples, time)?.x)).toEqual([0, 0.5, 1.5, 2]);
  });

  it('turns the shorter way round', () => {
    // Straight from 3.1 to -3.1 would be a turn of 6.2; across π it is about 0.083, with π in the
    // middle.
    const heading = sampleMotion(walk([0, 0, 3.1], [100, 0, -3.1]), 50)?.heading;
    expect(heading).toBeCloseTo(Math.PI);
  });

  it('orders places of one moment, and forgets old ones but never the last two', () => {
    expect(walk([5, 0], [5, 1]).map(({ t }) => t)).toEqual([5, 6]);
    // At 9000 the window starts at 7500, yet 5000 stays as one of the last two.
    expect(walk([0, 0], [10, 1], [5000, 2], [9000, 3]).map(({ t }) => t)).toEqual([5000, 9000]);
  });

  it('has the speed of the last moment', () => {
    const samples = walk([0, 0], [100, 0.3], [200, 0.6]);
    // From 50 to 200 ms, x goes from 0.15 to 0.6: 0.45 metres in 150 ms. The window before 400
    // lies wholly after the last sample.
    expect(motionSpeed(samples, 200)).toBeCloseTo(3);
    expect(motionSpeed(samples, 400)).toBe(0);
  });
});
