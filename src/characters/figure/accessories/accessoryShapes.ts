import {
  BoxGeometry,
  type BufferAttribute,
  type BufferGeometry,
  CatmullRomCurve3,
  ConeGeometry,
  CylinderGeometry,
  ExtrudeGeometry,
  LatheGeometry,
  PlaneGeometry,
  Shape,
  SphereGeometry,
  TorusGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { mix, smoothstep } from '@/core/numbers';

function heart(): BufferGeometry {
  const outline = new Shape();
  outline.moveTo(0, -0.6);
  outline.bezierCurveTo(-1.2, 0.1, -0.5, 1, 0, 0.45);
  outline.bezierCurveTo(0.5, 1, 1.2, 0.1, 0, -0.6);
  return new ExtrudeGeometry(outline, { depth: 0.25, bevelEnabled: false, curveSegments: 8 }).translate(
    0,
    0,
    -0.12,
  );
}

function star(): BufferGeometry {
  const outline = new Shape();
  for (let n = 0; n < 10; n++) {
    const [turn, far] = [(n * Math.PI) / 5, n % 2 ? 0.46 : 1];
    outline.lineTo(far * Math.sin(turn), far * Math.cos(turn));
  }
  return new ExtrudeGeometry(outline, { depth: 0.25, bevelEnabled: false }).translate(0, 0, -0.12);
}

type Outline = readonly (readonly [radius: number, height: number])[];

/** Turned from an outline, then bent: `bend` moves each corner. */
function bentHat(
  outline: Outline,
  bend: (x: number, y: number, z: number) => [x: number, y: number, z: number],
) {
  const hat = new LatheGeometry(
    outline.map(([radius, height]) => new Vector2(radius, height)),
    32,
  );
  const { position } = hat.attributes;
  for (let i = 0; position && i < position.count; i++)
    position.setXYZ(i, ...bend(position.getX(i), position.getY(i), position.getZ(i)));
  hat.computeVertexNormals();
  return hat;
}

/** The brim is up at the sides and down before the face and the neck. */
const brimBend = (x: number, z: number, by: number) => {
  const far = Math.hypot(x, z);
  return far > 1 ? (by * (far - 1) * (x * x - z * z)) / (far * far) : 0;
};

const strawHat = () =>
  bentHat(
    [
      [1.72, -0.16],
      [1.74, -0.12],
      [1.5, -0.02],
      [1.2, 0.02],
      [1.03, 0.05],
      [1.01, 0.3],
      [0.95, 0.56],
      [0.8, 0.74],
      [0.5, 0.83],
      [0, 0.85],
    ],
    (x, y, z) => [x, y + brimBend(x, z, 0.42), z],
  );

/** Its tip has given way. */
const pointedHat = () =>
  bentHat(
    [
      [1.56, -0.1],
      [1.58, -0.06],
      [1.3, 0.02],
      [1.02, 0.06],
      [0.93, 0.14],
      [0.8, 0.45],
      [0.6, 0.85],
      [0.42, 1.2],
      [0.27, 1.55],
      [0.13, 1.85],
      [0, 1.98],
    ],
    (x, y, z) => {
      const up = Math.max(0, y - 0.7);
      return [x + 0.34 * up * up, y + brimBend(x, z, 0.3) - 0.1 * up * up, z - 0.12 * up * up];
    },
  );

/** Eight panels between ribs, scalloped at the rim. */
const canopy = () =>
  bentHat(
    [
      [1, 0],
      [0.93, 0.09],
      [0.75, 0.2],
      [0.45, 0.285],
      [0, 0.33],
    ],
    (x, y, z) => {
      const far = Math.hypot(x, z);
      const slack = 0.5 - 0.5 * Math.cos(8 * Math.atan2(x, z));
      return [x * (1 - 0.05 * slack * far), y + 0.05 * slack * far * far, z * (1 - 0.05 * slack * far)];
    },
  );

/** The peak of a cap: bent down at its sides, and longest in the middle. */
function visor(): BufferGeometry {
  const peak = new SphereGeometry(1, 20, 6, Math.PI / 2 - 0.95, 1.9, 0, Math.PI / 2);
  const { position } = peak.attributes;
  for (let i = 0; position && i < position.count; i++) {
    // From the rim of the cap outwards, over the same angle.
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    const turn = Math.atan2(x, z);
    const out = Math.hypot(x, z) || 0.001;
    const far = 0.9 + out * 0.78 * Math.cos(turn * 1.35) ** 0.6;
    position.setXYZ(
      i,
      far * Math.sin(turn),
      0.05 * y - 0.16 * Math.sin(turn) ** 2 - 0.1 * out * out,
      far * Math.cos(turn),
    );
  }
  peak.computeVertexNormals();
  return peak;
}

/** A part of a ball's skin between two heights that change with the angle from the front, in half turns. */
function clothRound(
  angle: number,
  columns: number,
  edges: (turn: number) => readonly [top: number, low: number],
) {
  const rows = 7;
  const cloth = new PlaneGeometry(1, 1, columns, rows);
  const { position } = cloth.attributes;
  for (let i = 0; position && i < position.count; i++) {
    const around = 2 * angle * position.getX(i);
    const [top, low] = edges(Math.abs(around) / Math.PI);
    const y = mix(low, top, position.getY(i) + 0.5);
    const out = Math.sqrt(1 - y * y);
    position.setXYZ(i, out * Math.sin(around), y, out * Math.cos(around));
  }
  return cloth;
}

/** Over nose and chin, and narrow at the cheeks, where its loops begin. */
const veil = () =>
  clothRound(0.9, 14, (turn) => {
    const narrow = smoothstep(0.12, 0.3, turn);
    return [mix(-0.07, -0.2, narrow), mix(-0.72, -0.5, narrow)];
  });

/** Over nose and chin, and as a band round the back of the head. */
const wrap = () =>
  clothRound(Math.PI, 40, (turn) => {
    const narrow = smoothstep(0.15, 0.55, turn);
    return [mix(-0.07, 0.02, narrow), mix(-0.72, -0.2, narrow)];
  });

/** From the seat of the trousers down and up again, thinner all the way to a round tip. */
function catTail(): BufferGeometry {
  const [rings, columns] = [28, 10];
  const way = new CatmullRomCurve3(
    [
      [-0.98, -0.3],
      [-1.3, -0.72],
      [-1.36, -1.12],
      [-1.08, -1.42],
      [-0.66, -1.44],
      [-0.3, -1.28],
      [-0.05, -1.3],
    ].map(([y, z]) => new Vector3(0, y, z)),
  );
  const tail = new TubeGeometry(way, rings, 1, columns);
  const { position } = tail.attributes;
  const middle = new Vector3();
  const corner = new Vector3();
  for (let i = 0; position && i < position.count; i++) {
    const done = Math.floor(i / (columns + 1)) / rings;
    way.getPointAt(done, middle);
    const thick = 0.115 * (1 - 0.45 * done) * Math.sqrt(1 - smoothstep(0.86, 1, done));
    corner
      .fromBufferAttribute(position as BufferAttribute, i)
      .sub(middle)
      .multiplyScalar(thick)
      .add(middle);
    position.setXYZ(i, corner.x, corner.y, corner.z);
  }
  tail.computeVertexNormals();
  return tail;
}

/** Corners beside each other in a cape. */
export const CAPE_COLUMNS = 21;

/** What accessories are made of, around the origin and of size 1. */
export const ACCESSORY_SHAPES = {
  sphere: () => new SphereGeometry(1, 16, 10),
  hemi: () => new SphereGeometry(1, 18, 7, 0, Math.PI * 2, 0, Math.PI / 2),
  cone: () => new ConeGeometry(1, 1, 12),
  cyl: () => new CylinderGeometry(1, 1, 1, 16),
  torus: () => new TorusGeometry(1, 0.18, 8, 24),
  ring: () => new TorusGeometry(1, 0.09, 6, 24),
  box: () => new BoxGeometry(1, 1, 1),
  arc: () => new TorusGeometry(1, 0.08, 6, 18, Math.PI),
  veil,
  wrap,
  catTail,
  /** Around the head, open above and below. */
  band: () => new CylinderGeometry(1, 0.94, 1, 24, 1, true),
  /** The part of a tube behind the figure. */
  cape: () => new CylinderGeometry(1, 1, 1, CAPE_COLUMNS - 1, 9, true, Math.PI - 1.2, 2.4),
  heart,
  star,
  strawHat,
  pointedHat,
  visor,
  canopy,
} satisfies Record<string, () => BufferGeometry>;

export type AccessoryShape = keyof typeof ACCESSORY_SHAPES;
