/*
 * Makes the shaped ground of the campfire place: the hill, the paving round the fire, and the
 * trails with their clearings. Those makers return bare geometry in room coordinates, and lay then
 * gives a piece its texture coordinates and puts it into the room. Paving and trails share one
 * patch builder, which follows the terrain a little above it and fades out at the edges through
 * vertex alpha. The irregular edges come from fixed sine formulas, so they are the same on every
 * run.
 */
import {
  BufferGeometry,
  Float32BufferAttribute,
  type Mesh,
  type MeshStandardMaterial,
  PlaneGeometry,
} from 'three';
import { CAMPFIRE_HILL, CAMPFIRE_TRAILS, campfireGroundHeight } from '@/core/rooms/campfirePlaces';
import type { RoomKit } from '../kit/bakedRoomKit';
import { CLEARINGS } from './clearing';

const DEGREE = Math.PI / 180;
/**
 * The paving reaches about 6 m from the fire, so trails that start here begin beneath it and show
 * no blunt end.
 */
const TRAIL_START = 4.6;

/** Metres that one tile of ground covers. */
export const MEADOW = 4;

/** Puts a piece of ground into the room, its texture laid out by place, so that neighbours meet without a seam. */
export function lay(
  kit: RoomKit,
  geometry: BufferGeometry,
  material: MeshStandardMaterial,
  metres: number,
): Mesh {
  // Corners must already be in room coordinates, because the mesh is placed at the origin. With 4
  // metres to a tile, a corner at x 6, z -2 gets uv 1.5, 0.5. Any uv the geometry had is replaced.
  const at = geometry.getAttribute('position');
  const uv = new Float32Array(at.count * 2);
  for (let i = 0; i < at.count; i++) {
    uv[i * 2] = at.getX(i) / metres;
    uv[i * 2 + 1] = -at.getZ(i) / metres;
  }
  geometry.setAttribute('uv', new Float32BufferAttribute(uv, 2));
  const mesh = kit.mesh(geometry, material, [0, 0, 0]);
  mesh.castShadow = false;
  mesh.userData.ground = true;
  return mesh;
}

export function hill(): BufferGeometry {
  // The plane has to be laid flat and moved into place first, since the height is looked up from
  // each corner's final x and z. Corners stand half a metre apart.
  const made = new PlaneGeometry(18, 18, 36, 36)
    .rotateX(-Math.PI / 2)
    .translate(CAMPFIRE_HILL.x, 0, CAMPFIRE_HILL.z);
  const at = made.getAttribute('position');
  // Sinking it by 2 cm keeps it below the patches, which are lifted 1.5 or 3 cm above the same
  // height.
  for (let i = 0; i < at.count; i++) at.setY(i, campfireGroundHeight(at.getX(i), at.getZ(i)) - 0.02);
  made.computeVertexNormals();
  return made;
}

const fraction = (v: number) => v - Math.floor(v);
/**
 * Gives a repeatable value from 0 up to 1 that looks random, without touching any random sequence.
 */
const hash = (v: number) => fraction(43758.5453 * Math.sin(127.1 * v));

/**
 * The three weights add up to 1, so the result stays between -1 and 1. The last term jumps at
 * every third of a unit, which roughens the smooth waves.
 */
const wobble = (v: number) =>
  0.55 * Math.sin(1.7 * v) + 0.3 * Math.sin(4.3 * v + 1) + 0.15 * (2 * hash(Math.floor(3 * v)) - 1);

/** The ground without the pavilion's deck, or a path would climb onto the boards. */
const soil = (x: number, z: number) =>
  z > CAMPFIRE_HILL.z + CAMPFIRE_HILL.foot ? 0 : campfireGroundHeight(x, z);

