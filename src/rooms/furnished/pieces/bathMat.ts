/*
 * Lays a bath mat out of thin rounded cloths, one on another, through a single helper that takes
 * each cloth's size and the height of its upper face.
 */
import { cutOut, roundedRectangle } from '@/rooms/three/shapes';
import type { Piece } from '../tools/types';

export const bathMat: Piece =
  ({ cachedGeometry, finish, mesh, shade }) =>
  (group, _item, colour) => {
    const layer = (width: number, depth: number, corner: number, top: number, z: number, tint: string) => {
      // The key leaves out the corner radius, so cloths of equal width and depth must also share
      // their corners.
      const cloth = cachedGeometry(`bath mat ${width} ${depth}`, () =>
        cutOut(roundedRectangle(width, depth, corner), 0.014, 0.005, 8).rotateX(-Math.PI / 2),
      );
      // Lowered by half the 0.014 thickness, since callers give the top.
      mesh(cloth, finish('knit', tint), [0, top - 0.007, z], group).castShadow = false;
    };
    // A flat woven hem, then the thick pile with its two stripes.
    layer(0.9, 0.6, 0.05, 0.013, 0, shade(colour, 0.8));
    // The tops rise from 0.013 to 0.018 and 0.02, which keeps hem, pile and stripes from
    // flickering through one another.
    layer(0.84, 0.54, 0.04, 0.018, 0, colour);
    for (const z of [-0.15, 0.15]) {
      layer(0.84, 0.07, 0.01, 0.02, z, shade(colour, 1.3));
    }
  };
