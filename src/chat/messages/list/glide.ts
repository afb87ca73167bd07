const GLIDE_MS = 320;

/** The way that a smooth scroll still has to go: from a distance down to nothing. */
export interface Glide {
  fromPx: number;
  startedAt: number;
}

export function glideLeft({ fromPx, startedAt }: Glide, now: number): number {
  const left = 1 - Math.min(1, (now - startedAt) / GLIDE_MS);
  return fromPx * left ** 3;
}

export const isMotionReduced = (): boolean =>
  document.documentElement.dataset.motion === 'reduce' ||
  matchMedia('(prefers-reduced-motion: reduce)').matches;
