import { type Object3D, Quaternion, Vector3 } from 'three';
import { closeHand } from './closedHand';
import type { FigureMoment } from './figureClock';
import { CLOSED_AROUND, isSipping, type Side, TWO_HAND_GRIPS, type TwoHandGrip } from './poses';
import { type ArmBones, at, reach, setWorldTurn } from './reach';

const SIDES = ['right', 'left'] as const;

interface Gripping {
  held: number;
  /** Faces +z, +x on the figure's left. */
  root: Object3D;
  arms: Record<Side, ArmBones>;
  /** Length of a straight arm, in metres. */
  armReach: number;
  heldSize: number;
}

/** Metres for one unit of a held item. What takes two hands is at least as wide as the arms need it. */
export function heldSizeOf(held: number, height: number, shoulderSpan: number, armReach: number): number {
  const grip = TWO_HAND_GRIPS[held];
  if (!grip) return height * 0.045;
  return Math.max(height * (grip.lift ? 0.045 : 0.055), (shoulderSpan - 0.9 * armReach) / grip.width);
}

/**
 * Lets both hands reach for what they carry together, and keeps upright what the right one holds. Call it once the arms
 * have their pose.
 */
export function createTwoHandGrip({ held, root, arms, armReach, heldSize }: Gripping) {
  if (CLOSED_AROUND.has(held)) closeHand(arms.right.hand);
  const middle = new Vector3();
  const target = new Vector3();
  const shoulder = new Vector3();
  const pole = new Vector3();
  const rootTurn = new Quaternion();
  const turn = new Quaternion();
  const resting = { left: arms.left.hand.quaternion.clone(), right: arms.right.hand.quaternion.clone() };
  let grips: Record<Side, Quaternion> | null = null;

  return (now: FigureMoment) => {
    const { held } = now.styles;
    for (const side of SIDES) arms[side].hand.quaternion.copy(resting[side]);
    if (!held || isSipping(now)) return;
    const grip = now.emote ? undefined : TWO_HAND_GRIPS[held];
    root.updateWorldMatrix(true, true);
    root.getWorldQuaternion(rootTurn);
    if (grip) reachForGrip(now, grip);
    grips ??= { left: gripOf(arms.left.hand), right: gripOf(arms.right.hand) };
    setWorldTurn(arms.right.hand, turn.copy(rootTurn).multiply(grips.right));
    if (grip) setWorldTurn(arms.left.hand, turn.copy(rootTurn).multiply(grips.left));
  };

  function reachForGrip({ time, styles }: FigureMoment, grip: TwoHandGrip) {
    const bob = styles.tablet ? 0.006 * Math.sin(1.6 * time) : 0;
    const tap = styles.tablet ? Math.max(0, Math.sin(2.1 * time)) ** 8 * 0.025 : 0;
    at(arms.left.upper, middle).add(at(arms.right.upper, shoulder)).multiplyScalar(0.5);
    root.worldToLocal(middle);
    for (const side of SIDES) {
      const left = side === 'left';
      const width = grip.width * heldSize - (left ? 2 * tap : 0);
      const lift = bob + (left ? grip.lift * heldSize + 0.4 * tap : 0);
      target.set(
        middle.x + (left ? width : -width) / 2,
        middle.y - armReach * (styles.tablet ? 0.44 : 0.5) + lift,
        middle.z + armReach * 0.5,
      );
      if (left) target.z += (grip.ahead ?? 0) * heldSize;
      root.localToWorld(target);
      // Elbows keep to the side, so that they don't poke through the belly.
      pole.set((left ? 1 : -1) * (styles.tablet ? 0.3 : 1), -1, styles.tablet ? -0.4 : 0);
      reach(arms[side], target, pole.applyQuaternion(rootTurn));
    }
  }

  function gripOf(palm: Object3D) {
    return rootTurn.clone().invert().multiply(palm.getWorldQuaternion(turn));
  }
}
