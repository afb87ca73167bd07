import { Box3, type Mesh, type Object3D, Vector3 } from 'three';
import type { FloorPoint } from '@/core/rooms/seatLayout';

/** What people can't walk through, seen from above: a turned rectangle, or a disc without width and depth. */
export interface FloorBlock {
  x: number;
  z: number;
  /** Half the rectangle's sides. */
  width: number;
  depth: number;
  radius: number;
  cos: number;
  sin: number;
  /** Height of its upper side. */
  top: number;
}

/** Only what stands between these heights above level 0 stops anybody. */
const BAND = { low: 0.05, high: 1.7 };
/** A corner between two pieces needs more than one push. */
const PUSHES = 4;

export const disc = (x: number, z: number, radius: number, top = 1): FloorBlock => ({
  ...{ x, z, radius, top, width: 0, depth: 0 },
  ...{ cos: 1, sin: 0 },
});

export const rectangle = (
  x: number,
  z: number,
  width: number,
  depth: number,
  heading = 0,
  top = 1,
): FloorBlock => ({
  ...{ x, z, width: width / 2, depth: depth / 2, radius: 0, top },
  ...{ cos: Math.cos(heading), sin: Math.sin(heading) },
});

/** The rectangles of a room's collision boxes. */
export function floorBlocks(colliders: Object3D): FloorBlock[] {
  const blocks: FloorBlock[] = [];
  const size = new Vector3();
  const middle = new Vector3();
  colliders.updateWorldMatrix(true, true);
  colliders.traverse((object) => {
    const { isMesh, geometry, matrixWorld } = object as Mesh;
    if (!isMesh) return;
    const { min, max } = new Box3().setFromObject(object);
    if (max.y <= BAND.low || min.y >= BAND.high) return;
    geometry.computeBoundingBox();
    (geometry.boundingBox as Box3).getSize(size);
    (geometry.boundingBox as Box3).getCenter(middle).applyMatrix4(matrixWorld);
    const e = matrixWorld.elements;
    const [wide, deep] = [Math.hypot(e[0], e[2]), Math.hypot(e[8], e[10])];
    blocks.push(rectangle(middle.x, middle.z, size.x * wide, size.z * deep, Math.atan2(e[8], e[10]), max.y));
  });
  return blocks;
}

/**
 * The upright box round a block, for pets. One that reaches the edge of the room has no outer side: whoever is pushed out
 * of it stays in the room.
 */
export function boxAround({ x, z, width, depth, radius, cos, sin, top }: FloorBlock, bounds: FloorPoint) {
  const wide = radius + Math.abs(cos) * width + Math.abs(sin) * depth;
  const deep = radius + Math.abs(sin) * width + Math.abs(cos) * depth;
  const from = (value: number, edge: number) => (value < -edge ? -Infinity : value);
  const to = (value: number, edge: number) => (value > edge ? Infinity : value);
  return {
    min: { x: from(x - wide, bounds.x), y: 0, z: from(z - deep, bounds.z) },
    max: { x: to(x + wide, bounds.x), y: top, z: to(z + deep, bounds.z) },
  };
}

/** The shortest way out of a block for somebody this wide, or nothing when they don't touch it. */
function wayOut(block: FloorBlock, x: number, z: number, radius: number): FloorPoint | undefined {
  const { cos, sin, width, depth } = block;
  const reach = radius + block.radius;
  const [dx, dz] = [x - block.x, z - block.z];
  const across = dx * cos - dz * sin;
  const along = dx * sin + dz * cos;
  if (Math.abs(across) >= width + reach || Math.abs(along) >= depth + reach) return undefined;
  const nearX = Math.min(width, Math.max(-width, across));
  const nearZ = Math.min(depth, Math.max(-depth, along));
  const far = Math.hypot(across - nearX, along - nearZ);
  if (far >= reach) return undefined;
  let [u, v] = [0, 0];
  if (far > 1e-9) {
    u = ((across - nearX) / far) * (reach - far);
    v = ((along - nearZ) / far) * (reach - far);
  } else if (width - Math.abs(across) < depth - Math.abs(along)) {
    u = Math.sign(across || 1) * (width - Math.abs(across) + reach);
  } else v = Math.sign(along || 1) * (depth - Math.abs(along) + reach);
  return { x: u * cos + v * sin, z: v * cos - u * sin };
}

export const isFree = (blocks: readonly FloorBlock[], x: number, z: number, radius: number): boolean =>
  !blocks.some((block) => wayOut(block, x, z, radius));

/**
 * Where somebody really gets who steps from one point to another: along walls, never through them. `bounds` is how far
 * from the middle people may go.
 */
export function stepTo(
  blocks: readonly FloorBlock[],
  from: FloorPoint,
  to: FloorPoint,
  radius: number,
  bounds: FloorPoint = { x: Infinity, z: Infinity },
): FloorPoint {
  const within = (value: number, most: number) => Math.min(most, Math.max(-most, value));
  let x = within(to.x, bounds.x);
  let z = within(to.z, bounds.z);
  for (let push = 0; push < PUSHES; push++) {
    let touched = false;
    for (const block of blocks) {
      const out = wayOut(block, x, z, radius);
      if (!out) continue;
      touched = true;
      x += out.x;
      z += out.z;
    }
    if (!touched) return { x, z };
    // Not a last step for the result: it would push people back into what stands at the wall.
    x = within(x, bounds.x);
    z = within(z, bounds.z);
  }
  // Caught between two pieces. Whoever already stands in something may move on until they are out.
  const width = radius - 0.001;
  return isFree(blocks, x, z, width) || !isFree(blocks, from.x, from.z, width) ? { x, z } : { ...from };
}
