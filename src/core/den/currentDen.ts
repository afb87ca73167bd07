import type { DenLayout } from '@/core/wire/den';
import { defaultDen } from './presets';

/** The Den that the open 3D room shows, and the photos that hang there. Whoever builds the room reads them here. */

export interface DenPhoto {
  id: string;
  imageUrl: string;
  text: string;
}

let currentDen: Readonly<DenLayout> = defaultDen();
let denPhotos: readonly DenPhoto[] = [];

export const getCurrentDen = (): Readonly<DenLayout> => currentDen;
export function setCurrentDen(den: Readonly<DenLayout>): void {
  currentDen = den;
}

export const getDenPhotos = (): readonly DenPhoto[] => denPhotos;
export function setDenPhotos(photos: readonly DenPhoto[]): void {
  denPhotos = photos;
}
