/*
 * Makes a living character from an analysed avatar by computing its pose anew in each call of
 * animate. Gait and clock advance first; then the body, spine, head, arms and legs are posed,
 * hands are adjusted, the change from the last pose is blended, and cloth follows at the end. The
 * pose functions write into a few shared vectors, which are turned into the model's directions and
 * used right away. The first call, made during construction, also puts on the accessories.
 */
import { Euler, Group, type Mesh, type Object3D, Vector3 } from 'three';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { type AvatarRig, type FootBone, type HumanoidBone, objectsOf } from './avatarRig';
import type { CharacterArt } from './characterArt';
import { disposeSkeletons } from './disposeModel';
import type { DressFigure } from './dressing';
import { createFigureClock, type MoveStyles } from './figureClock';
import { createGait } from './gait';
import { createHangingCloth } from './hangingCloth';
import { createPoseBlend } from './poseBlend';
import { type PosedBone, poseBone } from './poseBone';
import {
  crouchOf,
  gaitOf,
  hopOf,
  leanOf,
  poseArm,
  poseHead,
  poseSeatedLeg,
  type Side,
  spinOf,
  UMBRELLA,
} from './poses';
import { createRestingHands } from './restingHands';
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
  // The rig names its objects by number, so the same rig can serve each clone: a number is looked
  // up in the clone's own list.
  const objects = objectsOf(scene);
  const objectAt = (index: number) => objects[index] as Object3D;
  const root = new Group();
  // Models face -z.
  const inner = new Group();
  inner.add(scene);
  root.add(inner);

  const bone = (name: HumanoidBone | FootBone, parent?: PosedBone): PosedBone => {
    const rest = rig.rest[name];
    if (!rest) throw new Error('Avatar is missing humanoid bones.');
    return poseBone(objectAt(rest.index), rest, parent);
  };
  const hips = bone('hips');
  // Neck and chest follow it by themselves.
  const spine = bone('spine', hips);
  const head = bone('head', spine);
  const limbsOf = (side: Side) => {
    const upperArm = bone(`${side}UpperArm`, spine);
    const lowerArm = bone(`${side}LowerArm`, upperArm);
    const upperLeg = bone(`${side}UpperLeg`, hips);
    const lowerLeg = bone(`${side}LowerLeg`, upperLeg);
    // Feet are optional. Without one the leg is still posed, and the calls on the foot are
    // skipped.
    const foot = rig.rest[`${side}Foot`] && bone(`${side}Foot`, lowerLeg);
    return { upperArm, lowerArm, upperLeg, lowerLeg, foot };
  };
  const limbs = { left: limbsOf('left'), right: limbsOf('right') };
  const armOf = (side: Side) => ({
    upper: limbs[side].upperArm.object,
    lower: limbs[side].lowerArm.object,
    hand: objectAt(side === 'left' ? rig.leftHand : rig.hand),
  });
  const arms = { left: armOf('left'), right: armOf('right') };
  const legOf = (side: Side) => {
    const { upperLeg, lowerLeg, foot } = limbs[side];
    return { upper: upperLeg.object, lower: lowerLeg.object, foot: foot?.object };
  };
  const heldSize = heldSizeOf(styles.held, rig.height, rig.shoulderSpan, rig.armReach);
  const grip = createTwoHandGrip({ held: styles.held, root, arms, armReach: rig.armReach, heldSize });
  const restHands = createRestingHands(
    root,
    { left: { arm: arms.left, leg: legOf('left') }, right: { arm: arms.right, leg: legOf('right') } },
    rig.legs,
    rig.armReach,
  );
  const hangCloth = createHangingCloth(hips.object, [legOf('left'), legOf('right')], -1);
  // An absent foot is left out of the list, since the blend needs real objects.
  const blend = createPoseBlend(inner, [
    ...[hips, spine, head, ...Object.values(limbs.left), ...Object.values(limbs.right)].flatMap((posed) =>
      posed ? [posed.object] : [],
    ),
    arms.left.hand,
    arms.right.hand,
  ]);
  // Some models have their left arm at +x.
  const mirror = Math.sign(rig.rest.leftUpperArm?.dir.x ?? 0) || 1;
  const clock = createFigureClock(styles);
  const { now } = clock;
  const gait = createGait(root, rig.legs, gaitOf(styles));
  const { hipHeight } = rig.legs;
  const seatedDrop = hipHeight - SEATED_HIPS;

  const joint = new Vector3();
  const angles = new Euler();
  const upper = new Vector3();
  const lower = new Vector3();
  let untilBlink = 2 + 3 * Math.random();
  let undress: (() => void) | undefined;
  let dressed = false;

  const shutEyes = (shut: number) => {
    // The weight scales how far each morph goes: a weight of 0.8 gives 0.8 when shut and 0 when
    // open.
    for (const { index, morph, weight } of rig.blink)
      ((objectAt(index) as Mesh).morphTargetInfluences as number[])[morph] = shut * weight;
  };
  const blink = (dt: number) => {
    untilBlink -= dt;
    // Eyes are shut while the countdown is between 0 and -0.14. Below that it starts again at 2.5
    // to 6 seconds, so blinks don't fall into a rhythm.
    if (untilBlink < -BLINK_SECONDS) untilBlink = 2.5 + 3.5 * Math.random();
    shutEyes(untilBlink < 0 ? 1 : 0);
  };
  // Changes the vector itself and returns it. Calling it twice on the same pose would turn the
  // direction back, so upper and lower have to be filled again before they are converted again.
  const toModel = (way: Vector3) => way.set(way.x * mirror, way.y, -way.z);
  /** The heads of children are wider than their arms are long. */
  const headroom = (rig.height - rig.shoulderY) / rig.armReach;
  const reachAroundHead = (side: Side) => {
    // Zero unless the head is taller than the arm is long. A headroom of 1.3 moves the left
    // forearm's direction by 0.3 and the upper arm's by 0.105; the right side gets the opposite
    // sign.
    const around = Math.max(0, headroom - 1) * (side === 'left' ? 1 : -1);
    upper.x += 0.35 * around;
    lower.x += around;
  };

  /** `height` is that of the body, from where it stands upright. */
  function poseLegs(height: number) {
    for (const side of ['left', 'right'] as const) {
      const { upperLeg, lowerLeg, foot } = limbs[side];
      let pitch = 0;
      if (now.mode === 'sit') poseSeatedLeg(now, side, upper, lower);
      else {
        // The thigh joint is read in the space of inner, which is turned half around. Negating x
        // and z undoes that turn, and the height adds how far the body has sunk.
        inner.worldToLocal(upperLeg.object.getWorldPosition(joint));
        pitch = gait.reach(side, joint.set(-joint.x, joint.y + height, -joint.z), upper, lower);
      }
      upperLeg.aim(toModel(upper));
      lowerLeg.aim(toModel(lower));
      // A seated foot goes along with its lower leg, while a standing one is levelled against the
      // pitch that the gait returned.
      if (now.mode === 'sit') foot?.follow();
      else foot?.level(-pitch);
    }
  }

  const character: CharacterArt = {
    object: root,
    labelOffset: rig.height - 1.8,
    seatedDrop,
    animate(mode, dt, walked) {
      // The gait comes before the clock, because the clock reads from it.
      gait.advance(mode === 'walk', dt, walked);
      clock.advance(mode, dt, gait);
      blend.start(`${mode} ${now.emote}`, dt);
      blink(dt);
      // Seated, the whole drop brings the hips down to 0.09. Otherwise the gait's sink and the
      // crouch, a share of the hip height, add up. A hop is left out here so that it lifts the
      // legs with the body.
      const low = mode === 'sit' ? seatedDrop : gait.sink + crouchOf(now) * hipHeight;
      inner.position.y = hopOf(now) - low;
      inner.rotation.set(0, Math.PI + spinOf(now), 0);
      hips.turn(angles.set(0, 0.07 * now.stride * mirror, 0));
      spine.turn(angles.set(leanOf(now), 0, 0));
      // Accessories are fitted to an upright head.
      if (dressed) poseHead(now, angles);
      else angles.set(0, 0, 0);
      head.turn(angles);
      for (const side of ['left', 'right'] as const) {
        const { upperArm, lowerArm } = limbs[side];
        poseArm(now, side, upper, lower);
        // Arms that point upwards would pass through a wide head, and so would the one that holds
        // an umbrella.
        if (upper.y > 0 || (side === 'right' && styles.held === UMBRELLA)) reachAroundHead(side);
        upperArm.aim(toModel(upper));
        lowerArm.aim(toModel(lower));
      }
      poseLegs(-low);
      grip(now);
      restHands(now);
      // Feet on the floor take no part in how the rest gets there.
      if (blend.apply(dt) && mode !== 'sit' && gait.isStepping) poseLegs(inner.position.y - hopOf(now));
      hangCloth();
      // Accessories are put on once, after a complete pose. Later calls stop here.
      if (dressed) return;
      dressed = true;
      undress = dress?.({
        root,
        head: head.object,
        chest: objectAt((rig.rest.chest ?? rig.rest.spine)?.index ?? 0),
        hand: arms.right.hand,
        top: rig.height + inner.position.y,
        seatedDrop,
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
  // Poses and dresses the figure before anyone sees it. It also fills undress, which dispose needs
  // to take the accessories off again.
  character.animate('idle', 0);
  return character;
}
