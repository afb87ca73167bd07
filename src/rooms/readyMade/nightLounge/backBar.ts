/*
 * Builds a cabinet, a glowing panel and shelves in one turned group, then fills the shelves with
 * randomly chosen bottles. Collider, lamps and sparkle points are given in room coordinates
 * instead, so they repeat the position by hand. The caller must have put a bakedLamps array on the
 * root's userData first, because the lamps are pushed onto it.
 */
import type { BufferGeometry } from 'three';
import type { Vec3 } from '@/core/three/vec3';
import { OLD_BRASS } from '@/rooms/three/metals';
import { turned } from '@/rooms/three/shapes';
import type { RoomKit } from '../kit/bakedRoomKit';
import { sparkle } from '../light/glow';

const WOOD = '#8a5c46';
const DRINKS = ['#d98a3a', '#8fae6a', '#c25a6a', '#e0c27a', '#5fa0a8', '#a86ab0', '#e6e0d0'];

/** Bottles before an amber light, on the wall opposite the TV. */
export function buildBackBar(kit: RoomKit, x: number, z: number): void {
  // The half turn makes local +z point into the room, towards smaller z, and mirrors x.
  const bar = kit.group(x, z, Math.PI);
  const box = (size: Vec3, at: Vec3, colour: string, glow = false) =>
    kit.box(size, at, colour, 0, bar, false, glow);
  box([6.2, 0.98, 0.42], [0, 0.49, 0.22], WOOD);
  box([6.3, 0.05, 0.48], [0, 1.005, 0.24], '#d4c2b2');
  // Not part of the turned group, so local z = 0.24 becomes z - 0.24 here.
  kit.collider([6.3, 1, 0.5], [x, 0.5, z - 0.24]);
  for (let k = 0; k < 5; k++) {
    box([1.12, 0.76, 0.02], [-2.44 + 1.22 * k, 0.5, 0.44], '#9c6c52');
    box([0.02, 0.2, 0.02], [-2.0 + 1.22 * k, 0.62, 0.46], OLD_BRASS);
  }
  box([6.2, 0.03, 0.02], [0, 0.06, 0.44], OLD_BRASS);
  // The lit panel is the light: everything before it is seen against its glow.
  box([5.8, 1.9, 0.02], [0, 2.25, 0.05], '#c9783c', true);
  for (const s of [-1, 1]) box([0.1, 2.1, 0.3], [s * 2.98, 2.2, 0.16], WOOD);
  box([6.2, 0.1, 0.34], [0, 3.28, 0.17], WOOD);
  // Each outline lists radius and height from the foot up, and begins and ends on the axis so that
  // the bottle is closed.
  const shapes = (
    [
      [
        [0, 0],
        [0.042, 0.005],
        [0.044, 0.19],
        [0.016, 0.25],
        [0.015, 0.32],
        [0, 0.32],
      ],
      [
        [0, 0],
        [0.058, 0.005],
        [0.06, 0.13],
        [0.018, 0.19],
        [0.018, 0.24],
        [0, 0.24],
      ],
      [
        [0, 0],
        [0.036, 0.005],
        [0.034, 0.26],
        [0.014, 0.3],
        [0.014, 0.37],
        [0, 0.37],
      ],
    ] as const
  ).map((profile) => kit.track(turned(profile, 10)));
  // The first height is the top of the counter (1.005 + 0.025), so that row needs no board. The
  // other boards end just under their bottles.
  for (const [row, y] of [1.03, 1.62, 2.16, 2.7].entries()) {
    if (row) {
      box([5.86, 0.035, 0.26], [0, y - 0.02, 0.18], WOOD);
      box([5.86, 0.012, 0.012], [0, y - 0.03, 0.315], OLD_BRASS);
    }
    // Steps are at least 0.12, twice the widest radius of 0.06, so neighbours don't run into each
    // other.
    for (let at = -2.75; at < 2.75; at += 0.12 + 0.1 * kit.random()) {
      // Gaps, and here and there a stack of glasses.
      const pick = kit.random();
      // Skipping still advances the position, which leaves an empty place in the row.
      if (pick < 0.16) continue;
      const kind = Math.floor(kit.random() * 3);
      // The draw that decided on a gap also picks the colour: 0.5 gives 48, and 48 % 7 is 6, the
      // last drink.
      const bottle = kit.mesh(
        shapes[kind] as BufferGeometry,
        kit.material(DRINKS[Math.floor(pick * 97) % DRINKS.length] as string),
        [at, y, 0.17 + 0.05 * kit.random()],
        bar,
      );
      Object.assign(bottle.userData, { noShade: true, lightStep: 0.9 });
    }
  }
  kit.root.userData.bakedLamps.push(
    { at: [x, 2.2, z - 0.5], colour: '#ff9e58', intensity: 9, range: 7, size: [2.6, 0.8, 0.05] },
    // Bottles are glass: light comes through them as well.
    { at: [x, 2.1, z - 1.4], colour: '#ffc28c', intensity: 3, range: 2.6, size: [2.8, 0.8, 0.05] },
  );
  // flatMap yields one flat list of nine numbers, three points as x, y, z in turn.
  kit.root.add(
    sparkle(
      [-2, 0, 2].flatMap((side) => [x + side, 2.25, z - 0.1]),
      3,
      '#ff8a3c',
      0.22,
    ),
  );
}
