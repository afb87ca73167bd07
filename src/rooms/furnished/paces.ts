/** Seconds since the last step, and of the page's clock. */
type Step = (seconds: number, time: number) => void;

/** A page that slept goes on where it stopped. */
const LONGEST_STEP = 1;

/**
 * Calls each step at its own pace, however often pictures are drawn: what moves slowly costs little, and nothing moves
 * while nobody looks.
 */
export function createPaces() {
  const steps: { pace: () => number; step: Step; last: number }[] = [];
  return {
    /** `pace` is milliseconds; it may change. */
    every: (pace: () => number, step: Step) => void steps.push({ pace, step, last: performance.now() }),
    update(now: number) {
      for (const entry of steps) {
        const since = now - entry.last;
        const pace = entry.pace();
        if (since < pace) continue;
        // Pictures seldom fall on a step: the rest counts for the next one.
        entry.last = since < 2 * pace ? entry.last + pace : now;
        const seconds = (pace && since < 2 * pace ? pace : since) / 1000;
        entry.step(Math.min(LONGEST_STEP, Math.max(0, seconds)), now / 1000);
      }
    },
  };
}
