/** Looping animations cost processor time; nobody sees them in a window left for this long. */
const PAUSE_AFTER_BLUR_MS = 10_000;

type MotionPreference = 'system' | 'reduce';

const listeners = new Set<() => void>();

/** Told about both pauses and changes of reduced motion. */
export function onQuietMotionChange(listener: () => void): () => void {
  listeners.add(listener);
  // The set holds a function once, however often it is added, so one removal ends all its
  // registrations.
  return () => void listeners.delete(listener);
}

function tellListeners(): void {
  for (const listener of listeners) listener();
}

let preference: MotionPreference = 'system';
let reduced = false;
/**
 * Stays undefined where `matchMedia` is missing; the preference then decides alone.
 */
const systemQuery = window.matchMedia?.('(prefers-reduced-motion: reduce)');

export function isReducedMotion(): boolean {
  return reduced;
}

export function setMotionPreference(next: MotionPreference): void {
  preference = next;
  evaluateReducedMotion();
}

function evaluateReducedMotion(): void {
  const next = preference === 'reduce' || !!systemQuery?.matches;
  // Going from 'reduce' to 'system' while the system itself asks for less motion keeps the result
  // true, so nobody is told.
  if (next === reduced) return;
  reduced = next;
  if (reduced) document.documentElement.dataset.motion = 'reduce';
  else delete document.documentElement.dataset.motion;
  tellListeners();
}

systemQuery?.addEventListener('change', evaluateReducedMotion);
evaluateReducedMotion();

let paused = false;
/**
 * Only what was paused here, so that focus does not start animations that something else had
 * paused.
 */
let pausedAnimations: Animation[] = [];

export function isMotionPaused(): boolean {
  return paused;
}

function setMotionPaused(next: boolean): void {
  // Keeps a second pause from overwriting the list with one that lacks the animations already
  // paused.
  if (next === paused) return;
  paused = next;
  if (paused) {
    pausedAnimations = (document.getAnimations?.() ?? []).filter(isEndless);
    for (const animation of pausedAnimations) animation.pause();
  } else {
    for (const animation of pausedAnimations) resume(animation);
    pausedAnimations = [];
  }
  tellListeners();
}

function isEndless(animation: Animation): boolean {
  return animation.playState === 'running' && animation.effect?.getTiming().iterations === Infinity;
}

function resume(animation: Animation): void {
  // One animation that throws must not leave the rest paused or the listeners untold.
  try {
    animation.play();
  } catch {
    // Its element has gone meanwhile.
  }
}

/** Runs for the page's life. */
export function startBlurPause(): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  window.addEventListener('blur', () => {
    clearTimeout(timer);
    timer = setTimeout(() => setMotionPaused(true), PAUSE_AFTER_BLUR_MS);
  });
  window.addEventListener('focus', () => {
    // Without this, a countdown begun at blur would pause a window that is in use again.
    clearTimeout(timer);
    setMotionPaused(false);
  });
}
