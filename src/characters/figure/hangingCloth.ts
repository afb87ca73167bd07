import { type Object3D, Vector3 } from 'three';
import { clamp, mix, smoothstep } from '@/core/numbers';

const { atan2, max, min, hypot, abs } = Math;

interface Leg {
  upper: Object3D;
  lower: Object3D;
  foot?: Object3D;
}

/** In the files of the figures. */
export const CLOTH_BONES = ['ClothFront', 'ClothFrontHem', 'ClothBack', 'ClothBackHem'] as const;

/** How much flatter a skirt is on a lap, unless its bone says `onLap`, and on the seat. */
const [ON_LAP, ON_SEAT] = [0.72, 0.55];
/** How much wider it gets as the knees part, beside the hips. */
const SPREAD = 0.24;

/** Runners kick their heels up; no hem follows further than this, in radians from the cloth above it. */
const KICKED = 0.35;
/** Metres from waist to knee. Children's skirts are so wide that their hems would turn up at the back. */
const CHILDS = 0.2;

const NOTHING = () => {};

/**
 * Hangs skirts, robes and coats from the hips: their front goes with whichever leg is ahead, their back with the other, and
 * over the lap and under the thighs of somebody who sits. `facing` is -1 for models that face against z. Call what it
 * returns once the legs are posed.
 */
export function createHangingCloth(hips: Object3D, legs: readonly Leg[], facing: 1 | -1): () => void {
  const [front, frontHem, back, backHem] = CLOTH_BONES.map((name) =>
    hips.children.find((bone) => bone.name === name),
  );
  if (!front || !frontHem || !back || !backHem) return NOTHING;
  const onLap: number = front.userData.onLap ?? ON_LAP;
  const waist = front.position.clone();
  const length = waist.y - frontHem.position.y;
  const kicked = length < CHILDS ? 0 : KICKED;
  const joint = new Vector3();
  const knee = new Vector3();
  const ankle = new Vector3();
  const place = (bone: Object3D, into: Vector3) =>
    hips.worldToLocal(into.setFromMatrixPosition(bone.matrixWorld));
  const forward = (from: Vector3, to: Vector3) => atan2((to.z - from.z) * facing, from.y - to.y);

  /** `turn` and `hemTurn` are how far cloth above and below the knees is raised ahead. */
  function hang(
    upper: Object3D,
    lower: Object3D,
    turn: number,
    hemTurn: number,
    { wide, long, deep, hem }: { wide: number; long: number; deep: number; hem: number },
  ) {
    upper.rotation.set(-turn * facing, 0, 0);
    upper.scale.set(wide, long, deep);
    lower.position
      .set(0, -length * long, 0)
      .applyQuaternion(upper.quaternion)
      .add(waist);
    lower.rotation.set(-hemTurn * facing, 0, 0);
    lower.scale.set(wide, hem, deep);
  }

  return () => {
    hips.updateWorldMatrix(true, true);
    let [ahead, behind] = [Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY];
    let [hemAhead, hemBehind] = [ahead, behind];
    let [out, long, apart] = [0, 0, 0];
    for (const { upper, lower, foot } of legs) {
      place(upper, joint);
      place(lower, knee);
      const thigh = forward(joint, knee);
      ahead = max(ahead, thigh);
      behind = min(behind, thigh);
      const size = joint.distanceTo(knee);
      out += abs(knee.x - joint.x) / size / 2;
      apart += abs(knee.x / joint.x) / 2;
      long += hypot(knee.y - joint.y, knee.z - joint.z) / size / 2;
      if (!foot) continue;
      const shin = forward(knee, place(foot, ankle));
      hemAhead = max(hemAhead, shin);
      hemBehind = min(hemBehind, shin);
    }
    const seated = smoothstep(0.6, 1.2, behind);
    const crossed = smoothstep(0.3, 0.7, out);
    // Below the knees there is no room for it between crossed legs.
    const hem = 1 - 0.92 * crossed;
    const shape = { long: mix(1, long, crossed), hem };
    const wide = 1 + SPREAD * (apart - 1) * crossed;
    hang(front, frontHem, ahead, mix(max(hemAhead, 0), 0, crossed), {
      ...shape,
      wide,
      deep: mix(1, onLap, seated),
    });
    hang(back, backHem, behind, mix(clamp(hemBehind, behind - kicked, 0), 0, crossed), {
      ...shape,
      wide,
      deep: mix(1, ON_SEAT, seated),
    });
  };
}
