import type { MotionSample } from './sceneSession';

const WINDOW_MS = 1500;

/** Keeps the last moments of somebody's way, so that it can be shown evenly though it arrives in bursts. */
export function pushMotionSample(samples: MotionSample[], sample: MotionSample): void {
  const last = samples.at(-1);
  const t = last && last.t >= sample.t ? last.t + 1 : sample.t;
  samples.push({ ...sample, t });
  while (samples.length > 2 && (samples[1] as MotionSample).t < t - WINDOW_MS) samples.shift();
}

/** Turns the shorter way round. */
export const blendAngle = (from: number, to: number, share: number): number =>
  from + Math.atan2(Math.sin(to - from), Math.cos(to - from)) * share;

/** Where somebody was at that time. */
export function sampleMotion(samples: readonly MotionSample[], time: number): MotionSample | undefined {
  const first = samples[0];
  const last = samples.at(-1);
  if (!first || !last) return undefined;
  if (time <= first.t) return first;
  if (time >= last.t) return last;
  let at = samples.length - 2;
  while ((samples[at] as MotionSample).t > time) at--;
  const [a, b] = [samples[at], samples[at + 1]] as [MotionSample, MotionSample];
  const share = (time - a.t) / Math.max(1, b.t - a.t);
  return {
    t: time,
    x: a.x + (b.x - a.x) * share,
    z: a.z + (b.z - a.z) * share,
    heading: blendAngle(a.heading, b.heading, share),
  };
}

const SPEED_WINDOW_MS = 150;

/** Metres per second on the way up to that time. */
export function motionSpeed(samples: readonly MotionSample[], time: number): number {
  const from = time - SPEED_WINDOW_MS;
  const between = samples.filter(({ t }) => t > from && t < time);
  const way = [sampleMotion(samples, from), ...between, sampleMotion(samples, time)];
  let length = 0;
  for (let i = 1; i < way.length; i++) {
    const [a, b] = [way[i - 1], way[i]];
    if (a && b) length += Math.hypot(b.x - a.x, b.z - a.z);
  }
  return (length / SPEED_WINDOW_MS) * 1000;
}
