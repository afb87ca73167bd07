/*
 * Picks the triangles of body skin to draw under an outfit that has already been cut. The extents
 * of the fitted garments, together with a few bone positions, give the limits between covered and
 * bare skin. Shorts first cut the skin itself; after that whole triangles are kept or dropped.
 */
import { cutShape, pickTriangles } from './cutShape';
import type { PartShape } from './partShape';
import { placeOf, type StudioBase } from './studioBase';
import { type Garments, type Outfit, SHORTS, unitOf } from './studioGarments';

/** Far enough that nobody looks past their end when somebody sits. */
const INSIDE_SHORTS = 0.035;

const boundsOf = (name: string, { position }: PartShape, axis: 0 | 1) => {
  // Without points the bounds would stay infinite and every comparison with them would be
  // meaningless.
  if (!position.length) throw new Error(`Anime outfit is missing ${name}.`);
  let [low, high] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY];
  for (let at = axis; at < position.length; at += 3) {
    low = Math.min(low, position[at] as number);
    high = Math.max(high, position[at] as number);
  }
  return { low, high };
};

/** The skin that shows: what lies under clothes would poke through them. */
export function visibleSkin(base: StudioBase, garments: Garments, { bottom }: Outfit): PartShape {
  const unit = unitOf(base);
  const neck = placeOf(base, 'J_Bip_C_Neck').y;
  const hips = placeOf(base, 'J_Bip_C_Hips').y;
  const thigh = placeOf(base, 'J_Bip_L_UpperLeg').y + 0.04 * unit;
  const shoulder = Math.abs(placeOf(base, 'J_Bip_L_UpperArm').x) - 0.025 * unit;
  const top = boundsOf('anime-top', garments.top, 0);
  const legs = boundsOf('anime-bottom', garments.bottom, 1);
  const shoes = boundsOf('anime-shoes', garments.shoes, 1);
  // Bottom 0 reaches down the legs, so its own lowest point counts; with the others, legs are bare
  // from the thigh down.
  const belowHem = bottom ? thigh : legs.low + 0.04 * unit;

  // Legs end inside shorts: the edges of thighs would glitter through tight cloth. Skirts show them when they swing.
  const legTop = legs.low + INSIDE_SHORTS * unit;
  // Keeps what lies below `legTop` or above the hips. With unit 1 and a hem at 0.62, legs end at
  // 0.655.
  const skin =
    bottom === SHORTS ? cutShape(base.parts.skin, (_, y) => Math.max(legTop - y, y - hips)) : base.parts.skin;
  const x = (point: number) => skin.position[point * 3] as number;
  const y = (point: number) => skin.position[point * 3 + 1] as number;
  const bare = (point: number) =>
    y(point) > neck - 0.09 * unit ||
    y(point) < belowHem ||
    (Math.abs(x(point)) > shoulder && y(point) > hips + 0.12);
  const seen = (point: number) =>
    y(point) > shoes.high - 0.025 * unit &&
    (y(point) > neck - 0.045 * unit ||
      y(point) < belowHem ||
      x(point) < top.low + 0.04 * unit ||
      x(point) > top.high - 0.04 * unit);
  // One covered corner drops a triangle, so skin can't reach under cloth; one corner past the edge
  // of a garment is enough to keep it.
  return pickTriangles(skin, (corners) => corners.every(bare) && corners.some(seen));
}
