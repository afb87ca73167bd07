import { Shape } from 'three';
import { joined } from '@/rooms/three/coloured';
import { cutOut } from '@/rooms/three/shapes';
import { lathe, type Stroke } from '../kit/lathe';

/**
 * A turned disc with a raised rim and grooves. Draughts and backgammon share it: `radius` and `height` are
 * the outer sizes, and the next disc of a stack sits on the rim.
 */
export function turnedDisc(radius: number, height: number, sides = 36, from = 0) {
  const r = (share: number) => radius * share;
  const top = from + height;
  const cut = height * 0.13;
  const strokes: Stroke[] = [
    [
      [r(0.95), from],
      [r(0.99), from + height * 0.12],
      [r(1), from + height * 0.3],
    ],
    [
      [r(1), from + height * 0.3],
      [r(1), from + height * 0.72],
    ],
    [
      [r(1), from + height * 0.72],
      [r(0.985), from + height * 0.92],
      [r(0.93), top],
    ],
    [
      [r(0.93), top],
      [r(0.8), top],
    ],
    [
      [r(0.8), top],
      [r(0.765), top - cut * 1.5],
    ],
    [
      [r(0.765), top - cut * 1.5],
      [r(0.72), top - cut * 1.5],
    ],
    [
      [r(0.72), top - cut * 1.5],
      [r(0.69), top - cut * 0.4],
    ],
    [
      [r(0.69), top - cut * 0.4],
      [r(0.5), top - cut * 0.7],
      [r(0.34), top - cut],
    ],
    [
      [r(0.34), top - cut],
      [r(0.31), top - cut * 2],
    ],
    [
      [r(0.31), top - cut * 2],
      [0, top - cut * 1.5],
    ],
  ];
  return lathe(strokes, sides, 3);
}

/** Two discs, one upon the other. */
export const crownedDisc = (radius: number, height: number) =>
  joined(turnedDisc(radius, height, 32), turnedDisc(radius, height, 32, height));

/** A golden ring and a crown, inlaid in the upper disc. */
export function goldenCrown(radius: number) {
  const crown = new Shape();
  const w = radius * 0.44;
  for (const [n, [x, y]] of (
    [
      [-0.8, -0.62],
      [0.8, -0.62],
      [1, 0.5],
      [0.46, 0.02],
      [0, 0.82],
      [-0.46, 0.02],
      [-1, 0.5],
    ] as const
  ).entries())
    crown[n ? 'lineTo' : 'moveTo'](x * w, y * w);
  crown.closePath();
  const ring = lathe(
    [
      [
        [radius * 0.84, 0],
        [radius * 0.82, 0.0028],
        [radius * 0.77, 0.0036],
        [radius * 0.72, 0.0028],
        [radius * 0.7, 0],
      ],
    ],
    36,
    6,
  );
  const badge = cutOut(crown, 0.006, 0.0012, 1).rotateX(-Math.PI / 2);
  badge.translate(0, 0.0005, 0);
  return joined(ring, badge);
}
