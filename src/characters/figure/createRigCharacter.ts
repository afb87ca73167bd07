import { Euler, Group, type Mesh, type Object3D, Quaternion, Vector3 } from 'three';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { type AvatarRig, type HumanoidBone, objectsOf } from './avatarRig';
import type { CharacterArt } from './characterArt';
import { disposeSkeletons } from './disposeModel';
import type { DressFigure } from './dressing';
import { createFigureClock, type MoveStyles } from './figureClock';
import { createPoseBlend } from './poseBlend';
import { hopOf, leanOf, poseArm, poseHead, poseLeg, type Side, sinkOf, spinOf, strideOf } from './poses';
import { createTwoHandGrip, heldSizeOf } from './twoHandGrip';

/** Seated figures have their thigh joints this far above the root. */
const SEATED_HIPS = 0.09;
const BLINK_SECONDS = 0.14;

/** Brings an avatar to life: no clips, its pose is computed for each frame. */
export function createRigCharacter(
  rig: AvatarRig,
  dress: DressFigure | undefined,
  styles: MoveStyles,
  scene: Object3D = clone(rig.scene),
): CharacterArt {
  const objects = objectsOf(scene);
  const objectAt = (index: number) => objects[index] as Object3D;
  const root = new Group();
  // Models face -z.
  const inner = new Group();
  inner.add(scene);
  root.add(inner);

  const bones = posedBones(rig, objects);
  const armOf = (side: Side) => ({
    upper: bones[`${side}UpperArm`].object,
    lower: bones[`${side}LowerArm`].object,
    hand: objectAt(side === 'left' ? rig.leftHand : rig.hand),
  });
  const arms = { left: armOf('left'), right: armOf('right') };
  const heldSize = heldSizeOf(styles.held, rig.height, rig.shoulderSpan, rig.armReach);
  const grip = createTwoHandGrip({ root, arms, armReach: rig.armReach, heldSize });
  const blend = createPoseBlend(inner, [
    ...Object.values(bones).map(({ object }) => object),
    arms.left.hand,
    arms.right.hand,
  ]);
  // Some models have their left arm at +x.
  const mirror = Math.sign(rig.rest.leftUpperArm?.dir.x ?? 0) || 1;
  const clock = createFigureClock(styles);
  const { now } = clock;

  const angles = new Euler();
  const upper = new Vector3();
  const lower = new Vector3();
  let untilBlink = 2 + 3 * Math.random();
  let undress: (() => void) | undefined;
  let dressed = false;

  const shutEyes = (shut: number) => {
    for (const { index, morph, weight } of rig.blink)
      ((objectAt(index) as Mesh).morphTargetInfluences as number[])[morph] = shut * weight;
  };
  const blink = (dt: number) => {
    untilBlink -= dt;
    if (untilBlink < -BLINK_SECONDS) untilBlink = 2.5 + 3.5 * Math.random();
    shutEyes(untilBlink < 0 ? 1 : 0);
  };
  const toModel = (way: Vector3) => way.set(way.x * mirror, way.y, -way.z);
  const aimLimb = (side: Side, limb: 'Arm' | 'Leg') => {
    bones[`${side}Upper${limb}`].aim(toModel(upper));
    bones[`${side}Lower${limb}`].aim(toModel(lower));
  };

  const character: CharacterArt = {
    object: root,
    labelOffset: rig.height - 1.8,
    animate(mode, dt) {
      clock.advance(mode, dt);
      blend.start(`${mode} ${now.emote}`, dt);
      blink(dt);
      inner.position.y = hopOf(now) + (mode === 'sit' ? SEATED_HIPS - rig.hipY : sinkOf(now, rig.hipY));
      inner.rotation.set(0, Math.PI + spinOf(now), 0);
      bones.hips.turn(angles.set(0, 0.06 * strideOf(now), 0));
      bones.spine.turn(angles.set(leanOf(now), 0, 0));
      // Accessories are fitted to an upright head.
      if (dressed) poseHead(now, angles);
      else angles.set(0, 0, 0);
      bones.head.turn(angles);
      for (const side of ['left', 'right'] as const) {
        poseArm(now, side, upper, lower);
        aimLimb(side, 'Arm');
        poseLeg(now, side, upper, lower);
        aimLimb(side, 'Leg');
      }
      grip(now);
      blend.apply(dt);
      if (dressed) return;
      dressed = true;
      undress = dress?.({
        root,
        head: bones.head.object,
        chest: objectAt((rig.rest.chest ?? rig.rest.spine)?.index ?? 0),
        hand: arms.right.hand,
        top: rig.height + inner.position.y,
        model: scene,
        heldSize,
      });
    },
    emote: (id) => clock.emote(id),
    look: (yaw, pitch) => clock.look(yaw, pitch),
    dispose() {
      shutEyes(0);
      undress?.();
      disposeSkeletons(scene);
      root.clear();
    },
  };
  character.animate('idle', 0);
  return character;
}

interface PosedBone {
  object: Object3D;
  /** Points a limb, in the frame of the model. */
  aim(way: Vector3): void;
  /** Turns away from rest, on top of the parent's turn. */
  turn(angles: Euler): void;
}

/** Neck and chest follow the spine by themselves. */
const PARENTS = {
  hips: null,
  spine: 'hips',
  head: 'spine',
  leftUpperArm: 'spine',
  leftLowerArm: 'leftUpperArm',
  rightUpperArm: 'spine',
  rightLowerArm: 'rightUpperArm',
  leftUpperLeg: 'hips',
  leftLowerLeg: 'leftUpperLeg',
  rightUpperLeg: 'hips',
  rightLowerLeg: 'rightUpperLeg',
} as const satisfies Partial<Record<HumanoidBone, HumanoidBone | null>>;

function posedBones(rig: AvatarRig, objects: Object3D[]) {
  const unturned = new Quaternion();
  const own = new Quaternion();
  const goal = new Vector3();
  /** By how much each bone is turned away from rest, in the frame of the model. */
  const turns = new Map<HumanoidBone, Quaternion>();
  const bones = Object.entries(PARENTS).map(([name, parent]) => {
    const rest = rig.rest[name as HumanoidBone];
    if (!rest) throw new Error('Avatar is missing humanoid bones.');
    const object = objects[rest.index] as Object3D;
    const before = rest.parentWorld.clone().invert();
    const after = rest.parentWorld.clone().multiply(rest.local);
    const parentTurn = turns.get(parent as HumanoidBone) ?? unturned;
    const turned = new Quaternion();
    turns.set(name as HumanoidBone, turned);
    const apply = () => {
      turned.copy(parentTurn).multiply(own);
      object.quaternion.copy(before).multiply(own).multiply(after);
    };
    const bone: PosedBone = {
      object,
      aim(way) {
        goal.copy(way).normalize().applyQuaternion(own.copy(parentTurn).invert());
        own.setFromUnitVectors(rest.dir, goal);
        apply();
      },
      turn(angles) {
        own.setFromEuler(angles);
        apply();
      },
    };
    return [name, bone];
  });
  return Object.fromEntries(bones) as Record<keyof typeof PARENTS, PosedBone>;
}
