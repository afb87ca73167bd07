/*
 * Cuts and filters the triangles of skinned shapes, making new shapes without changing the old
 * ones. Both ways of choosing triangles first describe each new point as a mix of two old points,
 * and gather then computes positions, normals, colours and bone weights from these mixes. Points
 * that are kept whole are mixes of a point with itself. Darkening a band cuts the shape twice,
 * once for each side of the border, and joins the halves.
 */
import { joinShapes, type PartShape } from './partShape';

/** How much light hems and collars keep. */
const BAND = 0.72;

/** A point of a new shape: one of the old shape's, or one on the way between two. */
type Mix = readonly [from: number, to: number, share: number];

/**
 * Positive or zero on the side that is kept, negative on the side that is cut away. Only the ratio
 * of two values on an edge matters for the cut, so it needn't be a true length.
 */
export type Distance = (x: number, y: number, z: number) => number;

export const pointsOf = (shape: PartShape) => shape.position.length / 3;

/** Cuts triangles along a border and keeps the side whose distance isn't negative. */
export function cutShape(shape: PartShape, distance: Distance): PartShape {
  const { position } = shape;
  const count = pointsOf(shape);
  const side = new Float32Array(count);
  for (let i = 0; i < count; i++)
    side[i] = distance(
      position[i * 3] as number,
      position[i * 3 + 1] as number,
      position[i * 3 + 2] as number,
    );
  // Nothing to cut: the caller gets the same object back, not a copy, and bandShape relies on that
  // to notice it.
  if (side.every((far) => far >= 0)) return shape;
  const mixes: Mix[] = [];
  const kept = new Int32Array(count).fill(-1);
  const cuts = new Map<number, number>();
  const keep = (point: number) => {
    // Push returns the new length, so one less is the id of the point just added. Points that no
    // triangle keeps never get an id and drop out.
    if (kept[point] === -1) kept[point] = mixes.push([point, point, 0]) - 1;
    return kept[point] as number;
  };
  // The key is the same in both directions: with 100 points, the edge between 3 and 7 is 307
  // either way. The share is measured from the end that came first, and a neighbour running the
  // other way reuses that point.
  const cutEdge = (from: number, to: number, share: number) => {
    // Neighbours share the points on their common edge.
    const key = Math.min(from, to) * count + Math.max(from, to);
    let id = cuts.get(key);
    if (id === undefined) {
      id = mixes.push([from, to, share]) - 1;
      cuts.set(key, id);
    }
    return id;
  };
  const index: number[] = [];
  for (let corner = 0; corner < shape.index.length; corner += 3) {
    const polygon: number[] = [];
    for (let k = 0; k < 3; k++) {
      const from = shape.index[corner + k] as number;
      const to = shape.index[corner + ((k + 1) % 3)] as number;
      const [near, far] = [side[from] as number, side[to] as number];
      if (near >= 0) polygon.push(keep(from));
      // The signs of the two ends differ here, so the divisor can't be zero. Distances of 3 and -1
      // give a share of 0.75 of the way.
      if (near >= 0 !== far >= 0) polygon.push(cutEdge(from, to, near / (near - far)));
    }
    // A fan from the first point: one kept corner gives three points and one triangle, two kept
    // corners give four points and two triangles. With none kept the loop doesn't run.
    for (let k = 2; k < polygon.length; k++)
      index.push(polygon[0] as number, polygon[k - 1] as number, polygon[k] as number);
  }
  return gather(shape, mixes, index);
}

/** Darkens what lies inside a border, such as a hem. */
export function bandShape(shape: PartShape, inside: Distance): PartShape {
  const band = cutShape(shape, inside);
  if (band === shape || !band.index.length) return shape;
  // The same border from the other side. Points on it exist in both halves, so the light changes
  // sharply there instead of fading across a triangle.
  const rest = cutShape(shape, (x, y, z) => -inside(x, y, z));
  return joinShapes([rest, { ...band, color: band.color.map((light) => light * BAND) }]);
}

/** Keeps the triangles that pass a test. */
export function pickTriangles(
  shape: PartShape,
  test: (corners: readonly [number, number, number]) => boolean,
): PartShape {
  const ids = new Int32Array(pointsOf(shape)).fill(-1);
  const mixes: Mix[] = [];
  const index: number[] = [];
  const corners: [number, number, number] = [0, 0, 0];
  for (let at = 0; at < shape.index.length; at += 3) {
    for (let k = 0; k < 3; k++) corners[k] = shape.index[at + k] as number;
    // The test gets the numbers of the points, not their positions, in an array that is filled
    // again for the next triangle. It must not hold on to it.
    if (!test(corners)) continue;
    for (const corner of corners) {
      if (ids[corner] === -1) ids[corner] = mixes.push([corner, corner, 0]) - 1;
      index.push(ids[corner] as number);
    }
  }
  return gather(shape, mixes, index);
}

/** Only for shapes of one material. */
function gather(shape: PartShape, mixes: Mix[], index: number[]): PartShape {
  const blended = (values: Float32Array) => {
    const made = new Float32Array(mixes.length * 3);
    for (let id = 0; id < mixes.length; id++) {
      const [from, to, share] = mixes[id] as Mix;
      for (let k = 0; k < 3; k++) {
        const start = values[from * 3 + k] as number;
        made[id * 3 + k] = start + ((values[to * 3 + k] as number) - start) * share;
      }
    }
    return made;
  };
  // Only the first patch survives and is made to cover all new points, hence the rule of one
  // material. Indices have 16 bits, so a shape may have at most 65536 points.
  const made: PartShape = {
    patches: shape.patches.slice(0, 1).map((patch) => ({ ...patch, points: mixes.length })),
    position: blended(shape.position),
    normal: blended(shape.normal),
    color: blended(shape.color),
    skinIndex: new Uint8Array(mixes.length * 4),
    skinWeight: new Float32Array(mixes.length * 4),
    index: Uint16Array.from(index),
  };
  for (const [id, mix] of mixes.entries()) blendSkin(shape, mix, made, id);
  return made;
}

/** Both ends' bones, of which a point can follow four. */
function blendSkin(
  { skinIndex, skinWeight }: PartShape,
  [from, to, share]: Mix,
  made: PartShape,
  id: number,
) {
  // A kept point takes its four weights over unchanged, without the sorting and scaling below.
  if (from === to) {
    for (let k = 0; k < 4; k++) {
      made.skinIndex[id * 4 + k] = skinIndex[from * 4 + k] as number;
      made.skinWeight[id * 4 + k] = skinWeight[from * 4 + k] as number;
    }
    return;
  }
  const weights = new Map<number, number>();
  // Bones that both ends follow are added up: with a share of 0.25, a bone of weight 1 at both
  // ends gets 0.75 + 0.25 = 1.
  for (const [point, part] of [
    [from, 1 - share],
    [to, share],
  ] as const)
    for (let k = point * 4; k < point * 4 + 4; k++) {
      const bone = skinIndex[k] as number;
      weights.set(bone, (weights.get(bone) ?? 0) + (skinWeight[k] as number) * part);
    }
  // Two ends can bring up to eight bones. What the dropped ones held is spread over the rest: if
  // four keep 0.9 in all, a weight of 0.45 becomes 0.5. Slots left over stay at zero.
  const heaviest = [...weights].sort((a, b) => b[1] - a[1]).slice(0, 4);
  const sum = heaviest.reduce((total, [, weight]) => total + weight, 0);
  for (const [k, [bone, weight]] of heaviest.entries()) {
    made.skinIndex[id * 4 + k] = bone;
    made.skinWeight[id * 4 + k] = weight / sum;
  }
}
