/*
 * Copies a model, lets an outfit change the copy, and only then measures it and builds a character
 * from it. The copy's objects are linked to the same file entries as their sources, so that bones
 * can be found in it. Clean-ups registered by the outfit run when the character is disposed, or at
 * once if building fails.
 */
import type { Object3D, SkinnedMesh } from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { type Associations, analyseAvatarRig, humanBones, objectsOf } from './avatarRig';
import type { CharacterArt } from './characterArt';
import { createRigCharacter } from './createRigCharacter';
import { disposeSkeletons } from './disposeModel';
import type { DressFigure } from './dressing';
import type { MoveStyles } from './figureClock';

/** Changes a copy of a model before it is measured. What it makes, it frees in the clean-ups it registers. */
type OutfitStep = (
  scene: Object3D,
  bones: Map<string, Object3D>,
  onDispose: (cleanUp: () => void) => void,
) => void;

/** A figure with a copy of the model to itself, so that its shape can be its own. */
export function instantiateDressedAvatar(
  model: GLTF,
  height: number,
  outfit: OutfitStep,
  dress: DressFigure | undefined,
  styles: MoveStyles,
): CharacterArt {
  const scene = clone(model.scene);
  const cleanUps: (() => void)[] = [];
  const cleanUp = () => {
    // `splice` empties the list, so a second call frees nothing twice.
    for (const free of cleanUps.splice(0)) free();
  };
  try {
    const sources = objectsOf(model.scene);
    const known = model.parser.associations as Associations;
    const associations: Associations = new Map();
    // Both trees list their objects in the same order, so equal indices mean source and copy.
    for (const [index, object] of objectsOf(scene).entries()) {
      const source = known.get(sources[index] as Object3D);
      if (source) associations.set(object, source);
      const { skeleton } = object as Partial<SkinnedMesh>;
      // With matrices of its own, the copy can be rebound without bending the shared model.
      if (skeleton) skeleton.boneInverses = skeleton.boneInverses.map((inverse) => inverse.clone());
    }
    outfit(scene, humanBones(model, scene, associations), (free) => cleanUps.push(free));
    const rig = analyseAvatarRig(model, height, scene, associations);
    const character = createRigCharacter(rig, dress, styles, scene);
    return {
      ...character,
      dispose() {
        character.dispose();
        cleanUp();
      },
    };
  } catch (error) {
    // No character is returned here whose `dispose` could do this later.
    cleanUp();
    disposeSkeletons(scene);
    throw error;
  }
}
