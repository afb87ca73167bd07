/*
 * Puts the stage block, screen trim, curtains, gathered swags, a sunburst and two rows of side
 * fittings at fixed hall coordinates, with the screen end at negative z. `buildStage` fills the
 * kit it is given and appends warm lamps to the caller's `baked` list. One velvet material is made
 * first and then shared by the curtains and by `swag`, which shapes each piece of hanging cloth.
 * The bulb positions are gathered in one flat list that feeds both the instanced bulbs and their
 * sparkle, and the bulb mesh is returned to the caller.
 */
import {
  CircleGeometry,
  IcosahedronGeometry,
  InstancedMesh,
  type Material,
  Matrix4,
  MeshBasicMaterial,
  Shape,
  ShapeGeometry,
  Vector3,
} from 'three';
import { CINEMA_HALL, CINEMA_SCREEN, CINEMA_STAGE } from '@/core/rooms/cinemaPlaces';
import type { Vec3 } from '@/core/three/vec3';
import { GOLD } from '@/rooms/three/metals';
import { smoothSheet } from '@/rooms/three/smoothSheet';
import { curtain } from '../furniture/upholstery';
import type { RoomKit } from '../kit/bakedRoomKit';
import { type BakedLamp, sparkle } from '../light/glow';
import { velvet } from './velvet';

const QUARTER = Math.PI / 2;
const { halfDepth, height } = CINEMA_HALL;

/** The screen between its curtains, and the stage below it. */
export function buildStage(kit: RoomKit, baked: BakedLamp[]) {
  const { box, root } = kit;
  const { front, height: stage } = CINEMA_STAGE;
  const { z: screen, width, height: tall, centerY } = CINEMA_SCREEN;
  box([19, stage, halfDepth + front], [0, stage / 2, (front - halfDepth) / 2], '#6a4034').userData.lightStep =
    0.7;
  box([19, 0.05, 0.06], [0, stage - 0.02, front + 0.02], GOLD).userData.lightStep = 1.2;
  kit.collider([19, 1.2, 2.4], [0, 0.6, -12.8]);
  box([12.4, 0.7, 0.06], [0, 0.85, screen + 0.02], '#3a161c');
  for (const s of [-1, 1]) {
    box([0.5, height, 0.3], [s * 6.22, height / 2, -13.45], '#7a4640').userData.lightStep = 0.7;
    // The strips sit on the post's two edges, 6.22 - 0.25 = 5.97 and 6.22 + 0.25 = 6.47, and reach
    // 0.04 further forward than the post.
    for (const x of [5.97, 6.47])
      box([0.05, height, 0.34], [s * x, height / 2, -13.43], GOLD).userData.lightStep = 0.9;
    box([0.07, tall + 0.5, 0.08], [s * (width / 2 + 0.22), centerY, screen + 0.05], GOLD).userData.lightStep =
      0.9;
  }
  const cloth = velvet(kit);
  for (const s of [-1, 1]) {
    curtain(kit, [1.4, 7.95], [s * 7.1, 4.44, -13.5], 0, cloth, { fold: 0.35, depth: 0.2 });
    curtain(kit, [3, 7.95], [s * 8.1, 4.44, -13.2], 0, cloth, { fold: 0.43, depth: 0.3 });
  }
  // Swags along the top, each a half round of gathered cloth.
  for (let k = 0; k < 5; k++) swag(kit, -5.16 + 2.58 * k, 2.58, cloth);
  // Five swags of 2.58 side by side make 12.9, so the rail must change with their number or width.
  box([12.9, 0.1, 0.12], [0, 7.86, -13.16], GOLD).userData.lightStep = 1.4;
  // The outline starts 0.32 above its own origin. Turning the mesh about z therefore swings the
  // ray around the sunburst's centre and leaves a gap around the half disc of radius 0.27.
  const ray = kit.track(
    new ShapeGeometry(
      new Shape(
        [
          [-0.03, 0.32],
          [0.03, 0.32],
          [0.085, 0.95],
          [0, 1.02],
          [-0.085, 0.95],
        ].map(([x, y]) => new Vector3(x, y, 0) as never),
      ),
    ),
  );
  // Ray 4 stands upright, and rays 0 and 8 lean 1.35 radians to either side.
  for (let k = 0; k < 9; k++)
    kit.mesh(ray, kit.material(k % 2 ? '#e2b765' : GOLD), [0, 7.36, -12.98]).rotation.z =
      ((k - 4) / 4) * 1.35;
  kit.mesh(new CircleGeometry(0.27, 28, 0, Math.PI), kit.material('#ffd9a0', false, true), [0, 7.36, -12.97]);
  for (const s of [-1, 1]) {
    box([0.62, 2.1, 0.5], [s * 7.2, stage + 1.09, -12.2], '#3a3236', 0.03);
    for (const [y, r] of [
      [1.66, 0.1],
      [1.25, 0.2],
      [0.66, 0.24],
    ] as const) {
      // The grey disc ends at z -11.93 and the gold one at -11.938. The wider gold disc therefore
      // shows only as a rim 0.02 wide.
      const cone = kit.cylinder(r, r, 0.03, [s * 7.2, stage + y, -11.945], '#5a5054');
      cone.rotation.x = QUARTER;
      const ring = kit.cylinder(r + 0.02, r + 0.02, 0.02, [s * 7.2, stage + y, -11.948], GOLD);
      ring.rotation.x = QUARTER;
    }
    box([0.66, 0.05, 0.54], [s * 7.2, stage + 2.15, -12.2], GOLD, 0.01);
  }

  // Three numbers per bulb, x, y, z; a push of any other length would shift every later bulb.
  const places: number[] = [];
  for (let k = 0; k < 20; k++) places.push(-8.9 + 0.9 * k + 0.35, 0.35, -11.57);
  for (const s of [-1, 1]) for (let y = 0.8; y < 7.75; y += 0.32) places.push(s * 6.2, y, -13.27);
  for (let k = 0; k < 39; k++) places.push(-6.2 + 0.32 * k, 7.75, -13.05);
  const bulbs = new InstancedMesh(
    kit.track(new IcosahedronGeometry(0.045)),
    kit.track(new MeshBasicMaterial({ color: '#ffd69c' })),
    places.length / 3,
  );
  for (let i = 0; i < bulbs.count; i++)
    bulbs.setMatrixAt(
      i,
      new Matrix4().makeTranslation(
        places[i * 3] as number,
        places[i * 3 + 1] as number,
        places[i * 3 + 2] as number,
      ),
    );
  root.add(bulbs, sparkle(places, 0.62, '#ffae62', 0.75));
  // The long side of `size` follows a row of bulbs: x along the top and the stage edge, y up the
  // sides.
  const warm = (at: Vec3, intensity: number, range: number, size: Vec3) =>
    baked.push({ at, colour: '#ffb070', intensity, range, size });
  warm([0, 7.5, -12.8], 4, 4.5, [6, 0.02, 0.02]);
  for (const s of [-1, 1]) warm([s * 6.3, 4.2, -12.9], 5, 4.5, [0.02, 3.4, 0.02]);
  warm([0, 0.3, -11.3], 2.2, 3, [9, 0.02, 0.02]);
  return bulbs;
}

