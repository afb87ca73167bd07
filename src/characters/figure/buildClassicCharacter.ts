/*
 * Builds a classic figure from loaded models and poses its bones anew in each frame. The builder
 * measures the body at rest, sets up the helpers and runs a first frame itself, which also puts on
 * the accessories. A frame advances gait and clock, lays down a clip pose, shifts and turns the
 * scene, and then poses spine, head, arms and legs over it, before hands, blending and cloth. The
 * poses read their state from the clock's `now`. Movement goes to the scene inside the root, so
 * the root's own place and turn stay with whoever shows the figure.
 */
import { AnimationMixer, type Bone, Euler, Group, type Object3D, Quaternion, Vector3 } from 'three';
import { EMOTE_LENGTHS } from '@/core/characters/emotes';
import { BASE_MODELS } from '@/core/characters/figureOptions';
import type { Appearance } from '@/core/wire/characters';
import type { CharacterArt } from './characterArt';
import { assembleClassicBody, type Models } from './classicBody';
import type { DressFigure } from './dressing';
import { createFigureClock, moveStylesOf } from './figureClock';
import { createGait } from './gait';
import { createHangingCloth } from './hangingCloth';
import { measureLegs } from './legs';
import { createPoseBlend } from './poseBlend';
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
} from './poses';
import { createRestingHands } from './restingHands';
import { createTwoHandGrip, heldSizeOf } from './twoHandGrip';

/** Seated figures have their thigh joints this far above the root. */
const SEATED_HIPS = 0.09;

const ACROSS = new Vector3(1, 0, 0);

type ClipName = 'Idle' | 'Walk' | 'Wave';

