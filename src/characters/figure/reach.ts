import { type Object3D, Quaternion, Vector3 } from 'three';

export interface ArmBones {
  upper: Object3D;
  lower: Object3D;
  hand: Object3D;
}

const shoulder = new Vector3();
const elbow = new Vector3();
const hand = new Vector3();
const toTarget = new Vector3();
const side = new Vector3();
const goal = new Vector3();
const bend = new Quaternion();
const turn = new Quaternion();

/** Where a bone is in the world; its matrix has to be up to date. */
export const at = (bone: Object3D, into: Vector3) => into.setFromMatrixPosition(bone.matrixWorld);

/** Turns a bone in the world, which is not the frame its own rotation is in. */
export function setWorldTurn(bone: Object3D, world: Quaternion): void {
  (bone.parent as Object3D).getWorldQuaternion(bone.quaternion).invert().multiply(world);
  bone.updateMatrixWorld(true);
}

/** Turns a bone so that what lay along one way in the world lies along another. */
export function swing(bone: Object3D, from: Vector3, to: Vector3): void {
  bend.setFromUnitVectors(from.normalize(), to.normalize());
  setWorldTurn(bone, turn.copy(bend.multiply(bone.getWorldQuaternion(turn))));
}

/** Bends an arm until its wrist is at the target, or as near as it gets. The elbow keeps towards `pole`. */
export function reach({ upper, lower, hand: palm }: ArmBones, target: Vector3, pole: Vector3): void {
  at(upper, shoulder);
  at(lower, elbow);
  at(palm, hand);
  const upperLength = shoulder.distanceTo(elbow);
  const foreLength = elbow.distanceTo(hand);
  toTarget.subVectors(target, shoulder);
  const far = Math.min(
    upperLength + foreLength - 0.0001,
    Math.max(Math.abs(upperLength - foreLength) + 0.0001, toTarget.length()),
  );
  toTarget.normalize();
  const along = (upperLength ** 2 - foreLength ** 2 + far ** 2) / (2 * far);
  side.copy(pole).addScaledVector(toTarget, -pole.dot(toTarget)).normalize();
  goal
    .copy(shoulder)
    .addScaledVector(toTarget, along)
    .addScaledVector(side, Math.sqrt(Math.max(0, upperLength ** 2 - along ** 2)));
  swing(upper, elbow.sub(shoulder), goal.sub(shoulder));
  at(lower, elbow);
  at(palm, hand);
  swing(lower, hand.sub(elbow), goal.subVectors(target, elbow));
}
