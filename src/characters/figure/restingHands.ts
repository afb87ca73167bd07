/*
 * Places the idle hands of a sitting figure by solving each arm towards a target. The target, the
 * elbow's side and the direction of the fingers are worked out in the frame of the root, then
 * taken into the world, where the arm is bent, the hand swung and the palm rolled. The vectors are
 * shared by both hands and overwritten at each step, so the order of the steps matters.
 */
import { type Object3D, Quaternion, Vector3 } from 'three';
import type { FigureMoment } from './figureClock';
import type { Legs } from './legs';
import { handRestOf, isHandAtRest, type Side } from './poses';
import { type ArmBones, at, reach, setWorldTurn, swing } from './reach';

interface Limbs {
  arm: ArmBones;
  leg: { upper: Object3D; lower: Object3D; foot?: Object3D };
}

/** Half a hand's thickness, in arms. */
const PALM = 0.05;

/** Lays the free hands of somebody who sits on their legs, or on the seat behind them. Call it once the legs are posed. */
export function createRestingHands(
  root: Object3D,
  limbs: Record<Side, Limbs>,
  { kneeDepth }: Legs,
  armReach: number,
) {
  const from = new Vector3();
  const to = new Vector3();
  const target = new Vector3();
  const pole = new Vector3();
  const fingers = new Vector3();
  const now = new Vector3();
  const rootTurn = new Quaternion();
  const turn = new Quaternion();
  const roll = new Quaternion();
  const inRoot = (bone: Object3D, into: Vector3) => root.worldToLocal(at(bone, into));
  const over = kneeDepth + PALM * armReach;

  function lay({ arm, leg }: Limbs, out: number, moment: FigureMoment) {
    const rest = handRestOf(moment);
    let palmDown = 1.4;
    if (rest) {
      const { along, shin, fingers: way, elbow } = rest;
      inRoot(shin ? leg.lower : leg.upper, from);
      // Without a foot bone both ends are the knee, and the hand rests there.
      inRoot(shin ? (leg.foot ?? leg.lower) : leg.lower, to);
      target.lerpVectors(from, to, along);
      // The hands meet before the shins.
      if (shin) target.set(0.16 * armReach * out, target.y, target.z + over);
      else target.y += over;
      fingers.set(way[0] * out, way[1], way[2]);
      pole.set(elbow[0] * out, elbow[1], elbow[2]);
      palmDown = rest.roll;
    } else {
      inRoot(arm.upper, from);
      // Beside and behind the shoulder, just above the root's floor: an arm reach of 0.6 gives
      // 0.108 outwards, 0.18 back and a height of 0.06.
      target.set(from.x + 0.18 * armReach * out, 2 * PALM * armReach, from.z - 0.3 * armReach);
      fingers.set(0.5 * out, -0.1, -1);
      pole.set(0.3 * out, 0, -1);
    }
    reach(arm, root.localToWorld(target), pole.applyQuaternion(rootTurn));
    fingers.applyQuaternion(rootTurn).normalize();
    // Half of the twist is the forearm's, or the wrist would be wrung out.
    now.subVectors(at(arm.hand, to), at(arm.lower, from)).normalize();
    // Turning about the forearm's own line leaves `now` valid for the swing below. The hand
    // inherits this half, so a roll of 1.2 is 0.6 here and 0.6 more about the fingers.
    twist(arm.lower, now, (palmDown / 2) * out);
    swing(arm.hand, now, fingers);
    twist(arm.hand, fingers, (palmDown / 2) * out);
  }

  // The axis is in the world and has to have unit length. Multiplying from the left turns the bone
  // about it, whatever way its own axes lie.
  function twist(bone: Object3D, axis: Vector3, angle: number) {
    roll.setFromAxisAngle(axis, angle);
    setWorldTurn(bone, turn.copy(roll.multiply(bone.getWorldQuaternion(turn))));
  }

  return (moment: FigureMoment) => {
    if (moment.mode !== 'sit') return;
    // The pose has changed local rotations, and `at` reads world matrices, so these have to be
    // brought up to date first.
    root.updateWorldMatrix(true, true);
    root.getWorldQuaternion(rootTurn);
    for (const side of ['left', 'right'] as const)
      if (isHandAtRest(moment, side)) lay(limbs[side], side === 'left' ? 1 : -1, moment);
  };
}