/** A figure put together from parts. Clips move it, and poses of its own go over them. */
export function buildClassicCharacter(
  models: Models,
  appearance: Appearance,
  dress?: DressFigure,
  tablet = false,
): CharacterArt {
  const body = assembleClassicBody(models, appearance);
  const { scene } = body;
  const root = new Group();
  root.add(scene);
  root.updateMatrixWorld(true);

  // Throws while the figure is being built, since even the lookup in `animate` runs in the
  // builder's first frame.
  const bone = (name: string): Bone => {
    const found = body.bones.get(name);
    if (!found) throw new Error(`Missing character bone: ${name}`);
    return found;
  };
  const sided = (side: Side) => {
    const end = side === 'left' ? 'L' : 'R';
    return {
      arm: { upper: bone(`UpperArm${end}`), lower: bone(`LowerArm${end}`), hand: bone(`Wrist${end}`) },
      leg: { upper: bone(`UpperLeg${end}`), lower: bone(`LowerLeg${end}`), foot: bone(`Foot${end}`) },
    };
  };
  const limbs = { left: sided('left'), right: sided('right') };
  const head = bone('Head');
  const spine = bone('Abdomen');
  const all = [...body.bones.values()];

  const place = (object: Object3D) => object.getWorldPosition(new Vector3());
  const { upper: shoulder, lower: elbow, hand } = limbs.left.arm;
  // Length of upper arm plus forearm, measured along the bones, so it doesn't depend on how the
  // arm hangs at rest.
  const armReach = place(shoulder).distanceTo(place(elbow)) + place(elbow).distanceTo(place(hand));
  const shoulderSpan = place(shoulder).distanceTo(place(limbs.right.arm.upper));
  // Must be read before a clip moves the bones. `poseLegs` returns to these turns, so that a foot
  // keeps its rest angle to the floor whatever the leg above it does.
  const restingFoot = {
    left: limbs.left.leg.foot.getWorldQuaternion(new Quaternion()),
    right: limbs.right.leg.foot.getWorldQuaternion(new Quaternion()),
  };

  const legs = measureLegs(scene, limbs.left.leg, 1);
  const { hipHeight } = legs;
  // With hips at 0.8 when standing, the body sinks by 0.71 to sit.
  const seatedDrop = hipHeight - SEATED_HIPS;
  const styles = moveStylesOf(appearance, tablet);
  const heldSize = heldSizeOf(styles.held, body.height, shoulderSpan, armReach);
  const grip = createTwoHandGrip({
    held: styles.held,
    root,
    arms: { left: limbs.left.arm, right: limbs.right.arm },
    armReach,
    heldSize,
  });
  const restHands = createRestingHands(root, limbs, legs, armReach);
  const hangCloth = createHangingCloth(bone('Hips'), [limbs.left.leg, limbs.right.leg], 1);
  const blend = createPoseBlend(scene, all);
  const clips = createClips(models, appearance, scene, all);
  const clock = createFigureClock(styles, { ...EMOTE_LENGTHS, wave: clips.lengthOf('Wave') });
  // Taken out once and read in every frame, so the clock has to update this object in place.
  const { now } = clock;
  const gait = createGait(root, legs, gaitOf(styles));

  // Scratch values shared by the helpers below. `aim` overwrites `turn`, `bend` and `along`, so
  // callers must be done with them before they call it.
  const angles = new Euler();
  const turn = new Quaternion();
  const bend = new Quaternion();
  const bodyTurn = new Quaternion();
  const along = new Vector3();
  const upper = new Vector3();
  const lower = new Vector3();
  let undress: (() => void) | undefined;
  let dressed = false;

  // Local turn = inverse of the parent's world turn × wanted world turn. The parent's turn is
  // written into the object's own quaternion first, so `world` must be a different one.
  const setWorldTurn = (object: Object3D, world: Quaternion) => {
    (object.parent as Object3D).getWorldQuaternion(object.quaternion).invert().multiply(world);
  };
  /** Limbs lie along their own +y. */
  const aim = (object: Object3D, way: Vector3) => {
    object.getWorldQuaternion(turn);
    along.set(0, 1, 0).applyQuaternion(turn);
    // The shortest turn from the bone's present direction to the wanted one, which adds no twist
    // about the bone. `way` is given relative to the body, and is changed in place to a unit
    // vector in world space.
    bend.setFromUnitVectors(along, way.normalize().applyQuaternion(bodyTurn));
    setWorldTurn(object, turn.premultiply(bend));
  };

  /** It waves with the whole body, and with the hand that may be full. */
  const waveClip = () => now.emote === 'wave' && !styles.held;

  function poseArms() {
    for (const side of ['left', 'right'] as const) {
      const { arm } = limbs[side];
      const own = poseArm(now, side, upper, lower);
      // Without a pose of its own, an arm keeps what the clip gave it. During the wave clip the
      // right arm belongs to the clip.
      if (!own || (waveClip() && side === 'right')) continue;
      // The upper bone goes first: the turn of the lower one is worked out from its parent's.
      aim(arm.upper, upper);
      aim(arm.lower, lower);
    }
  }

  /** `height` is that of the body, from where it stands upright. */
  function poseLegs(height: number) {
    for (const side of ['left', 'right'] as const) {
      const { leg } = limbs[side];
      let pitch = 0;
      if (now.mode === 'sit') poseSeatedLeg(now, side, upper, lower);
      else {
        // Going into the scene's space takes out hop, lowering and spin. Adding `height` puts back
        // the lowering alone: a hip at 0.9 in a body lowered by 0.05 is 0.85 above the floor.
        scene.worldToLocal(leg.upper.getWorldPosition(along));
        along.y += height;
        pitch = gait.reach(side, along, upper, lower);
      }
      aim(leg.upper, upper);
      // Afterwards `lower` has unit length and world direction, so the check below measures the
      // real slope of the shin: above -0.7 it is more than about 45° from straight down.
      aim(leg.lower, lower);
      // Feet of crossed legs lie on their sides.
      if (now.mode === 'sit' && lower.y > -0.7) continue;
      // Pitch is applied to the resting foot first, and the body's turn last, so a spinning figure
      // still rolls its feet about its own sideways axis.
      bend.setFromAxisAngle(ACROSS, pitch);
      setWorldTurn(leg.foot, turn.copy(bodyTurn).multiply(bend).multiply(restingFoot[side]));
    }
  }

  const character: CharacterArt = {
    object: root,
    seatedDrop,
    animate(mode, dt, walked) {
      // The gait goes before the clock, which reads it.
      gait.advance(mode === 'walk', dt, walked);
      clock.advance(mode, dt, gait);
      blend.start(`${mode} ${now.emote}`, dt);
      if (waveClip()) clips.pose('Wave', now.progress);
      else if (mode === 'walk') clips.pose('Walk', gait.phase / (2 * Math.PI));
      // Accessories are fitted to an upright head.
      else clips.pose('Idle', dressed ? now.time / clips.lengthOf('Idle') : 0);

      // A crouch is a share of the hip height: 0.25 on hips at 0.8 lowers the body by 0.2, on top
      // of the gait's sink.
      const low = mode === 'sit' ? seatedDrop : gait.sink + crouchOf(now) * hipHeight;
      scene.position.y = hopOf(now) - low;
      scene.rotation.y = spinOf(now);
      // Has to follow the spin above, because `aim` and the feet use this turn for the rest of the
      // frame.
      scene.getWorldQuaternion(bodyTurn);
      // This body faces +z, where a positive turn about x lowers the face.
      spine.quaternion.multiply(turn.setFromEuler(angles.set(-leanOf(now), 0, 0)));
      if (dressed) {
        poseHead(now, angles);
        head.quaternion.multiply(turn.setFromEuler(angles.set(-angles.x, angles.y, -angles.z)));
      }
      // Comes after the spine, since aiming starts from the world turns that the bones above the
      // arm have by now.
      poseArms();
      poseLegs(-low);
      grip(now);
      restHands(now);
      // Feet on the floor take no part in how the rest gets there.
      if (blend.apply(dt) && mode !== 'sit' && gait.isStepping) poseLegs(scene.position.y - hopOf(now));
      // Stays behind the last call of `poseLegs`, so that the cloth follows the legs as they will
      // be drawn.
      hangCloth();
      // What follows happens once, in the first frame, when the pose is complete and the head
      // still upright.
      if (dressed) return;
      dressed = true;
      root.updateMatrixWorld(true);
      undress = dress?.({
        root,
        head,
        chest: bone('Chest'),
        hand: limbs.right.arm.hand,
        top: body.height,
        seatedDrop,
        model: scene,
        heldSize,
      });
    },
    emote: (id) => clock.emote(id),
    look: (yaw, pitch) => clock.look(yaw, pitch),
    dispose() {
      undress?.();
      clips.dispose();
      body.dispose();
      root.clear();
    },
  };
  // Poses and dresses the figure before anyone gets it, so `dress` is called during the build.
  character.animate('idle', 0);
  return character;
}

