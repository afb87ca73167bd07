import { BufferGeometry, Float32BufferAttribute, RepeatWrapping } from 'three';
import { shade } from '@/core/three/colour';
import { block, polygon } from '@/core/three/paint';
import { keptPicture } from '../tools/kept';
import type { DenTools } from '../tools/types';
import type { DenPlan } from './plan';

/** From the wall to the band, its width, and how long its picture is. */
const BAND = { from: 0.9, wide: 0.34, long: 0.68 };
/** Above the boards by less than a foot would feel. */
const HEIGHT = 0.004;

type Context = CanvasRenderingContext2D;

/** Diamonds between two lines, let into dark wood. */
function paintBand(context: Context, colour: string) {
  block(context, shade(colour, 0.34), 0, 0, 256, 128);
  for (const y of [12, 108]) block(context, shade(colour, 0.9), 0, y, 256, 6);
  for (const x of [64, 192]) {
    polygon(context, shade(colour, 0.7), x, 30, x + 52, 64, x, 98, x - 52, 64);
    polygon(context, shade(colour, 0.3), x, 46, x + 27, 64, x, 82, x - 27, 64);
  }
}

/** A frame of four boards that meet at their mitres. */
function frame(outer: number): BufferGeometry {
  const inner = outer - BAND.wide;
  const places: number[] = [];
  const uv: number[] = [];
  for (let side = 0; side < 4; side++) {
    const [cos, sin] = [
      Math.round(Math.cos((side * Math.PI) / 2)),
      Math.round(Math.sin((side * Math.PI) / 2)),
    ];
    const corners = [
      [-outer, outer, 0],
      [outer, outer, 0],
      [inner, inner, 1],
      [-outer, outer, 0],
      [inner, inner, 1],
      [-inner, inner, 1],
    ] as const;
    for (const [x, z, across] of corners) {
      places.push(x * cos + z * sin, 0, z * cos - x * sin);
      uv.push(x / BAND.long, across);
    }
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(places, 3));
  geometry.setAttribute('uv', new Float32BufferAttribute(uv, 2));
  geometry.computeVertexNormals();
  return geometry;
}

/** Dark wood let into the boards around the middle of the room. Painted, because thin strips break into dots from afar. */
export function inlay({ mesh, ownMaterial, track }: DenTools, { half, floor }: DenPlan, isBare: boolean) {
  const wood = Object.assign(ownMaterial('plain'), { roughness: 0.5, envMapIntensity: 0.35 });
  wood.map = keptPicture({ track }, `inlay ${floor}`, 256, 128, (context) => paintBand(context, floor));
  wood.map.wrapS = RepeatWrapping;
  // Without a rug, the middle of the room would be nothing but boards.
  for (const outer of isBare ? [half - BAND.from, half / 2] : [half - BAND.from])
    mesh(track(frame(outer)), wood, [0, HEIGHT, 0]).castShadow = false;
}