function swag(kit: RoomKit, x: number, width: number, surface: Material) {
  const [across, down] = [20, 14];
  const position: number[] = [];
  const uv: number[] = [];
  const index: number[] = [];
  for (let j = 0; j <= down; j++)
    for (let i = 0; i <= across; i++) {
      const u = i / across;
      const v = j / down;
      // A parabola, 0 at both ends and 1 in the middle. The lower edge thus hangs at 8.0 at the
      // ends and 7.25 in the middle, and the ends stay flat at z -13.25, where neighbours meet.
      const hang = 1 - (2 * u - 1) ** 2;
      const y = 8.32 - v * (0.32 + 0.75 * hang);
      position.push(
        x + (u - 0.5) * width,
        y,
        -13.25 + 0.22 * hang * Math.sin(Math.PI * v * 0.9) + 0.05 * Math.sin(v * Math.PI * 7) * hang,
      );
      // The velvet picture runs down the cloth 3.5 times, in step with the 3.5 waves of the small
      // sine above.
      uv.push(v * 3.5, u);
      // The first row and column have no cell behind them. At i = 1, j = 1, `a` is 22 and the
      // triangles are 0, 21, 22 and 0, 22, 1, which face the hall.
      if (!i || !j) continue;
      const a = j * (across + 1) + i;
      index.push(a - across - 2, a - 1, a, a - across - 2, a, a - across - 1);
    }
  const made = smoothSheet(position, index, uv);
  Object.assign(kit.mesh(made, surface, [0, 0, 0]).userData, { noShade: true });
}
