/** Ticks at an even pace, also while the page is hidden. Returns the way to stop. */
export function startTicker(everyMs: number, tick: () => void): () => void {
  let timer: ReturnType<typeof setInterval> | undefined;
  const useOwnTimer = () => {
    timer ??= setInterval(tick, everyMs);
  };

  let worker: Worker | undefined;
  try {
    worker = new Worker(new URL('./ticker.worker.ts', import.meta.url), { type: 'module' });
    worker.onmessage = tick;
    // Its file could not be loaded.
    worker.onerror = useOwnTimer;
    worker.postMessage(everyMs);
  } catch {
    useOwnTimer();
  }

  return () => {
    if (worker) {
      worker.onerror = null;
      worker.onmessage = null;
      worker.terminate();
    }
    clearInterval(timer);
  };
}
