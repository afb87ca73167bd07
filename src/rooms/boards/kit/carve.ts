import type { BufferGeometry } from 'three';
import type { Vec3 } from '@/core/three/vec3';
import { meshShape } from '@/rooms/three/meshShape';
import { bakedShade } from './lathe';

/** The distance to a surface: negative inside. What no lathe can make is carved from such shapes. */
export type Field = (x: number, y: number, z: number) => number;

/** `Math.hypot` takes ten times as long, and this runs a million times. */
const length = (x: number, y: number, z: number) => Math.sqrt(x * x + y * y + z * z);

export const egg =
  ([cx, cy, cz]: Vec3, [rx, ry, rz]: Vec3): Field =>
  (x, y, z) =>
    (length((x - cx) / rx, (y - cy) / ry, (z - cz) / rz) - 1) * Math.min(rx, ry, rz);

export function slab([cx, cy, cz]: Vec3, [hx, hy, hz]: Vec3, tilt = 0): Field {
  const [cos, sin] = [Math.cos(tilt), Math.sin(tilt)];
  return (x, y, z) =>
    Math.max(
      Math.abs(x - cx) - hx,
      Math.abs((y - cy) * cos + (z - cz) * sin) - hy,
      Math.abs((z - cz) * cos - (y - cy) * sin) - hz,
    );
}

/** A rounded stick from one point to another; the radii are those at its ends. */
export function stick(a: Vec3, b: Vec3, ra: number, rb: number): Field {
  const [dx, dy, dz] = [b[0] - a[0], b[1] - a[1], b[2] - a[2]];
  const square = dx * dx + dy * dy + dz * dz;
  return (x, y, z) => {
    const along = ((x - a[0]) * dx + (y - a[1]) * dy + (z - a[2]) * dz) / square;
    const t = along < 0 ? 0 : Math.min(along, 1);
    return length(x - a[0] - dx * t, y - a[1] - dy * t, z - a[2] - dz * t) - (ra + (rb - ra) * t);
  };
}

const softMin = (a: number, b: number, soft: number) => {
  const near = soft - Math.abs(a - b);
  if (near <= 0) return Math.min(a, b);
  const h = near / soft;
  return Math.min(a, b) - h * h * soft * 0.25;
};

export const union =
  (soft: number, ...fields: Field[]): Field =>
  (x, y, z) => {
    let d = 1;
    for (const field of fields) d = softMin(d, field(x, y, z), soft);
    return d;
  };

export const without =
  (soft: number, shape: Field, ...holes: Field[]): Field =>
  (x, y, z) => {
    let d = shape(x, y, z);
    for (const hole of holes) d = -softMin(-d, hole(x, y, z), soft);
    return d;
  };

/** Turns a field into triangles of about `cell` metres, darkened in its hollows. */
export function carve(field: Field, from: Vec3, to: Vec3, cell: number): BufferGeometry {
  const size = from.map((low, k) => Math.ceil(((to[k] as number) - low) / cell) + 1) as [
    number,
    number,
    number,
  ];
  const [sx, sy, sz] = size;
  const place = (i: number, j: number, k: number) => i + sx * (j + sy * k);
  const values = new Float32Array(sx * sy * sz);
  for (let k = 0; k < sz; k++)
    for (let j = 0; j < sy; j++)
      for (let i = 0; i < sx; i++)
        values[place(i, j, k)] = field(from[0] + i * cell, from[1] + j * cell, from[2] + k * cell);

  const position: number[] = [];
  const normal: number[] = [];
  const color: number[] = [];
  const uv: number[] = [];
  const vertexOf = new Int32Array(values.length).fill(-1);
  const add = (x: number, y: number, z: number) => {
    const e = cell * 0.35;
    const slope = [
      field(x + e, y, z) - field(x - e, y, z),
      field(x, y + e, z) - field(x, y - e, z),
      field(x, y, z + e) - field(x, y, z - e),
    ] as const;
    const steep = length(...slope) || 1;
    const n = slope.map((value) => value / steep) as [number, number, number];
    const reach = 0.008;
    const free = field(x + n[0] * reach, y + n[1] * reach, z + n[2] * reach) / reach;
    const light = 0.35 + 0.65 * Math.min(1, Math.max(0, free));
    position.push(x, y, z);
    normal.push(...n);
    color.push(...bakedShade(light, n[1], y));
    uv.push(y, x + z);
    return position.length / 3 - 1;
  };
  // One point in each cell that the surface crosses, at the mean of its crossings.
  for (let k = 0; k < sz - 1; k++)
    for (let j = 0; j < sy - 1; j++)
      for (let i = 0; i < sx - 1; i++) {
        if (Math.abs(values[place(i, j, k)] as number) > cell * 3) continue;
        const sum = [0, 0, 0, 0] as [number, number, number, number];
        for (let corner = 0; corner < 8; corner++)
          for (let axis = 0; axis < 3; axis++) {
            if (corner & (1 << axis)) continue;
            const other = corner | (1 << axis);
            const read = (c: number) =>
              values[place(i + (c & 1), j + ((c >> 1) & 1), k + (c >> 2))] as number;
            const [a, b] = [read(corner), read(other)];
            if (a < 0 === b < 0) continue;
            const share = a / (a - b);
            for (let n = 0; n < 3; n++)
              sum[n] = (sum[n] as number) + ((corner >> n) & 1) + (n === axis ? share : 0);
            sum[3]++;
          }
        if (!sum[3]) continue;
        vertexOf[place(i, j, k)] = add(
          from[0] + (i + sum[0] / sum[3]) * cell,
          from[1] + (j + sum[1] / sum[3]) * cell,
          from[2] + (k + sum[2] / sum[3]) * cell,
        );
      }
  const index: number[] = [];
  const steps = [1, sx, sx * sy] as const;
  for (let k = 1; k < sz - 1; k++)
    for (let j = 1; j < sy - 1; j++)
      for (let i = 1; i < sx - 1; i++) {
        const here = place(i, j, k);
        for (let axis = 0; axis < 3; axis++) {
          const inside = (values[here] as number) < 0;
          if (inside === (values[here + (steps[axis] as number)] as number) < 0) continue;
          const [u, v] = [steps[(axis + 1) % 3] as number, steps[(axis + 2) % 3] as number];
          const [a, b, c, d] = [here - u - v, here - v, here, here - u].map(
            (at) => vertexOf[at] as number,
          ) as [number, number, number, number];
          index.push(...(inside ? [a, b, c, a, c, d] : [a, c, b, a, d, c]));
        }
      }
  return meshShape({ position, normal, uv, color }, index);
}