/** The clips of a body, of which one poses it at a time. */
function createClips(models: Models, { body }: Appearance, scene: Object3D, bones: Bone[]) {
  const mixer = new AnimationMixer(scene);
  // The same first model of the body that `classicFiles` puts first for the bones, so clip tracks
  // and bone names belong together. If it is missing, `actionOf` throws.
  const animations = models.get(BASE_MODELS[body][0]?.file ?? '')?.animations ?? [];
  const actionOf = (name: ClipName) => {
    const clip = animations.find((animation) => animation.name === name);
    if (!clip) throw new Error(`Missing character clip: ${name}`);
    return mixer.clipAction(clip);
  };
  const actions = { Idle: actionOf('Idle'), Walk: actionOf('Walk'), Wave: actionOf('Wave') };
  let current = actions.Idle.play();
  // Starts as the rest pose and later holds the last clip pose, without the turns that were laid
  // over it.
  const posed = bones.map(({ quaternion }) => quaternion.clone());
  return {
    lengthOf: (name: ClipName) => actions[name].getClip().duration,
    /** `share` counts whole rounds of the clip. */
    pose(name: ClipName, share: number) {
      // The mixer writes only what differs from its own last pose, so it has to find that one.
      for (const [index, { quaternion }] of bones.entries()) quaternion.copy(posed[index] as Quaternion);
      const action = actions[name];
      if (action !== current) {
        current.stop();
        current = action.reset().play();
      }
      // A share of 2.25 in a clip of 2 s sets the time to 0.5 s. The update by 0 then writes that
      // pose without moving time on.
      action.time = (share % 1) * action.getClip().duration;
      mixer.update(0);
      for (const [index, { quaternion }] of bones.entries()) (posed[index] as Quaternion).copy(quaternion);
    },
    // Actions are stopped before the mixer forgets what it cached for this scene.
    dispose() {
      mixer.stopAllAction();
      mixer.uncacheRoot(scene);
    },
  };
}
