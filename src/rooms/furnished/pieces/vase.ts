/*
 * Builds a turned vase with three flowers on bent stems and leafy sprigs between them. The body
 * carries its glaze as grey factors in a colour attribute, while the caller's colour goes into its
 * finish. Stems and blooms join the group as the flowers are looped over, but leaves are only
 * queued in one list. That list becomes a mesh in the last step, after both loops have filled it.
 */
import { BufferAttribute, Vector3 } from 'three';
import { bentTube, turned } from '@/rooms/three/shapes';
import { type Leaf, leaves } from '../kit/leaves';
import { bloom } from '../tools/bloom';
import type { Piece } from '../tools/types';

/** Thrown on a wheel and dipped: the glaze runs thick and pale from the shoulder, the foot stays raw. */
function pottery() {
  const shape = turned(
    [
      [0, 0],
      [0.088, 0],
      [0.092, 0.015],
      [0.128, 0.12],
      [0.158, 0.27],
      [0.15, 0.4],
      [0.105, 0.51],
      [0.062, 0.57],
      [0.055, 0.62],
      [0.066, 0.665],
      [0.088, 0.69],
      [0.082, 0.695],
      [0.05, 0.65],
      [0.045, 0.58],
    ],
    48,
    64,
  );
  const at = shape.getAttribute('position');
  const tint = new Float32Array(at.count * 3);
  for (let i = 0; i < at.count; i++) {
    const [x, y, z] = [at.getX(i), at.getY(i), at.getZ(i)];
    const angle = Math.atan2(x, z);
    // The glaze edge wavers around 0.4 by at most 0.056. The angle is multiplied by whole numbers
    // only, so the line meets itself where atan2 jumps from π to -π.
    const run =
      0.4 + 0.028 * Math.sin(angle * 3 + 1) + 0.018 * Math.sin(angle * 7) + 0.01 * Math.sin(angle * 13 + 2);
    // The outer profile is never narrower than 0.055 and the inner neck points lie at 0.05 and
    // 0.045, so this radius picks out the inside of the neck.
    const inside = y > 0.55 && Math.hypot(x, z) < 0.0505;
    const ring = 0.05 * Math.sin(y * 130);
    const light = inside
      ? 0.25
      : y < 0.045
        ? 0.55
        : y > run
          ? 1.55 + ring
          : 0.85 + ring + 0.1 * Math.sin(angle * 5 + y * 9);
    tint.set([light, light, light], i * 3);
  }
  shape.setAttribute('color', new BufferAttribute(tint, 3));
  return shape;
}

const FLOWERS = [
  {
    to: [-0.12, 1.23, 0.05],
    colour: '#e05a7a',
    size: 0.105,
    rings: [8, 7, 6, 5],
    heart: '#c23a5c',
    cup: 0.5,
  },
  { to: [0.15, 1.16, 0.03], colour: '#f2c14e', size: 0.11, rings: [13, 11], heart: '#5a3420', cup: 0.16 },
  { to: [0.01, 1.05, 0.17], colour: '#f4f1ea', size: 0.09, rings: [12], heart: '#f2c14e', cup: 0.12 },
] as const;

export const vase: Piece = (den) => (group, _item, colour) => {
  const { cachedGeometry, finish, mesh } = den;
  mesh(cachedGeometry('floor vase', pottery), finish('polish', colour), [0, 0, 0], group);
  const greens: Leaf[] = [];
  for (const [n, { to, colour: petals, size, rings, heart, cup }] of FLOWERS.entries()) {
    const [x, y, z] = to;
    mesh(
      cachedGeometry(`vase stem ${n}`, () =>
        bentTube(
          [
            [x * 0.1, 0.58, z * 0.1],
            [x * 0.35, 0.8, z * 0.3],
            [x * 0.85, y - 0.12, z * 0.8],
            [x, y, z],
          ],
          0.0055,
          14,
          6,
        ),
      ),
      den.material('#4f7d4a'),
      [0, 0, 0],
      group,
    );
    bloom(den, group, [x, y, z], [x * 3, 0.75, 0.55 + z * 2], petals, {
      size,
      rings: [...rings],
      heart,
      cup,
    });
    // `up` is the share of the way from the mouth at 0.66 to the flower: for the first flower, 0.5
    // gives a height of 0.66 + 0.57 * 0.5 = 0.945. Leaf colours are picked by flower index, so a
    // fourth flower needs a fourth colour.
    for (const [up, turn] of [
      [0.3, 0],
      [0.5, 2.6],
      [0.66, 4.6],
    ] as const)
      greens.push({
        from: new Vector3(x * up, 0.66 + (y - 0.66) * up, z * up),
        toward: new Vector3(Math.sin(turn + n * 1.9), 0.9, Math.cos(turn + n * 1.9)),
        length: 0.17,
        width: 0.05,
        colour: ['#4f7d4a', '#6f9a5a', '#3f6b3f'][n] as string,
        droop: 0.4,
      });
  }
  // Eucalyptus fills the gaps between three lonely stems.
  for (let sprig = 0; sprig < 4; sprig++) {
    const angle = 0.9 + sprig * 1.62;
    const way = new Vector3(Math.sin(angle) * 0.36, 1, Math.cos(angle) * 0.36);
    // Leaves start 0.07 to 0.43 along the sprig and shrink towards its tip. Turning 2.4 radians
    // each time, close to the golden angle, keeps them from lining up. `way` is cloned because
    // multiplyScalar changes its vector in place.
    for (let n = 0; n < 9; n++) {
      const turn = angle + n * 2.4;
      greens.push({
        from: way
          .clone()
          .multiplyScalar(0.07 + n * 0.045)
          .add(new Vector3(0, 0.66, 0)),
        toward: new Vector3(Math.sin(turn), 0.6, Math.cos(turn)),
        length: 0.075 - n * 0.003,
        width: 0.055 - n * 0.002,
        colour: n % 2 ? '#8fb09a' : '#7a9f8a',
        droop: 0.15,
      });
    }
  }
  mesh(leaves(greens, new Vector3(0, 0.75, 0), 0.4), finish('leaf', '#ffffff'), [0, 0, 0], group);
};
