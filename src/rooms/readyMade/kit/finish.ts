import { Color, type Material } from 'three';
import type { Finish } from '@/rooms/three/finishes';

/** What a piece is made of. It picks the grain that is multiplied with the piece's colour. */
export type BakedFinish = Extract<Finish, 'soft' | 'wood' | 'metal' | 'plain'>;

/** Metres that one tile of each grain covers. */
export const FINISH_METRES: Record<BakedFinish, number> = { soft: 0.4, wood: 1, metal: 1, plain: 1 };

/** Builders give only colours; soft pieces are marked rough, and brown hard ones are taken for wood. */
export function guessFinish(colour: string, rough: boolean, glow: boolean): BakedFinish {
  if (glow) return 'plain';
  if (rough) return 'soft';
  const { h, s, l } = new Color(colour).getHSL({ h: 0, s: 0, l: 0 }, 'srgb');
  return h > 0.03 && h < 0.14 && s > 0.14 && l > 0.12 && l < 0.74 ? 'wood' : 'plain';
}

/** Brass, gold and steel have to be named: by colour alone they pass for wood. */
export function polish(...materials: Material[]): void {
  for (const material of materials) material.userData.finish = 'metal';
}

export const finishOf = (material: Material): BakedFinish | undefined => material.userData.finish;
