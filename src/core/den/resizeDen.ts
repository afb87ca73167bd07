import type { DenItem, DenLayout } from '@/core/wire/den';
import { denHalfSize, denPendant, denTvPlacement, denWindows, itemLimit, limitOf } from './denParts';
import { kindOf } from './itemCatalog';
import { footprintOf, outerWallDistance, wallAlongLimit } from './placement';
import { pendantInvalid, wallInvalid, windowsInvalid } from './validateDen';
import { mountedWallIndex } from './walls';

/** A Den of another size, or the names of what would not fit. What hangs on the outer walls moves along with them. */
export function resizeDen(den: DenLayout, size: number): { data: DenLayout } | { blocked: string[] } {
  const half = size / 2;
  const isShrinking = half < denHalfSize(den);
  const blocked: string[] = [];

  function withWall<T extends Pick<DenItem, 'x' | 'z' | 'rot'>>(thing: T, type: string, label: string): T {
    const { w = 0, d = 0 } = footprintOf(type) ?? {};
    const along = thing.rot % 2 ? thing.z : thing.x;
    if (isShrinking && Math.abs(along) > wallAlongLimit(half, w)) {
      blocked.push(label);
      return thing;
    }
    const far = outerWallDistance(half, d);
    const place = thing.rot === 0 || thing.rot === 1 ? -far : far;
    return { ...thing, ...(thing.rot % 2 ? { x: place } : { z: place }) };
  }

  const items = den.items.map((item) => {
    const kind = kindOf(item.type);
    const label = kind?.label ?? item.type;
    const hangsInside = mountedWallIndex(item, den.walls) >= 0;
    if (kind?.wall && !hangsInside) return withWall(item, item.type, label);
    const limit = hangsInside ? itemLimit(half) : limitOf(item.type, half);
    if (isShrinking && Math.max(Math.abs(item.x), Math.abs(item.z)) > limit) blocked.push(label);
    return item;
  });
  const tv = withWall(denTvPlacement(den), 'tv', 'TV');
  if (isShrinking) {
    if ((den.walls ?? []).some((wall) => wallInvalid(wall, half))) blocked.push('Wall');
    if (windowsInvalid(denWindows(den), half)) blocked.push('Window');
    if (pendantInvalid(denPendant(den), half)) blocked.push('Hanging lamp');
  }
  return blocked.length ? { blocked } : { data: { ...den, size, items, tv } };
}
