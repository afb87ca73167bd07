import { type Group, type MeshStandardMaterial, PlaneGeometry, type Texture } from 'three';
import type { Paint } from '@/core/three/paint';
import type { Vec3 } from '@/core/three/vec3';
import type { DenTools } from './types';

interface Place {
  /** Size on the wall, in metres. */
  size: [width: number, height: number];
  at: Vec3;
  parent: Group;
  /** 'shade' needs no lamp: for signs that are lit from within. */
  finish?: 'plain' | 'polish' | 'shade';
}

/** A picture on a plane that faces +z. Each one costs a draw of its own. */
export function hangPicture(den: DenTools, map: Texture, { size, at, parent, finish = 'plain' }: Place) {
  const look = den.ownMaterial(finish) as MeshStandardMaterial;
  look.map = map;
  const made = den.mesh(new PlaneGeometry(...size), look, at, parent);
  made.castShadow = false;
  return made;
}

export const picture = (
  den: DenTools,
  { pixels, paint, ...place }: Place & { pixels: [width: number, height: number]; paint: Paint },
) => hangPicture(den, den.srgbTexture(...pixels, paint), place);
