/** A new task of the page, also in a hidden tab, where timers wait a second. */
const nextTask = () =>
  new Promise<void>((done) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      done();
    };
    port2.postMessage(null);
  });

/** For long work in many steps: called between them, it lets the page draw and answer whenever it has waited long. */
export function createPauses(mostMs = 30) {
  let started = performance.now();
  return async (): Promise<void> => {
    if (performance.now() - started < mostMs) return;
    await nextTask();
    started = performance.now();
  };
}
