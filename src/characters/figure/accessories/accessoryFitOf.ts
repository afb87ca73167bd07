import { BASE_MODELS, STYLIZED_LOOKS } from '@/core/characters/figureOptions';
import type { Vec3 } from '@/core/three/vec3';
import type { Appearance } from '@/core/wire/characters';
import { ACCESSORY_FITS, type AccessoryFit, STUDIO_FITS } from './accessoryFits';
import { CAPE } from './backItems';
import { MASKS } from './faceItems';
import { COVERING_HEAD_ITEMS, WRAPPED_HEAD_ITEMS } from './headItems';

type Frame = AccessoryFit['headFrame'];

const scaled = ({ offset: [x, y, z], radius }: Frame, scale: number): Frame => ({
  offset: [x * scale, y * scale, z * scale],
  radius: radius * scale,
});

/** What lies on the hair needs more room than what covers it. */
const OVER_SHORT_HAIR = 1.08;

/** Children are rounder than grown-ups for the same distance from chest to head. */
const CHILD_GIRTH: Vec3 = [1.2, 1, 1.4];
const USUAL_GIRTH: Vec3 = [1, 1, 1];
const WIDE_LOOKS: Readonly<Record<string, Vec3>> = { blob: [1.5, 1, 1.7] };

/** From here on back items hang behind the back; those before go around the neck, which has one width. */
const FIRST_ON_BACK = 3;

/** By how much to stretch what is worn on back and neck. */
export function girthOf({ family, look, backItem, build, chest, hips, glutes }: Appearance): Vec3 {
  // It is cut to measure.
  if (backItem === CAPE) return USUAL_GIRTH;
  if (family === 'studio' && backItem >= FIRST_ON_BACK) {
    const depth = (build + Math.max(0, chest, hips, glutes)) / 230;
    return [1 + build / 200, 1, 1 + depth];
  }
  if (family === 'cute') return CHILD_GIRTH;
  const file = family === 'anime' ? STYLIZED_LOOKS.anime[look]?.file : undefined;
  return WIDE_LOOKS[file ?? ''] ?? USUAL_GIRTH;
}

/** Metres by which the top of a square head is lower than that of a round one. What goes around it fits as it is. */
const FLAT_HEADS: Readonly<Record<string, number>> = { 'urban-tv': 0.055 };
/** Heads that are wider around the mouth than around the eyes. */
const WIDE_MOUTHS: Readonly<Record<string, Frame>> = { blob: { offset: [0, 0.25, -0.02], radius: 0.27 } };

function fitOfLook(file: string, { headItem, faceItem }: Appearance): AccessoryFit | undefined {
  const fit = ACCESSORY_FITS[file];
  if (!fit) return undefined;
  const { offset, radius } = fit.headFrame;
  const [x, y, z] = offset;
  const drop = WRAPPED_HEAD_ITEMS.has(headItem) ? 0 : (FLAT_HEADS[file] ?? 0);
  return {
    headFrame: { offset: [x, y - drop, z], radius },
    faceFrame: (MASKS.has(faceItem) && WIDE_MOUTHS[file]) || fit.faceFrame,
  };
}

/** Where hats and glasses sit. `scale` is how much larger than in its file a figure's model is shown. */
export function accessoryFitOf(appearance: Appearance, scale: number): AccessoryFit | undefined {
  const { family, body, head, look, headItem } = appearance;
  if (family === 'studio') {
    const { headFrame, faceFrame } = STUDIO_FITS[body];
    const short = head === 0 || head === 3;
    const hat = scaled(headFrame, scale);
    if (short && !COVERING_HEAD_ITEMS.has(headItem)) hat.radius *= OVER_SHORT_HAIR;
    return { headFrame: hat, faceFrame: scaled(faceFrame, scale) };
  }
  if (family === 'classic') return ACCESSORY_FITS[BASE_MODELS[body][head]?.file ?? ''];
  return fitOfLook(STYLIZED_LOOKS[family][look]?.file ?? '', appearance);
}
