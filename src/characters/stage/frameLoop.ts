import { isMotionPaused, onQuietMotionChange } from '@/core/presence/quietMotion';

interface FrameLoopOptions {
  /** The least time between two drawn frames; asked again for each. */
  spacingMs: () => number;
  /** Seconds. After a pause or a hitch, figures go on from where they were and don't jump. */
  longestStep: number;
  draw: (dt: number) => void;
  onRunning?: (running: boolean) => void;
}

/** Draws again and again while anybody can see it: not in a hidden page, a window left alone, or a paused view. */
export function createFrameLoop({ spacingMs, longestStep, draw, onRunning }: FrameLoopOptions) {
  let paused = false;
  let disposed = false;
  let pending = 0;
  let lastAt = 0;
  let wasRunning = false;

  const isRunning = () => !paused && !disposed && !document.hidden && !isMotionPaused();

  function frame(now: number) {
    pending = requestAnimationFrame(frame);
    if (now - lastAt < spacingMs()) return;
    const dt = Math.min(longestStep, Math.max(0, (now - lastAt) / 1000));
    lastAt = now;
    draw(dt);
  }

  function startOrStop() {
    const running = isRunning();
    if (running !== wasRunning) {
      cancelAnimationFrame(pending);
      lastAt = performance.now();
      pending = running ? requestAnimationFrame(frame) : 0;
    }
    wasRunning = running;
    onRunning?.(running);
  }

  document.addEventListener('visibilitychange', startOrStop);
  const forgetMotion = onQuietMotionChange(startOrStop);
  startOrStop();

  return {
    isRunning,
    /** Shows a change also while nothing moves. */
    redraw() {
      if (isRunning() || disposed || document.hidden) return;
      cancelAnimationFrame(pending);
      pending = requestAnimationFrame(() => {
        pending = 0;
        draw(0);
      });
    },
    setPaused(next: boolean) {
      paused = next;
      startOrStop();
    },
    dispose() {
      disposed = true;
      cancelAnimationFrame(pending);
      document.removeEventListener('visibilitychange', startOrStop);
      forgetMotion();
    },
  };
}
