import { CanvasTexture, SRGBColorSpace } from 'three';
import type { Disposable } from '@/core/three/assets';
import { canvasOf, type Paint } from '@/core/three/paint';
import type { DenTools } from './types';

const things = new Map<string, { thing: Disposable; holders: number }>();

/**
 * Something that the next room goes on using. While somebody decorates, each edit builds the room anew: what was
 * painted or loaded stays, and is freed when no room shows it any more. `isWanted` tells late loads whether one does.
 */
export function kept<T extends Disposable>(
  { track }: Pick<DenTools, 'track'>,
  key: string,
  make: (isWanted: () => boolean) => T,
): T {
  const held = things.get(key) ?? { thing: { dispose() {} }, holders: 0 };
  if (!things.has(key)) {
    held.thing = make(() => held.holders > 0);
    things.set(key, held);
  }
  held.holders++;
  track({
    dispose() {
      held.holders--;
      if (held.holders) return;
      things.delete(key);
      held.thing.dispose();
    },
  });
  return held.thing as T;
}

/** A picture that is painted once, however often the room is built. */
export const keptPicture = (
  den: Pick<DenTools, 'track'>,
  key: string,
  width: number,
  height: number,
  paint: Paint,
): CanvasTexture =>
  kept(den, `${key} ${width} ${height}`, () => {
    const texture = new CanvasTexture(canvasOf(width, height, paint));
    texture.colorSpace = SRGBColorSpace;
    texture.anisotropy = 8;
    return texture;
  });
