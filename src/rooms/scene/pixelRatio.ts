const WARM_UP_MS = 6000;
const FRAMES = 60;
/** A page that was away or a machine that froze says nothing about drawing. */
const PAUSE_MS = 250;
const SLOW_MS = 42;
const LEAST = 0.75;
const STEP = 0.25;

/** Watches how long frames take; answers a lower ratio when the device can't keep up. It never rises again. */
export function createPixelRatio(start: number, now: number) {
  let ratio = start;
  let warmUntil = now + WARM_UP_MS;
  let sum = 0;
  let count = 0;
  return (gap: number, time: number): number | undefined => {
    if (gap > PAUSE_MS || time < warmUntil) {
      sum = count = 0;
      return undefined;
    }
    sum += gap;
    if (++count < FRAMES) return undefined;
    const average = sum / count;
    sum = count = 0;
    if (average <= SLOW_MS || ratio <= LEAST) return undefined;
    ratio = Math.max(LEAST, ratio - STEP);
    warmUntil = time + WARM_UP_MS;
    return ratio;
  };
}
