import { BufferGeometry, type Group, type Material, PlaneGeometry, SphereGeometry } from 'three';
import { smoothstep } from '@/core/numbers';
import type { Vec3 } from '@/core/three/vec3';
import { turned } from '@/rooms/three/shapes';
import { smoothSheet } from '@/rooms/three/smoothSheet';
import type { RoomKit } from '../kit/bakedRoomKit';
import { cushions, leg } from './furniture';

/**
 * Back and arms of a tub sofa in one piece: a padded wall that runs round the seat, sewn into upright channels.
 * It opens towards +z; `width` is its outer width.
 */
function tubShell(
  width: number,
  { back = 1.22, arm = 0.86, foot = 0.26, channel = 0.155 } = {},
): BufferGeometry {
  const [thick, round, rear, front] = [0.125, 0.34, -0.53, 0.46];
  const half = width / 2 - thick;
  const side = front - rear - round;
  const bend = (round * Math.PI) / 2;
  const across = 2 * (half - round);
  const whole = 2 * (side + bend) + across;
  /** A point of the wall's middle line and the way out from there. */
  const along = (s: number): [x: number, z: number, nx: number, nz: number] => {
    if (s > whole / 2) {
      const [x, z, nx, nz] = along(whole - s);
      return [-x, z, -nx, nz];
    }
    if (s < side) return [-half, front - s, -1, 0];
    if (s < side + bend) {
      const a = (s - side) / round;
      return [
        -half + round - round * Math.cos(a),
        rear + round - round * Math.sin(a),
        -Math.cos(a),
        -Math.sin(a),
      ];
    }
    return [-half + round + (s - side - bend), rear, 0, -1];
  };
  const count = Math.round(whole / channel / 2) * 2;
  const columns: number[] = [0, 0.015, 0.05];
  for (let k = 0; k < count; k++)
    for (const part of [0, 0.2, 0.5, 0.8]) if (k || part > 0.4) columns.push(((k + part) / count) * whole);
  columns.push(whole - 0.05, whole - 0.015, whole);
  const position: number[] = [];
  const index: number[] = [];
  const rows = 10;
  for (const [i, s] of columns.entries()) {
    const [x, z, nx, nz] = along(s);
    const high = arm + (back - arm) * smoothstep(0.3, -0.42, z);
    // Arms end in a round edge instead of a cut.
    const end = Math.min(s, whole - s);
    const full = end < 0.07 ? Math.sqrt(1 - (1 - end / 0.07) ** 2) * 0.94 + 0.06 : 1;
    const puff = 0.042 * (Math.abs(Math.sin((s / whole) * count * Math.PI)) ** 0.7 - 0.6);
    const r = thick * full;
    for (let j = 0; j <= rows; j++) {
      let out = 0;
      let y = 0;
      if (j <= 3) [out, y] = [-r - puff * full, foot + ((high - thick - foot) * j) / 3];
      else if (j >= 8) [out, y] = [r, foot + ((high - thick - foot) * (10 - j)) / 2];
      else {
        const a = ((j - 3) / 5) * Math.PI;
        [out, y] = [
          -(r + puff * full * Math.max(0, Math.cos(a))) * Math.cos(a),
          high - thick + r * Math.sin(a),
        ];
      }
      // The back leans out a little, as people do.
      const lean = 0.05 * smoothstep(0.5, 1.2, y) * smoothstep(0.1, -0.4, z);
      position.push(x + nx * out, y, z + nz * out - lean);
      if (!i || !j) continue;
      const a = (i - 1) * (rows + 1) + j - 1;
      const b = i * (rows + 1) + j - 1;
      index.push(a, b, b + 1, a, b + 1, a + 1);
    }
  }
  return smoothSheet(position, index);
}

/** Velvet tub sofas for one or more people. */
export function tubSofas(kit: RoomKit) {
  const soft = cushions(kit);
  return (x: number, z: number, heading: number, colour: string, seats: number, seatWidth: number) => {
    const group = kit.group(x, z, heading);
    const long = seats * seatWidth + 0.35;
    const shell = kit.cachedGeometry(`tub ${long}`, () => tubShell(long + 0.1));
    kit.mesh(shell, kit.material(colour, true), [0, 0, 0], group);
    soft([long - 0.14, 0.22, 1.04], [0, 0.33, 0.02], colour, group, { radius: 0.08, puff: 0 });
    const inner = long - 0.3;
    for (let i = 0; i < seats; i++)
      soft(
        [inner / seats - 0.012, 0.21, 0.92],
        [(i - (seats - 1) / 2) * (inner / seats), 0.53, 0.08],
        colour,
        group,
        { radius: 0.085, puff: 0.035 },
      );
    for (const s of [-1, 1])
      for (const t of [-0.36, 0.38]) leg(kit, group, s * (long / 2 - 0.2), t, 0.26, '#71432e', 0.12, 0.042);
    kit.collider(
      [long + 0.1, 0.9, 1.1],
      [x - 0.1 * Math.sin(heading), 0.75, z - 0.1 * Math.cos(heading)],
      heading,
    );
    kit.contactShadow(x, z, long + 0.5, 1.9, heading);
    return group;
  };
}

