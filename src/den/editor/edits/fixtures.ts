/*
 * Both moves turn a floor point into a permitted place and compare it with the current one, giving
 * back the same document if nothing changed, so that the store records no edit.
 */
import { denHalfSize, denPendant, denTvPlacement, itemLimit } from '@/core/den/denParts';
import { placeDenItem, snapToGrid } from '@/core/den/placement';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenLayout } from '@/core/wire/den';

/** The television hangs on the nearest outer wall, never on one inside. */
export function moveTv(den: DenLayout, point: FloorPoint): DenLayout {
  const { x, z, rot } = placeDenItem('tv', point.x, point.z, 0, denHalfSize(den));
  const now = denTvPlacement(den);
  return now.x === x && now.z === z && now.rot === rot ? den : { ...den, tv: { x, z, rot } };
}

export function moveLamp(den: DenLayout, point: FloorPoint): DenLayout {
  const limit = itemLimit(denHalfSize(den));
  const [x, z] = [snapToGrid(point.x, limit), snapToGrid(point.z, limit)];
  const now = denPendant(den);
  // Spreading `now` keeps whatever else the pendant holds.
  return now.x === x && now.z === z ? den : { ...den, pendant: { ...now, x, z } };
}
