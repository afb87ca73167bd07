/*
 * Plays idle, walk, run, sit and lie clips on a copy of a shared model. Each update picks the
 * wanted action, cross-fades if it has changed, fits the pace of the steps to the ground speed and
 * only then advances the mixer. The copy shares geometry and undyed materials with its model, so
 * disposing it frees just its skeletons, its dyed materials and the mixer's cache.
 */
import {
  type AnimationAction,
  AnimationMixer,
  type Group,
  type Material,
  MeshStandardMaterial,
  type Object3D,
} from 'three';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { DEFAULT_PET_COLOR } from '@/core/characters/extraOptions';
import { disposeSkeletons } from '../figure/disposeModel';
import { eachMesh, type PetModel } from './petModel';
import type { PetMotion } from './petMotion';

const FADE_SECONDS = 0.2;

/** Puts an animated copy of a model under `root`. */
export function animateModelPet(model: PetModel, colour: string, root: Group): PetMotion {
  const { info } = model;
  const body = clone(model.object);
  const dyed = colour.toLowerCase() === DEFAULT_PET_COLOR ? [] : dyeCoat(body, info.coat, colour);

  const mixer = new AnimationMixer(body);
  const action = (name: string) => {
    const clip = model.clips.find((own) => own.name === name);
    return clip && mixer.clipAction(clip);
  };
  const idle = action(info.clips.idle)?.setEffectiveTimeScale(0.8);
  const walk = action(info.clips.walk);
  const run = action(info.clips.run);
  const poses = { sit: action('PetSit'), lie: action('PetLie') };
  let current = idle?.play();
  // Pets that arrive together would breathe and wag as one.
  mixer.update(0);
  mixer.update(2 * Math.random());
  root.add(body);

  // Moving outranks a pose. A model without a run clip walks instead, and one without the asked
  // pose stays idle.
  const wanted = (moving: boolean, running: boolean, pose?: 'sit' | 'lie') => {
    if (moving) return (running && run) || walk;
    return (pose && poses[pose]) || idle;
  };
  const stepping = (one?: AnimationAction) => !!one && (one === walk || one === run);

  return {
    update(dt, moving, running, speed, pose) {
      const next = wanted(moving, running, pose);
      if (next && next !== current) {
        next.reset().setEffectiveWeight(1).play();
        if (current) {
          // Walk and run swap at the same point of the stride, so the legs don't jump: 0.3 seconds
          // into a 0.6 second walk becomes 0.2 seconds into a 0.4 second run.
          if (stepping(current) && stepping(next))
            next.time = (current.time / current.getClip().duration) * next.getClip().duration;
          next.crossFadeFrom(current, FADE_SECONDS, false);
        }
        current = next;
      }
      if (moving && current) {
        // If one clip serves as both walk and run, they are the same action, and its walking speed
        // is the one that counts.
        const pace = current === run && run !== walk ? info.runSpeed : info.walkSpeed;
        const usual = running ? 1.8 : 1;
        // The clip plays faster as the ground passes faster: a speed of 0.9 with a pace of 0.6
        // gives 1.5. The limits keep the legs from freezing or whirring.
        const goal = speed === undefined ? usual : Math.min(5.5, Math.max(0.45, speed / pace));
        // Eases by elapsed time, not by frame: 0.1 seconds closes about 63% of the gap at any
        // frame rate.
        current.timeScale += (goal - current.timeScale) * (1 - Math.exp(-10 * dt));
      }
      mixer.update(dt);
    },
    dispose() {
      mixer.stopAllAction();
      mixer.uncacheRoot(body);
      disposeSkeletons(body);
      for (const material of dyed) material.dispose();
    },
  };
}

/** Gives the coat its own materials; eyes, noses and white paws keep the shared ones. */
function dyeCoat(body: Object3D, coat: RegExp, colour: string): Material[] {
  const copies = new Map<Material, Material>();
  const dye = (material: Material) => {
    if (!(material instanceof MeshStandardMaterial) || !coat.test(material.name)) return material;
    // Meshes that shared a material share its dyed copy too, and each copy is listed once for
    // disposal.
    let copy = copies.get(material);
    if (!copy) {
      copy = Object.assign(material.clone(), { color: material.color.clone().set(colour) });
      copies.set(material, copy);
    }
    return copy;
  };
  eachMesh(body, (mesh) => {
    mesh.material = Array.isArray(mesh.material) ? mesh.material.map(dye) : dye(mesh.material);
  });
  return [...copies.values()];
}