/** A stuffed pad with round corners, bulging towards both faces: the back of a theatre seat. */
export function pad(width: number, height: number, depth: number): BufferGeometry {
  const [bands, sides] = [8, 24];
  const position: number[] = [];
  const index: number[] = [];
  const bow = (v: number, power: number) => Math.sign(v) * Math.abs(v) ** power;
  for (let j = 0; j <= bands; j++)
    for (let i = 0; i < sides; i++) {
      const tip = (j / bands) * Math.PI;
      const turn = (i / sides) * 2 * Math.PI;
      const out = Math.sin(tip) ** 0.45;
      const y = bow(Math.sin(turn), 0.42) * out;
      // Shoulders are a little narrower than the seat.
      const narrow = 1 - 0.09 * Math.max(0, y);
      position.push(
        (width / 2) * bow(Math.cos(turn), 0.42) * out * narrow,
        (height / 2) * y,
        (depth / 2) * bow(Math.cos(tip), 0.75),
      );
      if (!j) continue;
      const next = (i + 1) % sides;
      const [a, b, c, d] = [(j - 1) * sides + i, (j - 1) * sides + next, j * sides + next, j * sides + i];
      index.push(a, d, c, a, c, b);
    }
  return smoothSheet(position, index);
}

/** A round stool of cloth with a seam round its middle. */
export function poufs(kit: RoomKit) {
  const shape = kit.track(
    turned(
      [
        [0.7, 0],
        [0.9, 0.03],
        [1, 0.16],
        [0.985, 0.28],
        [0.94, 0.315],
        [0.98, 0.35],
        [0.97, 0.47],
        [0.82, 0.57],
        [0.45, 0.61],
        [0, 0.62],
      ],
      28,
    ),
  );
  return (at: Vec3, colour: string, [w, h, d]: Vec3 = [0.62, 1, 0.62], parent: Group = kit.root) => {
    const made = kit.mesh(shape, kit.material(colour, true), at, parent);
    made.scale.set(w, h, d);
    return made;
  };
}

/** Hanging cloth in even folds. `surface` may carry a picture of light and dark that fits one fold. */
export function curtain(
  kit: RoomKit,
  [width, height]: [number, number],
  at: Vec3,
  turn: number,
  surface: Material,
  { fold = 0.22, depth = 0.055, parent = kit.root }: { fold?: number; depth?: number; parent?: Group } = {},
) {
  const folds = Math.max(2, Math.round(width / fold));
  const cloth = new PlaneGeometry(width, height, folds * 6, 1);
  const place = cloth.getAttribute('position');
  const uv = cloth.getAttribute('uv');
  for (let i = 0; i < place.count; i++) {
    const u = uv.getX(i) * folds;
    // No two folds fall alike, least of all at the hem.
    const own = 1 + 0.3 * Math.sin(Math.floor(u) * 2.7) * (1 - uv.getY(i));
    place.setZ(i, depth * own * (0.5 - 0.5 * Math.cos(2 * Math.PI * u)));
    uv.setX(i, u);
  }
  cloth.computeVertexNormals();
  // A copy forgets that it was a plane; broad planes get a flat light picture, and folds would vanish in it.
  const mesh = kit.mesh(new BufferGeometry().copy(cloth), surface, at, parent);
  mesh.rotation.y = turn;
  mesh.castShadow = false;
  // Light cannot find its way into folds this narrow, though in a real room it does.
  Object.assign(mesh.userData, { noShade: true, lightStep: Math.max(0.9, height / 5.1) });
  return mesh;
}

/** A bag that has taken the shape of whoever sat in it: low in front, high behind. It faces its heading. */
export function beanBags(kit: RoomKit) {
  const shape = new SphereGeometry(1, 26, 16);
  const at = shape.getAttribute('position');
  for (let i = 0; i < at.count; i++) {
    const [x, y, z] = [at.getX(i), at.getY(i), at.getZ(i)];
    const back = smoothstep(0.25, -0.75, z);
    const crease = 0.018 * Math.sin(Math.atan2(x, z) * 7) * (1 - Math.abs(y));
    const up = y > 0 ? y * (0.2 + 0.42 * back) : y * 0.26;
    at.setXYZ(
      i,
      x * (0.58 - 0.08 * back * Math.max(0, y)) * (1 + crease),
      0.26 + up,
      z * 0.55 * (1 + crease) - 0.12 * back * Math.max(0, y),
    );
  }
  shape.computeVertexNormals();
  kit.track(shape);
  return (x: number, z: number, heading: number, colour: string) => {
    const group = kit.group(x, z, heading);
    kit.mesh(shape, kit.material(colour, true), [0, 0, 0], group);
    return group;
  };
}

/** Square, generous sofas in plain cloth, for one or more people. */
export function blockSofas(kit: RoomKit) {
  const soft = cushions(kit);
  return (x: number, z: number, heading: number, colour: string, seats: number, base = 0) => {
    const group = kit.group(x, z, heading, base);
    const width = 0.82 * seats + 0.5;
    soft([width - 0.1, 0.24, 0.98], [0, 0.3, 0], colour, group, { radius: 0.06, puff: 0 });
    soft([width - 0.3, 0.62, 0.2], [0, 0.66, -0.44], colour, group, { radius: 0.09, puff: 0.01, tip: -0.08 });
    for (let k = 0; k < seats; k++) {
      const side = (k - (seats - 1) / 2) * 0.82;
      soft([0.8, 0.19, 0.84], [side, 0.49, 0.1], colour, group, { radius: 0.075, puff: 0.04 });
      soft([0.77, 0.52, 0.22], [side, 0.83, -0.3], colour, group, { radius: 0.09, puff: 0.06, tip: -0.16 });
    }
    for (const s of [-1, 1]) {
      soft([0.24, 0.5, 1], [s * (width / 2 - 0.12), 0.46, 0], colour, group, { radius: 0.1, puff: 0.015 });
      for (const t of [-0.36, 0.36]) leg(kit, group, s * (width / 2 - 0.16), t, 0.2, '#7a4a30', 0.08, 0.038);
    }
    kit.collider([width, 0.9, 1], [x, base + 0.75, z], heading);
    if (!base) kit.contactShadow(x, z, width + 0.4, 1.6, heading);
    return group;
  };
}
