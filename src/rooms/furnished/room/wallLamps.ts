import { AdditiveBlending, CylinderGeometry, Group, MeshBasicMaterial, PlaneGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { kindOf } from '@/core/den/itemCatalog';
import { windowToRoom } from '@/core/den/walls';
import type { WallSide } from '@/core/wire/den';
import { OLD_BRASS } from '@/rooms/three/metals';
import { keptPicture } from '../tools/kept';
import type { DenTools } from '../tools/types';
import type { DenPlan } from './plan';

/** A stretch of wall this long looks forgotten. */
const BARE = 2.4;
/** Between two lamps of one stretch. */
const APART = 3.4;
const CORNER = 0.7;
const BESIDE = 0.35;
const NEAR_WALL = 1.1;
const HEIGHT = 1.95;
const TV_HALF = 1.5;
/** Light on the wall from its skirting to the moulding under the ceiling, before the boards that stand out of it. */
const WASH = { wide: 2.6, high: 3.1, foot: 0.13, ahead: 0.056 };

type Stretch = [from: number, to: number];

/** What stands at a wall, hangs on it or opens it, in metres along it. */
function takenStretches({ half, items, tv, walls, windows }: DenPlan, side: WallSide): Stretch[] {
  /** How far along this wall a point of the room is, and how far from it. */
  const seen = (x: number, z: number) =>
    ({
      S: [x, half - z],
      N: [-x, half + z],
      E: [-z, half - x],
      W: [z, half + x],
    })[side] as [along: number, away: number];
  const alongX = side === 'S' || side === 'N';
  const taken: Stretch[] = windows
    .filter(({ wall }) => wall === side)
    .map(({ x, w }) => [x - w / 2 - 0.75, x + w / 2 + 0.75]);
  const take = (x: number, z: number, reach: number, near = NEAR_WALL) => {
    const [along, away] = seen(x, z);
    if (away < near) taken.push([along - reach, along + reach]);
  };
  for (const { type, x, z, rot } of items) {
    const { w = 0, d = 0 } = kindOf(type) ?? {};
    take(x, z, (rot % 2 === 0) === alongX ? w / 2 + BESIDE : d / 2 + BESIDE);
  }
  take(tv.x, tv.z, TV_HALF + BESIDE);
  for (const { x1, z1, x2, z2 } of walls)
    for (const [x, z] of [
      [x1, z1],
      [x2, z2],
    ] as const)
      take(x, z, 0.6, 0.2);
  return taken;
}

/** A shade that is open above and below throws two cones, which widen and fade; a round spot would look like a disc. */
function paintWash(context: CanvasRenderingContext2D) {
  const { width, height } = context.canvas;
  const picture = context.createImageData(width, height);
  for (let row = 0; row < height; row++)
    for (let column = 0; column < width; column++) {
      const x = ((column + 0.5) / width - 0.5) * WASH.wide;
      const y = WASH.foot + (1 - (row + 0.5) / height) * WASH.high - HEIGHT;
      const away = Math.abs(y - 0.06);
      const cone = Math.exp(-((x / (0.16 + 0.5 * away)) ** 2)) / (1 + 1.4 * away ** 2);
      const air = 0.35 * Math.exp(-(x ** 2 + y ** 2) / 0.5);
      const edge = Math.min(1, (1 - Math.abs(x) / (WASH.wide / 2)) * 3, (y + HEIGHT - WASH.foot) * 2);
      const light = 255 * Math.min(1, (0.75 * cone + air) * edge);
      picture.data.set([light, light, light, 255], (row * width + column) * 4);
    }
  context.putImageData(picture, 0, 0);
}

/** Where lamps go along one wall. */
export function bareSpots(plan: DenPlan, side: WallSide): number[] {
  const end = plan.half - CORNER;
  const taken = takenStretches(plan, side).sort(([a], [b]) => a - b);
  const spots: number[] = [];
  let from = -end;
  for (const [start, stop] of [...taken, [end, end] as Stretch]) {
    const free = Math.min(start, end) - from;
    const lamps = free < BARE ? 0 : Math.max(1, Math.round(free / APART));
    for (let n = 0; n < lamps; n++) spots.push(from + (free * (n + 0.5)) / lamps);
    from = Math.max(from, stop);
  }
  return spots;
}

/** Small lamps on bare walls. They make way for whatever the owner puts there. */
export function hangWallLamps(den: DenTools, parent: Group, plan: DenPlan, day: boolean) {
  const washes: PlaneGeometry[] = [];
  for (const [side, turn] of [
    ['S', Math.PI],
    ['E', -Math.PI / 2],
    ['N', 0],
    ['W', Math.PI / 2],
  ] as const)
    for (const along of bareSpots(plan, side)) {
      const { x, z } = windowToRoom(side, along, plan.half);
      const lamp = new Group();
      lamp.position.set(x, HEIGHT, z);
      lamp.rotation.y = turn;
      parent.add(lamp);
      den.metalBox([0.07, 0.2, 0.014], [0, -0.03, 0.008], OLD_BRASS, 0.35, lamp);
      den.metalCylinder(0.008, 0.13, [0, -0.08, 0.07], OLD_BRASS, 0.35, lamp).rotation.x = Math.PI / 2;
      den.metalCylinder(0.008, 0.08, [0, -0.05, 0.135], OLD_BRASS, 0.35, lamp);
      const shade = den.mesh(
        den.cachedGeometry('wall lamp', () => new CylinderGeometry(0.07, 0.12, 0.18, 28, 1, true)),
        den.finish('shade', '#ffcf8c'),
        [0, 0.06, 0.135],
        lamp,
      );
      shade.castShadow = false;
      washes.push(
        new PlaneGeometry(WASH.wide, WASH.high)
          .translate(0, WASH.high / 2 + WASH.foot, WASH.ahead)
          .rotateY(turn)
          .translate(x, 0, z),
      );
      den.light.lamp(x * 0.93, z * 0.93, 3.2, day ? 0.2 : 0.34);
    }
  if (!washes.length) return;
  const glow = new MeshBasicMaterial({
    map: keptPicture(den, 'wall lamp light', 64, 128, paintWash),
    color: '#ffab5e',
    transparent: true,
    opacity: day ? 0.3 : 0.6,
    blending: AdditiveBlending,
    depthWrite: false,
  });
  const wash = den.mesh(mergeGeometries(washes), den.track(glow), [0, 0, 0], parent);
  wash.castShadow = wash.receiveShadow = false;
  wash.renderOrder = 1;
  for (const part of washes) part.dispose();
}
