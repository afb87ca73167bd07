import { type Euler, type Object3D, Quaternion, Vector3 } from 'three';
import type { BoneRest } from './avatarRig';

const UNTURNED = new Quaternion();
const ACROSS = new Vector3(1, 0, 0);
const own = new Quaternion();
const tilt = new Quaternion();
const goal = new Vector3();

export interface PosedBone {
  readonly object: Object3D;
  /** By how much it is turned away from rest, in the frame of the model. */
  readonly turned: Quaternion;
  /** Points a limb along a way in the frame of the model. */
  aim(way: Vector3): void;
  /** Turns on top of the parent. */
  turn(angles: Euler): void;
  follow(): void;
  /** Stays as at rest, whatever the parent does, but for its pitch: positive ones raise what points ahead. */
  level(pitch?: number): void;
}

/** Moves a bone without knowing how its own axes lie, which differs from model to model. */
export function poseBone(object: Object3D, rest: BoneRest, parent?: PosedBone): PosedBone {
  const parentTurn = parent?.turned ?? UNTURNED;
  const before = rest.parentWorld.clone().invert();
  const after = rest.parentWorld.clone().multiply(rest.local);
  const turned = new Quaternion();
  const apply = () => {
    turned.copy(parentTurn).multiply(own);
    object.quaternion.copy(before).multiply(own).multiply(after);
  };
  return {
    object,
    turned,
    aim(way) {
      goal.copy(way).normalize().applyQuaternion(own.copy(parentTurn).invert());
      own.setFromUnitVectors(rest.dir, goal);
      apply();
    },
    turn(angles) {
      own.setFromEuler(angles);
      apply();
    },
    follow() {
      own.identity();
      apply();
    },
    level(pitch = 0) {
      own.copy(parentTurn).invert().multiply(tilt.setFromAxisAngle(ACROSS, pitch));
      apply();
    },
  };
}
