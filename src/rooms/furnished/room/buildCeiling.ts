/*
 * Lays a textured plane over the room and, for the beamed and coffered styles, hangs timber or
 * ribs below it. The parts below go into a group of their own, which is batched once complete. The
 * plane and its material are returned for the caller to control.
 */
import { Group, PlaneGeometry, RepeatWrapping } from 'three';
import { seededRandom } from '@/core/three/random';
import { paintBoards, paintPlaster } from '../painters/shell';
import { keptPicture } from '../tools/kept';
import type { DenTools } from '../tools/types';
import type { DenPlan } from './plan';

const HEIGHT = 3.4;

export function buildCeiling(
  den: DenTools,
  ceiling: Group,
  {
    half,
    ceilingStyle: style,
    ceilingColor: colour,
  }: Pick<DenPlan, 'half' | 'ceilingStyle' | 'ceilingColor'>,
) {
  const { box, mesh, ownMaterial, shade, woodBox } = den;
  const surface = ownMaterial('plain');
  const boards = style === 'wood';
  const size = boards ? 512 : 256;
  const map = keptPicture(den, `ceiling ${boards} ${colour} ${half}`, size, size, (context) => {
    // Boards get twice the pixels; the scale lets their painter work in the same 256 units as the
    // plaster.
    if (boards) context.scale(2, 2);
    (boards ? paintBoards : paintPlaster)(context, colour, seededRandom(7331));
  });
  map.wrapS = map.wrapT = RepeatWrapping;
  // One tile spans 3 units whatever the room's size: with `half` at 3, the 6 units hold two
  // repeats.
  map.repeat.setScalar((4 * half) / 6);
  surface.map = map;
  if (boards) surface.bumpMap = map;
  Object.assign(surface, { roughness: 1, bumpScale: 0.5, envMap: null });
  const lid = mesh(new PlaneGeometry(2 * half, 2 * half), surface, [0, HEIGHT, 0]);
  // A plane faces +z; this turns its front down into the room.
  lid.rotation.x = Math.PI / 2;

  const beams = den.settle(new Group(), ceiling);
  const places: number[] = [];
  // For a `half` of 4 the places are -2, 0 and 2; below 2 there are none.
  for (let x = -(half - 2); x <= half - 2; x += 2) places.push(x);
  if (style === 'beams') {
    for (const x of places) woodBox([0.2, 0.18, 2 * half], [x, 3.31, 0], '#6b4a30', beams, 0.016);
    woodBox([2 * half, 0.22, 0.16], [0, 3.2, 0], '#5a3b26', beams, 0.016);
  }
  if (style === 'coffered') {
    const rib = shade(colour, 0.78);
    // Ribs that cross at one height would flicker: those of one direction hang lower by a hair.
    for (const at of [...places, -half + 0.07, half - 0.07]) {
      // The two added places lie half a rib's width from the rim, so the outermost ribs end flush
      // with it.
      box([0.14, 0.12, 2 * half], [at, 3.34, 0], rib, 0.016, beams);
      box([2 * half, 0.12, 0.14], [0, 3.3385, at], rib, 0.016, beams);
      // A slim moulding lets each field sink in two steps.
      for (const side of [-0.1, 0.1]) {
        box([0.06, 0.05, 2 * half], [at + side, 3.377, 0], shade(colour, 0.9), 0.012, beams);
        box([2 * half, 0.05, 0.06], [0, 3.3765, at + side], shade(colour, 0.9), 0.012, beams);
      }
    }
  }
  if (beams.children.length) den.batch(() => false, beams);
  return { lid, surface };
}
