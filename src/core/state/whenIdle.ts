/** Lets what is still arriving, and what somebody is about to do, go first. */
const SETTLE_MS = 400;
/** A page that never rests gets to it all the same. */
const LATEST_MS = 4000;

/** Does what nobody waits for once the page has nothing else to do. Returns the way to call it off. */
export function whenIdle(job: () => void): () => void {
  let idle = 0;
  const timer = setTimeout(() => {
    // Safari has no such call.
    if (!window.requestIdleCallback) return job();
    idle = window.requestIdleCallback(job, { timeout: LATEST_MS });
  }, SETTLE_MS);
  return () => {
    clearTimeout(timer);
    if (idle) window.cancelIdleCallback(idle);
  };
}
