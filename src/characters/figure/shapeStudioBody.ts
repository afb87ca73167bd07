/*
 * Builds a function that moves one point of a body in place, or gives null when no slider is set.
 * Heights of hips, chest and neck are read once from the base, and soft bands around them limit
 * where each slider acts.
 */
import { smoothstep } from '@/core/numbers';
import type { Appearance } from '@/core/wire/characters';
import type { Bend } from './bendShape';
import { placeOf, type StudioBase } from './studioBase';
import { unitOf } from './studioGarments';

export type Proportions = Pick<Appearance, 'build' | 'chest' | 'hips' | 'glutes'>;

/** How the sliders move a body, below the head. Nothing when all are in the middle. */
export function studioBodyBend(base: StudioBase, proportions: Proportions): Bend | null {
  const [build, chest, hips, glutes] = [
    proportions.build / 100,
    proportions.chest / 100,
    proportions.hips / 100,
    proportions.glutes / 100,
  ];
  if (!build && !chest && !hips && !glutes) return null;
  const unit = unitOf(base);
  const hipHeight = placeOf(base, 'J_Bip_C_Hips').y;
  const chestHeight = placeOf(base, 'J_Bip_C_Chest').y;
  const neckHeight = placeOf(base, 'J_Bip_C_Neck').y;
  return (p) => {
    // Falls from 1 to 0 across the neck, so the head keeps its shape without a seam.
    const below = 1 - smoothstep(neckHeight - 0.02, neckHeight + 0.04, p.y);
    if (!below) return;
    const hipBand = Math.exp(-(((p.y - hipHeight + 0.04) / 0.19) ** 2)) * below;
    const chestBand = Math.exp(-(((p.y - chestHeight - 0.04) / 0.12) ** 2)) * below;
    // Taken before x is widened below, so the sliders do not shift this falloff.
    const middle = Math.max(0, 1 - Math.abs(p.x) / (0.25 * unit));
    p.x *= 1 + build * 0.35 * below + hips * 0.55 * hipBand;
    p.z *= 1 + build * 0.35 * below;
    // The ramp starts at zero depth, so front and back meet without a step at z = 0.
    if (p.z < 0) p.z -= chest * 0.12 * chestBand * middle * Math.min(1, -p.z / 0.065);
    else p.z += glutes * 0.14 * hipBand * middle * Math.min(1, p.z / 0.055);
  };
}