/** Rows of corners that fade by their fourth colour channel, joined to one surface. */
function patchwork() {
  // Every call to strip appends to these same lists, so many strips end up as one geometry.
  const position: number[] = [];
  const colour: number[] = [];
  const index: number[] = [];
  return {
    // All rows of a strip need the same length, because the corner before is found by stepping
    // back one row length.
    strip(rows: [x: number, z: number, alpha: number][][], lift: number) {
      for (const [j, row] of rows.entries())
        for (const [k, [x, z, alpha]] of row.entries()) {
          const i = position.length / 3;
          // Brightness between 0.82 and 1, constant over cells of about 0.77 m, gives a patchy
          // surface.
          const shade = 0.82 + 0.18 * hash(31 * Math.floor(1.3 * x) + 17 * Math.floor(1.3 * z));
          position.push(x, soil(x, z) + lift, z);
          colour.push(shade, shade, shade, alpha);
          // The first row and the first corner of a row have nothing behind them to form a face
          // with.
          if (!j || !k) continue;
          // With rows of five, the corner numbered 6 closes the cell 0, 5, 6, 1.
          const [a, b, c, d] = [i - row.length - 1, i - 1, i, i - row.length];
          // These two edges, seen from above, give the vertical part of the face's normal; its
          // sign tells which winding faces up.
          const [ux, uz] = [
            (position[b * 3] as number) - (position[a * 3] as number),
            (position[b * 3 + 2] as number) - (position[a * 3 + 2] as number),
          ];
          const [vx, vz] = [
            (position[c * 3] as number) - (position[a * 3] as number),
            (position[c * 3 + 2] as number) - (position[a * 3 + 2] as number),
          ];
          // Rows may run either way round; the face has to look up.
          if (uz * vx - ux * vz > 0) index.push(a, b, c, a, c, d);
          else index.push(a, c, b, a, d, c);
        }
    },
    geometry() {
      const made = new BufferGeometry();
      made.setAttribute('position', new Float32BufferAttribute(position, 3));
      made.setAttribute('color', new Float32BufferAttribute(colour, 4));
      made.setIndex(index);
      // Normals point straight up even on a slope, so the patches are shaded as if level.
      const up = new Float32Array(position.length);
      for (let i = 1; i < up.length; i += 3) up[i] = 1;
      made.setAttribute('normal', new Float32BufferAttribute(up, 3));
      return made;
    },
  };
}

/** The paved hexagon round the fire; its edge crumbles into the grass. */
export function fireplace(): BufferGeometry {
  const patch = patchwork();
  // One spoke more than this is built, and the last repeats the first. The wobble takes k modulo
  // this number, or the ring would not close.
  const spokes = 96;
  patch.strip(
    Array.from({ length: spokes + 1 }, (_, k) => {
      const turn = (2 * Math.PI * k) / spokes;
      // Distance to the side of a hexagon, rounded a little towards a circle.
      const side =
        6.4 * (0.5 + 0.5 * (Math.cos(Math.PI / 6) / Math.cos((turn % (Math.PI / 3)) - Math.PI / 6)));
      // By now side is 6.4 at a corner of the hexagon and about 5.97 halfway along an edge. Each
      // pair is a share of that distance and its opacity, from the middle outwards.
      return (
        [
          [0, 1],
          [0.5, 1],
          [0.8, 0.97],
          [0.91, 0.8],
          [1.05, 0],
        ] as const
      ).map(([f, alpha]): [number, number, number] => {
        // Only the rings past 0.6 wobble, by at most 7 percent, so the inner paving stays regular.
        const far = side * f * (f > 0.6 ? 1 + 0.07 * wobble(k % spokes) : 1);
        return [far * Math.sin(turn), far * Math.cos(turn), alpha];
      });
    }),
    0.015,
  );
  return patch.geometry();
}

export function trails(): BufferGeometry {
  const patch = patchwork();
  for (const { angle, length } of CAMPFIRE_TRAILS) {
    // An angle of 0 runs along positive z; along follows the trail and across lies at right angles
    // to it.
    const [s, c] = [Math.sin(angle * DEGREE), Math.cos(angle * DEGREE)];
    // Rounding up keeps rows no more than 0.35 m apart. A 12 m trail gets 22 steps of about 0.34
    // m.
    const count = Math.ceil((length - TRAIL_START) / 0.35);
    patch.strip(
      Array.from({ length: count + 1 }, (_, j) => {
        const along = TRAIL_START + ((length - TRAIL_START) * j) / count;
        const middle = 0.3 * Math.sin(0.55 * along + angle);
        return [-1, -0.62, 0, 0.62, 1].map((u, k): [number, number, number] => {
          const wide = 1.05 + 0.2 * wobble(1.1 * along + angle + 7 * u);
          // k % 4 is zero only for the two outermost corners, which are pushed out by a quarter to
          // make room for the fade to nothing.
          const across = u * wide * (k % 4 ? 1 : 1.25) + middle;
          return [along * s + across * c, along * c - across * s, [0, 0.95, 1, 0.95, 0][k] as number];
        });
      }),
      0.03,
    );
  }
  for (const [e, [cx, cz, radius]] of CLEARINGS.entries())
    patch.strip(
      Array.from({ length: 49 }, (_, k) => {
        // As with the paving, spoke 48 falls on spoke 0. The shift by 11 for each clearing gives
        // each its own outline.
        const turn = (2 * Math.PI * k) / 48;
        return (
          [
            [0, 1],
            [0.45, 1],
            [0.75, 0.95],
            [0.9, 0.9],
            [1.12, 0],
          ] as const
        ).map(([f, alpha]): [number, number, number] => {
          const far = radius * f * (f > 0.5 ? 1 + 0.13 * wobble((k % 48) + 11 * e) : 1);
          return [cx + far * Math.sin(turn), cz + far * Math.cos(turn), alpha];
        });
      }),
      0.03,
    );
  return patch.geometry();
}
