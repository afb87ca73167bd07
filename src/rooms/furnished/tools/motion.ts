import {
  AdditiveBlending,
  type CanvasTexture,
  Color,
  type Group,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  SRGBColorSpace,
} from 'three';
import { softDisc } from '@/core/three/softDisc';
import type { DenTools } from './types';

/** One step of something that moves: seconds since the page opened, seconds since the last step, music on or off. */
export type Step = (time: number, step: number, music: boolean) => void;

interface Motion {
  steps: Step[];
  /** Hangs from the ceiling, and is put away while the room is seen from above. */
  overhead: Group[];
}

const rooms = new WeakMap<DenTools['track'], Motion>();

/** What moves in a room. Pieces add to it while they are built; the room calls `steps`. */
export function motionOf(den: DenTools): Motion {
  let motion = rooms.get(den.track);
  if (!motion) {
    motion = { steps: [], overhead: [] };
    rooms.set(den.track, motion);
  }
  return motion;
}

/** Keeps a moving part out of the merge of the still ones. */
export function animated<T extends Object3D>(part: T): T {
  part.userData.denAnimated = true;
  return part;
}

/** A colour by its hue in turns, saturation and lightness. Any hue will do: 1.2 is 0.2. */
export const hslColor = (hue: number, saturation: number, lightness: number, into = new Color()) =>
  into.setHSL(((hue % 1) + 1) % 1, saturation, lightness);

const dots = new WeakMap<DenTools['track'], CanvasTexture>();

/** A round light that fades to nothing: spots on the floor, stars, bubbles. One for each room. */
export function softDot({ canvasTexture, shared, track }: DenTools) {
  let dot = dots.get(track);
  if (!dot) {
    dot = shared(() =>
      canvasTexture(
        64,
        softDisc(64, [
          [0, '#ffffff'],
          [0.4, 'rgba(255,255,255,.55)'],
          [1, 'rgba(255,255,255,0)'],
        ]),
      ),
    );
    dot.colorSpace = SRGBColorSpace;
    dots.set(track, dot);
  }
  return dot;
}

/** Light that a sign throws on the wall behind it. A halo would be cut off where it meets the wall. */
export function wallWash(
  den: DenTools,
  parent: Group,
  [x, y, z]: readonly [number, number, number],
  width: number,
  height: number,
  colour: string,
  strength: number,
) {
  const look = new MeshBasicMaterial({
    map: softDot(den),
    color: colour,
    transparent: true,
    opacity: strength,
    blending: AdditiveBlending,
    depthWrite: false,
  });
  const wash = den.mesh(new PlaneGeometry(width, height), den.track(look), [x, y, z], parent);
  wash.castShadow = wash.receiveShadow = false;
  wash.renderOrder = 1;
  return wash;
}
