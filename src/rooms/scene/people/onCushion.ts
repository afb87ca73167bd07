import type { SeatLayout } from '@/core/rooms/seatLayout';

/** Of a seated figure, above its origin. */
const HIPS = 0.09;
/** Until the figure is there. */
const USUAL_DROP = 0.8;
/** Half of a shin, in thighs. */
const SHIN = 0.18;
const SINKS_IN = 0.1;

/**
 * How far forward and up from a seat's point a figure sits, so that its shins hang over the edge. `drop` is how much lower
 * its hips are than when it stands: it tells how long its legs are.
 */
export function onCushion(layout: SeatLayout, seat: number, drop = USUAL_DROP) {
  const cushion = layout.cushion?.(seat);
  if (!cushion) return { ahead: 0, up: 0 };
  const knee = (drop + HIPS) / 2 - 0.03;
  return {
    ahead: Math.max(0, cushion.front - (1 - SHIN) * knee),
    up: Math.max(0, cushion.top - SINKS_IN),
  };
}
