/*
 * Furnishes the walls: ribs and a low cabinet along z = -9.4, plants, a glowing crescent, two
 * posters and the bodies of the standing lamps. Colliders are added for the cabinet and the lamps
 * alone. The lamp positions come from the list that also places their light, so both stay
 * together.
 */
import {
  CatmullRomCurve3,
  CylinderGeometry,
  DoubleSide,
  MeshStandardMaterial,
  PlaneGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import type { Spot } from '@/core/three/vec3';
import { OLD_BRASS } from '@/rooms/three/metals';
import { plants } from '../furniture/furniture';
import type { RoomKit } from '../kit/bakedRoomKit';
import { TRIPODS } from './lamps';

const QUARTER = Math.PI / 2;

/** Panels, posters, and the neon moon. */
export function buildWalls(kit: RoomKit) {
  const { box, cylinder, root } = kit;
  const plant = plants(kit);
  // Ribs behind the TV catch the violet strip below them.
  for (let k = 0; k < 42; k++)
    box([0.09, 4.2, 0.07], [-4.92 + 0.24 * k, 3.28, -9.93], '#6b4468').userData.lightStep = 0.8;
  box([7, 0.44, 0.65], [0, 0.3, -9.4], '#6a566f', 0.04);
  // The plate reaches from 0.51 to 0.54 and so overlaps the body, which ends at 0.52. The plant
  // below stands at 0.54, right on it.
  box([7.06, 0.03, 0.68], [0, 0.525, -9.4], '#8a6248', 0.008);
  kit.collider([7, 0.55, 0.7], [0, 0.28, -9.4]);
  for (const x of [-2.7, -1.35, 0, 1.35, 2.7]) {
    box([1.28, 0.32, 0.03], [x, 0.3, -9.065], '#54405a', 0.01);
    box([0.3, 0.02, 0.025], [x, 0.4, -9.04], OLD_BRASS);
  }
  box([6.7, 0.03, 0.03], [0, 1.05, -9.55], '#c3a4ff', 0, root, false, true);
  plant(2.8, 0.54, -9.35, 1, '#a97256', 0.45);
  for (const [i, [x, z]] of (
    [
      [-8.8, -8.7],
      [-8.9, 8.7],
      [9, 8.4],
    ] as const
  ).entries())
    plant(x, 0.02, z, i + 3, ['#a97256', '#7c5a86', '#a97256'][i], 1.75);

  const outline = new CatmullRomCurve3(moonOutline(), true);
  kit.mesh(
    new TubeGeometry(outline, 64, 0.028, 8, true),
    kit.material('#ff9cdb', false, true),
    [-9.84, 3.65, -4.5],
  );
  // A slightly larger, thicker and darker crescent nearer the wall backs the glowing one. The
  // outline is made afresh because multiplyScalar changes its points in place.
  const back = new CatmullRomCurve3(
    moonOutline().map((p) => p.multiplyScalar(1.02)),
    true,
  );
  kit.mesh(new TubeGeometry(back, 48, 0.05, 6, true), kit.material('#54304f'), [-9.92, 3.65, -4.5]);

  for (const [i, z] of [-7, -2].entries()) {
    box([0.09, 1.2, 0.88], [-9.94, 3, z], '#ad784a', 0.015);
    const map = kit.srgbTexture(256, 364, (context) => paintPoster(context, i ? '#598e7b' : '#4b8caa'));
    // The frame's front is at x = -9.895, so the sheet lies 0.01 before it and doesn't flicker. A
    // plane faces +z, and the quarter turn points it into the room.
    kit.mesh(new PlaneGeometry(0.72, 1.02), kit.track(new MeshStandardMaterial({ map, roughness: 0.8 })), [
      -9.885,
      3,
      z,
    ]).rotation.y = QUARTER;
  }
  for (const [x, z] of TRIPODS) {
    kit.collider([0.6, 2.2, 0.6], [x, 1.1, z]);
    for (let k = 0; k < 3; k++) {
      const a = (k * 2 * Math.PI) / 3;
      const leg = cylinder(
        0.018,
        0.028,
        2.24,
        [x + 0.2 * Math.sin(a), 1.11, z + 0.2 * Math.cos(a)],
        '#98633d',
      );
      leg.userData.lightStep = 3;
      // Each leg leans towards the lamp's axis: its middle is 0.2 away, and 1.12 * sin(0.17) is
      // about 0.19, so the tops nearly meet.
      leg.rotation.set(-0.17 * Math.cos(a), 0, 0.17 * Math.sin(a));
    }
    const shade = kit.track(
      new MeshStandardMaterial({
        color: '#ffbe80',
        emissive: '#f0a866',
        emissiveIntensity: 1,
        side: DoubleSide,
      }),
    );
    // The shade is an open tube from 2.16 to 2.56, hence the two-sided material; the brass discs
    // close it at just those heights.
    kit.mesh(new CylinderGeometry(0.36, 0.46, 0.4, 32, 1, true), shade, [x, 2.36, z]);
    cylinder(0.37, 0.37, 0.02, [x, 2.56, z], OLD_BRASS);
    cylinder(0.47, 0.47, 0.018, [x, 2.16, z], OLD_BRASS);
  }
}

/** A crescent of two bows. */
function moonOutline(): Vector3[] {
  // A point on a cubic Bézier curve, worked out for x and y separately.
  const bow = (from: Spot, a: Spot, b: Spot, to: Spot, t: number) => {
    const at = (k: 0 | 1) =>
      (1 - t) ** 3 * from[k] + 3 * t * (1 - t) ** 2 * a[k] + 3 * t * t * (1 - t) * b[k] + t ** 3 * to[k];
    return [at(0), at(1)] as const;
  };
  // Stops at 11/12, because t = 1 is where the other bow starts and would double the crescent's
  // tips.
  const steps = Array.from({ length: 12 }, (_, i) => i / 12);
  const points = [
    ...steps.map((t) => bow([0.35, 0.68], [-1, 0.8], [-1, -0.8], [0.35, -0.68], t)),
    ...steps.map((t) => bow([0.35, -0.68], [-0.6, -0.5], [-0.6, 0.5], [0.35, 0.68], t)),
  ] as const;
  return points.map(([x, y]) => new Vector3(0, y, -x));
}

function paintPoster(c: CanvasRenderingContext2D, block: string) {
  // Lets the drawing count in 128 by 182 units on a canvas of 256 by 364.
  c.scale(2, 2);
  c.fillStyle = '#e7dfca';
  c.fillRect(0, 0, 128, 182);
  c.strokeStyle = '#b67d50';
  c.lineWidth = 5;
  c.beginPath();
  c.arc(64, 66, 30, 0, 7);
  c.stroke();
  c.fillStyle = block;
  c.fillRect(42, 92, 44, 42);
  c.fillStyle = '#3a2c3a';
  c.fillRect(30, 154, 68, 3);
}
