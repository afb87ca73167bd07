import { CircleGeometry, Quaternion, Vector3 } from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { coloured, joined } from '@/rooms/three/coloured';

export const DIE = 0.09;
const STEP = DIE * 0.255;
/** Opposite faces add up to seven: 1 above, 2 in front, 3 on the right. */
const FACES = [
  [0, 1, 0],
  [0, 0, 1],
  [1, 0, 0],
  [-1, 0, 0],
  [0, 0, -1],
  [0, -1, 0],
] as const;
const CORNERS = [
  [-1, -1],
  [1, 1],
  [-1, 1],
  [1, -1],
] as const;
const pips = (value: number) => [
  ...(value % 2 ? [[0, 0] as const] : []),
  ...CORNERS.slice(0, value < 2 ? 0 : value < 4 ? 2 : 4),
  ...(value === 6
    ? ([
        [-1, 0],
        [1, 0],
      ] as const)
    : []),
];
const TOWARDS = new Vector3(0, 0, 1);

/**
 * Its middle is half its size above the ground it stands on. From a chair one sees as much of its front as of its top:
 * only the pips of the value that it shows are dark.
 */
export function dieGeometry(value: number) {
  const body = coloured(new RoundedBoxGeometry(DIE, DIE, DIE, 3, DIE * 0.17), '#faf6ee');
  const dots = FACES.flatMap((face, n) =>
    pips(n + 1).map(([x, y]) => {
      const dot = new CircleGeometry(DIE * 0.1, 14).translate(x * STEP, y * STEP, DIE / 2 + 0.0002);
      dot.applyQuaternion(new Quaternion().setFromUnitVectors(TOWARDS, new Vector3(...face)));
      return coloured(dot, n + 1 === value ? '#1a1a1a' : '#ddd5c6');
    }),
  );
  return joined(body, ...dots);
}

/** The turn that brings a value to the top, a little askew as thrown dice lie. */
export function dieFacing(value: number, askew: number) {
  const face = new Vector3(...(FACES[value - 1] ?? FACES[0]));
  const up = new Vector3(0, 1, 0);
  return new Quaternion().setFromAxisAngle(up, askew).multiply(new Quaternion().setFromUnitVectors(face, up));
}
