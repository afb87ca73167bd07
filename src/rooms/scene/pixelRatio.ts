const WARM_UP_MS = 6000;
const FRAMES = 60;
/** A page that was away or a machine that froze says nothing about drawing. */
const PAUSE_MS = 250;
/** So many in a row are no pause: the device is that slow. */
const PAUSES = 12;
const SLOW_MS = 42;
const LEAST = 0.75;
const STEP = 0.25;

/** Watches how long frames take; answers a lower ratio when the device can't keep up. It never rises again. */
export function createPixelRatio(start: number, now: number) {
  let ratio = start;
  let warmUntil = now + WARM_UP_MS;
  let sum = 0;
  let count = 0;
  let pauses = 0;
  const isSlow = (gap: number, time: number): boolean => {
    pauses = gap > PAUSE_MS && time >= warmUntil ? pauses + 1 : 0;
    if (gap > PAUSE_MS || time < warmUntil) {
      sum = count = 0;
      return pauses >= PAUSES;
    }
    sum += gap;
    if (++count < FRAMES) return false;
    const average = sum / count;
    sum = count = 0;
    return average > SLOW_MS;
  };
  return (gap: number, time: number): number | undefined => {
    if (!isSlow(gap, time) || ratio <= LEAST) return undefined;
    ratio = Math.max(LEAST, ratio - STEP);
    warmUntil = time + WARM_UP_MS;
    return ratio;
  };
}
