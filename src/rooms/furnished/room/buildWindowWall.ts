import { DoubleSide, Group, MeshPhysicalMaterial, PlaneGeometry } from 'three';
import { OLD_BRASS } from '@/rooms/three/metals';
import type { DenTools } from '../tools/types';
import { curtain } from './curtain';
import { sunPatch } from './sunPatch';

export interface Opening {
  x: number;
  width: number;
}

interface WindowWall {
  openings: Opening[];
  night: boolean;
  /** Behind clouds the sun draws no windows on the floor. */
  overcast: boolean;
  potColour: string;
  /** Lays a piece of the wall's pattern from x0 to x1 and y0 to y1. */
  surface: (parent: Group, x0: number, x1: number, y0: number, y1: number) => void;
}

const TRIM = '#f4ead8';
const CREAM = '#efe1c6';
const SILL = 0.8;
const HEAD = 2.6;

/** A wall at local z = half with its windows: frames, sills, curtains, plants and the sun on the floor. */
export function buildWindowWall(
  den: DenTools,
  frame: Group,
  half: number,
  { openings, night, overcast, potColour, surface }: WindowWall,
) {
  const { box, cylinder, finish, mesh, metalCylinder, track } = den;
  // Inside this group x runs as in the frame, and +z points into the room.
  const wall = new Group();
  wall.position.z = half;
  wall.rotation.y = Math.PI;
  frame.add(wall);
  const cloth = den.ownMaterial('soft', CREAM);
  cloth.side = DoubleSide;
  const glass = track(
    new MeshPhysicalMaterial({
      color: '#cfe6f5',
      transparent: true,
      opacity: 0.1,
      roughness: 0.05,
      clearcoat: 1,
    }),
  );
  let x = -half;
  // The wall looks the other way, so its own x runs against that of the frame.
  for (const { x: along, width } of [...openings].sort((a, b) => b.x - a.x)) {
    const centre = -along;
    const [from, to] = [centre - width / 2, centre + width / 2];
    surface(wall, x, from, 0, 3.4);
    surface(wall, from, to, 0, SILL);
    surface(wall, from, to, HEAD, 3.4);
    x = to;
    const wood = (size: [number, number, number], at: [number, number, number]) =>
      box(size, at, TRIM, 0.008, wall);
    // The wall is thick: the frame sits back in it, and its sides catch the daylight.
    box([width, 0.02, 0.2], [centre, HEAD - 0.01, -0.1], TRIM, 0, wall);
    for (const side of [from + 0.01, to - 0.01]) box([0.02, 1.8, 0.2], [side, 1.7, -0.1], TRIM, 0, wall);
    wood([width + 0.24, 0.11, 0.05], [centre, HEAD + 0.045, 0.02]);
    wood([width + 0.3, 0.03, 0.08], [centre, HEAD + 0.112, 0.03]);
    for (const side of [from - 0.045, to + 0.045]) wood([0.1, 1.84, 0.045], [side, 1.7, 0.018]);
    for (const side of [from + 0.03, to - 0.03, centre]) wood([0.06, 1.8, 0.05], [side, 1.7, -0.1]);
    for (const y of [SILL + 0.03, 1.85, HEAD - 0.03]) wood([width, 0.05, 0.05], [centre, y, -0.1]);
    for (const side of [-1, 1]) wood([0.022, 1.8, 0.03], [centre + (side * width) / 4, 1.7, -0.1]);
    wood([width + 0.4, 0.045, 0.36], [centre, 0.775, 0.04]);
    const pane = mesh(new PlaneGeometry(width, 1.8), glass, [centre, 1.7, -0.11], wall);
    // By day the sun comes in; at night the engine's sun still shines, and must stay outside.
    pane.castShadow = night || overcast;

    const rod = metalCylinder(0.014, width + 1.35, [centre, 2.84, 0.13], OLD_BRASS, 0.3, wall);
    rod.rotation.z = Math.PI / 2;
    for (const side of [-1, 1]) {
      den.ellipsoid(
        [centre + side * (width / 2 + 0.69), 2.84, 0.13],
        [0.03, 0.026, 0.026],
        OLD_BRASS,
        wall,
      ).material = den.metal(OLD_BRASS, 0.3);
      const hung = mesh(
        den.cachedGeometry('curtain', () => curtain(0.62, 2.78)),
        cloth,
        [centre + side * (width / 2 + 0.27), 1.42, 0.13],
        wall,
      );
      hung.scale.x = side;
      const tie = cylinder(
        0.19,
        0.19,
        0.05,
        [centre + side * (width / 2 + 0.27), 1.17, 0.13],
        OLD_BRASS,
        wall,
      );
      tie.scale.z = 0.33;
      tie.material = finish('soft', OLD_BRASS);
    }
    for (const [n, side] of [-0.6, 0.55].entries()) {
      const sill = new Group();
      sill.position.set(centre - side, 0.797, 0.08);
      wall.add(sill);
      den.pot(sill, 0.068, 0.05, 0.12, potColour);
      den.foliage(sill, 0.15, n ? 0.13 : 0.16, n ? '#6f9a55' : '#4f7d4a', n ? 0.9 : 0.1);
    }
    if (!overcast) sunPatch(den, wall, frame.rotation.y, centre, width, night);
  }
  surface(wall, x, half, 0, 3.4);
}
