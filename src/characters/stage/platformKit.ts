import {
  BoxGeometry,
  type BufferGeometry,
  type ColorRepresentation,
  Group,
  LatheGeometry,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  TorusGeometry,
  Vector2,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';

/** Metres. Wide enough for a pet to walk around its owner. */
export const PET_STAGE_RADIUS = 1.2;

const FULL_TURN = Math.PI * 2;
const QUARTER = Math.PI / 2;

/** Radius and height of the stand's outline, from the middle of its foot to the middle of its top. */
const BODY_OUTLINE = [
  [0, -0.13],
  [0.88, -0.13],
  [0.98, -0.11],
  [1, -0.075],
  [0.98, -0.04],
  [0.93, -0.012],
  [0.89, 0],
  [0, 0],
] as const;

interface Arc {
  from: number;
  length: number;
}

/** A thin band that lies flat around the middle, or a part of one. */
function band(radius: number, thickness: number, height: number, arc: Arc = { from: 0, length: FULL_TURN }) {
  const steps = Math.max(8, Math.ceil((48 * arc.length) / FULL_TURN));
  return new TorusGeometry(radius, thickness, 4, steps, arc.length)
    .rotateX(-QUARTER)
    .rotateY(arc.from)
    .translate(0, height, 0);
}

const fourTimes = (make: (turn: number) => BufferGeometry) =>
  [0, 1, 2, 3].map((quarter) => make(quarter * QUARTER));

function tick(index: number): BufferGeometry {
  const length = index % 2 ? 0.035 : 0.06;
  return new BoxGeometry(0.012, 0.004, length).translate(0, 0.003, 0.71).rotateY((index * Math.PI) / 4);
}

const diamond = (turn: number) =>
  new BoxGeometry(0.025, 0.004, 0.025)
    .rotateY(Math.PI / 4)
    .translate(0, 0.006, 0.79)
    .rotateY(turn);

function merged(parts: BufferGeometry[]): BufferGeometry {
  const whole = mergeGeometries(parts);
  for (const part of parts) part.dispose();
  return whole;
}

/** Draws the stands under characters. All of a kit share shapes and materials, so they are cheap to make. */
export function createPlatformKit() {
  const body = new MeshStandardMaterial({ color: '#30384e', roughness: 0.48, metalness: 0.35 });
  const pieces: [BufferGeometry, Material][] = [
    [
      new LatheGeometry(
        BODY_OUTLINE.map(([radius, height]) => new Vector2(radius, height)),
        48,
      ),
      body,
    ],
    [
      merged([band(0.94, 0.012, -0.025), band(0.985, 0.009, -0.095)]),
      new MeshStandardMaterial({ color: '#817caa', roughness: 0.3, metalness: 0.65 }),
    ],
    [
      merged([
        band(0.79, 0.004, 0.003),
        ...fourTimes((turn) => band(0.84, 0.009, 0.004, { from: turn + 0.12, length: 0.32 * Math.PI })),
        ...Array.from({ length: 8 }, (_, index) => tick(index)),
      ]),
      new MeshBasicMaterial({ color: '#867fbb' }),
    ],
    [
      merged([
        ...fourTimes((turn) => band(0.993, 0.012, -0.063, { from: turn + 0.22, length: 0.27 * Math.PI })),
        ...fourTimes(diamond),
      ]),
      new MeshBasicMaterial({ color: '#b3b0ff' }),
    ],
  ];

  return {
    /** Its top is at height 0; make it wider or narrower by its scale along x and z. */
    create(radius: number): Group {
      const platform = new Group();
      platform.name = 'character-platform';
      for (const [geometry, material] of pieces) platform.add(new Mesh(geometry, material));
      platform.scale.set(radius, 1, radius);
      return platform;
    },
    setColor(color: ColorRepresentation) {
      body.color.set(color);
    },
    dispose() {
      for (const [geometry, material] of pieces) {
        geometry.dispose();
        material.dispose();
      }
    },
  };
}
