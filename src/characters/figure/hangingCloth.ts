import { Euler, type Object3D, Quaternion, Vector3 } from 'three';
import { clamp, mix, smoothstep } from '@/core/numbers';

const { atan2, max, min, hypot, abs } = Math;

interface Leg {
  upper: Object3D;
  lower: Object3D;
  foot?: Object3D;
}

/** In the files of the figures: their names end with the side. */
const CLOTH_BONES = ['ClothFront', 'ClothFrontHem', 'ClothBack', 'ClothBackHem'] as const;
const CLOTH_SIDES = ['L', 'R'] as const;

/** How much flatter a skirt is on a lap, unless its bone says `onLap`, and on the seat. */
const [ON_LAP, ON_SEAT] = [0.72, 0.55];

/** Runners kick their heels up; no hem follows further than this, in radians from the cloth above it. */
const KICKED = 0.35;
/** Metres from waist to knee. Children's skirts are so wide that their hems would turn up at the back. */
const CHILDS = 0.2;

/** What is left of the cloth below the knees of crossed legs, where there is no room for it. */
const TUCKED = 0.08;
/** And how much narrower it is there. */
const GATHERED = 0.6;

/** Radians by which it is drawn over such a thigh from outside. */
const ROLLED = 1;
/** And how much less flat it lies there. */
const LOOSER = 1.2;
const UP = new Vector3(0, 1, 0);

const NOTHING = () => {};

/**
 * Hangs skirts, robes and coats from the hips: their front goes with whichever leg is ahead, their back with the other, and
 * over the lap and under the thighs of somebody who sits. Over crossed legs each half lies on its own thigh. `legs` are the
 * left and the right one, and `facing` is -1 for models that face against z. Call what it returns once the legs are posed.
 */
export function createHangingCloth(hips: Object3D, legs: readonly [Leg, Leg], facing: 1 | -1): () => void {
  const boneOf = (name: string) => hips.children.find((bone) => bone.name === name);
  const halves = CLOTH_SIDES.map((side) => {
    const [front, frontHem, back, backHem] = CLOTH_BONES.map((name) => boneOf(name + side));
    return front && frontHem && back && backHem && { front, frontHem, back, backHem };
  });
  if (!halves[0] || !halves[1]) return NOTHING;
  const { front, frontHem } = halves[0];
  const onLap: number = front.userData.onLap ?? ON_LAP;
  const waist = front.position.clone();
  const length = waist.y - frontHem.position.y;
  const kicked = length < CHILDS ? 0 : KICKED;
  const knee = new Vector3();
  const ankle = new Vector3();
  const offset = new Vector3();
  const along = new Quaternion();
  const turn = new Euler(0, 0, 0, 'YXZ');
  const roll = new Quaternion();
  const thighs = legs.map(() => ({ joint: new Vector3(), way: new Vector3() }));
  const place = (bone: Object3D, into: Vector3) =>
    hips.worldToLocal(into.setFromMatrixPosition(bone.matrixWorld));
  const forward = (way: Vector3) => atan2(way.z * facing, -way.y);

  /** `pitch` and `hemPitch` are how far cloth above and below the knees is raised ahead. */
  function hang(
    upper: Object3D,
    lower: Object3D,
    { joint, way }: (typeof thighs)[number],
    { pitch, hemPitch, deep, crossed }: { pitch: number; hemPitch: number; deep: number; crossed: number },
  ) {
    upper.scale.set(1, 1, deep);
    const gathered = mix(1, GATHERED, crossed);
    lower.scale.set(gathered, mix(1, TUCKED, crossed), deep * gathered);
    upper.rotation.set(-pitch * facing, 0, 0);
    lower.rotation.set(-hemPitch * facing, 0, 0);
    upper.position.copy(waist);
    if (crossed) {
      // First raised as by any lap, then turned aside with the thigh.
      turn.set(-atan2(hypot(way.x, way.z), -way.y) * facing, atan2(way.x * facing, way.z * facing), 0);
      along.setFromEuler(turn).multiply(roll.setFromAxisAngle(UP, -ROLLED * Math.sign(joint.x) * facing));
      upper.quaternion.slerp(along, crossed);
      lower.quaternion.slerp(along, crossed);
      offset.subVectors(joint, waist).multiply(upper.scale).applyQuaternion(along);
      upper.position.lerp(offset.subVectors(joint, offset), crossed);
    }
    // It is gathered around the knee, which is not below the middle of the cloth.
    lower.position
      .set(joint.x * (1 - lower.scale.x) * crossed, -length, 0)
      .applyQuaternion(upper.quaternion)
      .add(upper.position);
  }

  return () => {
    hips.updateWorldMatrix(true, true);
    let [ahead, behind] = [Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY];
    let [hemAhead, hemBehind] = [ahead, behind];
    let out = 0;
    for (const [i, { upper, lower, foot }] of legs.entries()) {
      const { joint, way } = thighs[i] as (typeof thighs)[number];
      place(upper, joint);
      place(lower, knee);
      way.subVectors(knee, joint);
      ahead = max(ahead, forward(way));
      behind = min(behind, forward(way));
      out += abs(way.x) / way.length() / 2;
      if (!foot) continue;
      const shin = forward(place(foot, ankle).sub(knee));
      hemAhead = max(hemAhead, shin);
      hemBehind = min(hemBehind, shin);
    }
    const seated = smoothstep(0.6, 1.2, behind);
    const crossed = smoothstep(0.3, 0.7, out);
    const before = {
      pitch: ahead,
      hemPitch: max(hemAhead, 0),
      deep: mix(1, onLap * mix(1, LOOSER, crossed), seated),
      crossed,
    };
    const after = {
      pitch: behind,
      hemPitch: clamp(hemBehind, behind - kicked, 0),
      deep: mix(1, ON_SEAT, seated),
      crossed,
    };
    for (const [i, half] of halves.entries()) {
      if (!half) continue;
      const thigh = thighs[i] as (typeof thighs)[number];
      hang(half.front, half.frontHem, thigh, before);
      hang(half.back, half.backHem, thigh, after);
    }
  };
}
