/*
 * Takes a loaded model apart into one shape per body part, with a common bone list and the rest
 * places of those bones. Meshes are sorted by material name, except those whose own name marks
 * them as under layer. The result is cached per model, so callers share the same arrays and should
 * copy before changing them.
 */
import type { Bone, Object3D, SkinnedMesh } from 'three';
import { Vector3 } from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { pointsOf } from './cutShape';
import { type PartShape, shapeOf } from './partShape';

/**
 * The first mark found in a name wins, so one with both Tops and SKIN counts as top. Case matters.
 */
const PARTS = [
  ['HAIR', 'hair'],
  ['EyeIris', 'eyes'],
  ['Tops', 'top'],
  ['Bottoms', 'bottom'],
  ['Shoes', 'shoes'],
  ['SKIN', 'skin'],
] as const;
export type StudioPart = (typeof PARTS)[number][1] | 'detail';

/** Which part a material of a base model belongs to. */
export const classifyPart = (material: string): StudioPart =>
  PARTS.find(([mark]) => material.includes(mark))?.[1] ?? 'detail';

/** One of the two bodies that studio figures are made of, taken apart. All lengths are metres of its own size. */
export interface StudioBase {
  model: GLTF;
  /** In the order that `skinIndex` counts them. */
  bones: Bone[];
  /**
   * Parallel to `bones`, in world space as the model stood when it was first read.
   */
  places: Vector3[];
  parts: Record<StudioPart, PartShape>;
  /** Shorts for under a skirt. */
  under: PartShape;
}

/**
 * Weak keys, though each entry also holds its model as a value, which does not keep it alive by
 * itself.
 */
const known = new WeakMap<GLTF, StudioBase>();

export function readStudioBase(model: GLTF): StudioBase {
  let base = known.get(model);
  if (base) return base;
  model.scene.updateMatrixWorld(true);
  // three.js gives influences to meshes with morph targets, so those are left out here.
  const meshes = skinnedMeshes(model.scene).filter(({ morphTargetInfluences }) => !morphTargetInfluences);
  // The first skeleton sets the numbering for all parts. A mesh that follows a bone not named in
  // it makes shapeOf throw.
  const bones = meshes[0]?.skeleton.bones ?? [];
  const isUnder = ({ name }: SkinnedMesh) => name.startsWith('detail');
  const part = (wanted: StudioPart) =>
    ofOneMaterial(meshes.filter((mesh) => !isUnder(mesh) && partOfMesh(mesh) === wanted));
  const ofOneMaterial = (same: SkinnedMesh[]): PartShape => {
    const shape = shapeOf(same, bones);
    // The first mesh's material stands for all of them, so one tint covers the whole part. A part
    // without meshes has no patch.
    const [patch] = shape.patches;
    return { ...shape, patches: patch ? [{ ...patch, points: pointsOf(shape) }] : [] };
  };
  base = {
    model,
    bones,
    places: bones.map((bone) => bone.getWorldPosition(new Vector3())),
    parts: {
      hair: part('hair'),
      eyes: part('eyes'),
      top: part('top'),
      bottom: part('bottom'),
      shoes: part('shoes'),
      skin: part('skin'),
      detail: part('detail'),
    },
    under: ofOneMaterial(meshes.filter(isUnder)),
  };
  known.set(model, base);
  return base;
}

export const skinnedMeshes = (scene: Object3D) =>
  scene.getObjectsByProperty('isSkinnedMesh', true) as SkinnedMesh[];

function partOfMesh({ material }: SkinnedMesh): StudioPart {
  if (Array.isArray(material)) throw new Error('Expected split anime material primitives.');
  return classifyPart(material.name);
}

/**
 * Throws rather than answering -1, which would pick no bone. The index fits `places` as well as
 * `skinIndex`.
 */
export function boneIndex({ bones }: StudioBase, name: string): number {
  const index = bones.findIndex((bone) => bone.name === name);
  if (index < 0) throw new Error(`Anime base is missing ${name}.`);
  return index;
}

/** Where a bone of the base stands at rest. */
export const placeOf = (base: StudioBase, name: string) => base.places[boneIndex(base, name)] as Vector3;
