import type { Body } from '@/core/wire/characters';
import fits from './accessoryFits.json' with { type: 'json' };

/** Where hats and glasses sit on a figure: from its head bone, in metres, at its height in the app. */
export interface AccessoryFit {
  headFrame: { offset: [x: number, y: number, z: number]; radius: number };
  faceFrame: { offset: [x: number, y: number, z: number]; radius: number };
}

/** By the name of the figure's model. */
export const ACCESSORY_FITS = fits as unknown as Partial<Record<string, AccessoryFit>>;

/** For studio figures before they are scaled to their height. */
export const STUDIO_FITS: Record<Body, AccessoryFit> = {
  masculine: fits['studio-male'] as AccessoryFit,
  feminine: fits['studio-female'] as AccessoryFit,
};
