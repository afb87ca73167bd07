import { MathUtils, type Vector2, Vector3 } from 'three';
import type { SceneState } from '../sceneState';
import type { Television } from '../television/television';
import { freeHeight } from './freeHeight';

/** Somebody whose seat points further past the television sits there to talk. */
const FACING_RADIANS = 0.4;
/** From the side of the room one sees a thin strip of picture: cosine of the angle to where the screen looks. */
const LEAST_FRONTAL = 0.5;
/** From further away, a screen is a part of the room and needs no raised eyes. */
const reachOf = (width: number) => Math.max(6, 2 * width);
/** Of somebody seated, with a hat, above their seat. */
const HEAD_TOP = 1.1;
const MOST_STRETCH = 0.6;
/** A wider lens shows little but floor and ceiling; whoever sits nearer leans back. */
const WIDEST_LENS = 100;
const MOST_SHIFT = 1.5;
/** Across the picture and on its free height, round the film. */
const AIR = 1.04;

type Screen = Pick<Television, 'size' | 'centre' | 'facing'>;

/**
 * What somebody sees of the television from their seat. Their view stays level and square to the screen, and the lens is
 * shifted towards it, as on an architect's camera: a film stays straight from below and from the side.
 */
export function createTvSight(state: SceneState, tv: Screen) {
  const { camera, canvas } = state;
  const centre = new Vector3();
  const facing = new Vector3();
  const gaze = new Vector3();

  /** How far ahead, to the right and up the middle of the screen is for a view square to it. */
  function measure(from: Vector3) {
    tv.centre(centre).sub(from);
    tv.facing(facing);
    return {
      ahead: -facing.dot(centre),
      right: facing.z * centre.x - facing.x * centre.z,
      up: centre.y,
    };
  }

  /** Half the height of a picture that holds the whole film, at the screen. */
  function halfNeeded(): number {
    const { width, height } = tv.size;
    const { share } = freeHeight(canvas);
    return (AIR * Math.max(height / share, width / camera.aspect)) / 2;
  }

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

    /** The way to look at it: level, and square to the screen. */
    gaze: (to: Vector3) => tv.facing(to).negate(),

    /** The part of the way from the eye to a place behind it from where a usual lens holds the whole film. */
    leanBack(eye: Vector3, behind: Vector3): number {
      const near = measure(eye).ahead;
      const far = measure(behind).ahead;
      const missing = halfNeeded() / Math.tan((WIDEST_LENS * MathUtils.DEG2RAD) / 2) - near;
      return missing > 0 && far > near ? Math.min(1, missing / (far - near)) : 0;
    },

    /** The lens with which the whole film can be seen from there. */
    lensFrom: (from: Vector3, least: number): number =>
      Math.max(least, 2 * MathUtils.RAD2DEG * Math.atan(halfNeeded() / measure(from).ahead)),

    /**
     * How far to shift the picture, in parts of its width and height, so that the film is in the middle of what the
     * controls leave free. Whoever looks away gets the usual picture back.
     */
    shift(to: Vector2): Vector2 {
      const { ahead, right, up } = measure(camera.position);
      const turned = -facing.dot(camera.getWorldDirection(gaze));
      if (ahead <= 0 || turned <= 0) return to.set(0, 0);
      const high = 2 * ahead * Math.tan((camera.fov * MathUtils.DEG2RAD) / 2);
      const { middle } = freeHeight(canvas);
      to.set(right / (high * camera.aspect), 0.5 - middle - up / high);
      return to.multiplyScalar(turned).clampScalar(-MOST_SHIFT, MOST_SHIFT);
    },
  };
}
