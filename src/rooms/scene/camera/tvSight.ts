import { Matrix4, Vector3 } from 'three';
import type { SceneState } from '../sceneState';
import type { Television } from '../television/television';

/** Somebody whose seat points further past the television sits there to talk. */
const FACING_RADIANS = 0.4;
/** From the side of the room one sees a thin strip of picture: cosine of the angle to where the screen looks. */
const LEAST_FRONTAL = 0.5;
/** From further away, a screen is a part of the room and needs no raised eyes. */
const reachOf = (width: number) => Math.max(6, 2 * width);
/** Of somebody seated, with a hat, above their seat. */
const HEAD_TOP = 1.1;
const MOST_STRETCH = 0.6;
const AIR = 1.05;
const WIDEST_LENS = 105;

type Screen = Pick<Television, 'size' | 'centre' | 'facing'>;

/** What somebody sees of the television from their seat. */
export function createTvSight(state: SceneState, tv: Screen) {
  const { camera } = state;
  const centre = new Vector3();
  const facing = new Vector3();
  const corner = new Vector3();
  const turn = new Matrix4();

  return {
    isBefore(seat: number): boolean {
      const { layout } = state;
      const [x, z] = layout.seats[seat] ?? [0, 0];
      if (layout.lying?.(seat)) return false;
      tv.centre(centre);
      tv.facing(facing);
      const [dx, dz] = [centre.x - x, centre.z - z];
      const far = Math.hypot(dx, dz);
      const heading = layout.heading(seat);
      const ahead = (Math.sin(heading) * dx + Math.cos(heading) * dz) / far;
      const inFront = -(facing.x * dx + facing.z * dz) / far;
      return inFront > LEAST_FRONTAL && far <= reachOf(tv.size.width) && ahead >= Math.cos(FACING_RADIANS);
    },

    /** How far to raise an eye on this seat, so that it looks over the heads in front at the picture's lower edge. */
    stretch(seat: number, eye: Vector3): number {
      const { seats, height } = state.layout;
      tv.centre(centre);
      const far = Math.hypot(centre.x - eye.x, centre.z - eye.z);
      const [ux, uz] = [(centre.x - eye.x) / far, (centre.z - eye.z) / far];
      const bottom = centre.y - tv.size.height / 2;
      let needed = eye.y;
      for (const [other, [x, z]] of seats.entries()) {
        const [dx, dz] = [x - eye.x, z - eye.z];
        const share = (dx * ux + dz * uz) / far;
        const aside = Math.abs(dx * uz - dz * ux);
        if (other === seat || share < 0.05 || share > 0.9 || aside > (share * tv.size.width) / 2 + 0.3)
          continue;
        needed = Math.max(needed, (height(other) + HEAD_TOP - bottom * share) / (1 - share));
      }
      return Math.min(MOST_STRETCH, needed - eye.y);
    },

    /** The lens with which the whole picture can be seen from there, looking at its middle. */
    lensFrom(from: Vector3, least: number): number {
      tv.centre(centre);
      tv.facing(facing);
      turn.lookAt(from, centre, camera.up).invert();
      let widest = Math.tan((least * Math.PI) / 360);
      for (const side of [-0.5, 0.5])
        for (const height of [-0.5, 0.5]) {
          corner.set(facing.z, 0, -facing.x).multiplyScalar(side * tv.size.width);
          corner
            .add(centre)
            .sub(from)
            .setY(centre.y - from.y + height * tv.size.height);
          corner.applyMatrix4(turn);
          const { x, y, z } = corner;
          widest = Math.max(widest, (AIR * Math.abs(y)) / -z, (AIR * Math.abs(x)) / -z / camera.aspect);
        }
      return Math.min(WIDEST_LENS, (Math.atan(widest) * 360) / Math.PI);
    },
  };
}
