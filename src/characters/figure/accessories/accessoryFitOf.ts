import { type AccessoryFit, BASE_MODELS, STYLIZED_LOOKS } from '@/core/characters/figureOptions';
import type { Vec3 } from '@/core/three/vec3';
import type { Appearance } from '@/core/wire/characters';

/** Studio figures share one head. In the measures of their models. */
const STUDIO_HAT = { y: 0.147, z: -0.012, radius: 0.174 };
/** Short hair is the thickest. */
const STUDIO_HAT_OVER_SHORT_HAIR = { ...STUDIO_HAT, radius: 0.188 };
const STUDIO_GLASSES = { y: 0.1, z: 0.013, radius: 0.133 };

const studioFrame = ({ y, z, radius }: typeof STUDIO_HAT, scale: number): AccessoryFit['headFrame'] => ({
  offset: [0, y * scale, z * scale],
  radius: radius * scale,
});

/** Children are rounder than grown-ups for the same distance from chest to head. */
const CHILD_GIRTH: Vec3 = [1.2, 1, 1.4];
const USUAL_GIRTH: Vec3 = [1, 1, 1];
const WIDE_LOOKS: Readonly<Record<string, Vec3>> = { blob: [1.5, 1, 1.7] };

/** By how much to stretch what is worn on back and neck. */
export function girthOf({ family, look }: Appearance): Vec3 {
  if (family === 'cute') return CHILD_GIRTH;
  const file = family === 'anime' ? STYLIZED_LOOKS.anime[look]?.file : undefined;
  return WIDE_LOOKS[file ?? ''] ?? USUAL_GIRTH;
}

/** Where hats and glasses sit. `scale` is how much larger than in its file a figure's model is shown. */
export function accessoryFitOf({ family, body, head, look }: Appearance, scale: number) {
  if (family === 'studio') {
    const isShort = head === 0 || head === 3;
    return {
      headFrame: studioFrame(isShort ? STUDIO_HAT_OVER_SHORT_HAIR : STUDIO_HAT, scale),
      faceFrame: studioFrame(STUDIO_GLASSES, scale),
    };
  }
  if (family !== 'classic') return STYLIZED_LOOKS[family][look]?.fit;
  return BASE_MODELS[body][head]?.fit;
}
