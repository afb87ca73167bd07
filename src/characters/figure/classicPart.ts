import type { Bone, Object3D, SkinnedMesh } from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { type PartShape, shapeOf } from './partShape';

export const PARTS = ['Head', 'Body', 'Legs', 'Feet'] as const;
export type Part = (typeof PARTS)[number];

interface ClassicPart {
  body: PartShape;
  /** What a hat that covers the head takes the place of. */
  headgear: PartShape;
  /** They blink, so they stay a mesh of their own. */
  eyes: SkinnedMesh | undefined;
}

export const armatureOf = (scene: Object3D) => {
  const armature = scene.getObjectByName('CharacterArmature');
  if (!armature) throw new Error('Missing character armature.');
  return armature;
};

const partOf = (model: GLTF, part: Part) =>
  armatureOf(model.scene).children.find(({ name }) => name.endsWith(`_${part}`));

const read = new WeakMap<Object3D, ClassicPart>();

/** Parts are read once for each loaded model; figures only copy the lists. */
export function readClassicPart(model: GLTF, part: Part, bones: readonly Bone[]): ClassicPart {
  const object = partOf(model, part);
  if (!object) throw new Error(`Missing character part: ${part}`);
  const known = read.get(object);
  if (known) return known;

  const meshes = { body: [] as SkinnedMesh[], headgear: [] as SkinnedMesh[] };
  let eyes: SkinnedMesh | undefined;
  const sort = (child: Object3D, into: SkinnedMesh[]) => {
    const home = child.name === 'Headgear' ? meshes.headgear : into;
    const mesh = child as SkinnedMesh;
    if (mesh.isSkinnedMesh && mesh.morphTargetInfluences) eyes = mesh;
    else if (mesh.isSkinnedMesh) home.push(mesh);
    for (const below of child.children) sort(below, home);
  };
  sort(object, meshes.body);
  const made = { body: shapeOf(meshes.body, bones), headgear: shapeOf(meshes.headgear, bones), eyes };
  read.set(object, made);
  return made;
}
