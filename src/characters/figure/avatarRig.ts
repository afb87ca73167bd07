import { Box3, type Mesh, type MeshStandardMaterial, type Object3D, Quaternion, Vector3 } from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { type Legs, measureLegs } from './legs';

/** The bones that poses move. `chest` and `neck` may be missing. */
export const HUMANOID_BONES = [
  'hips',
  'spine',
  'chest',
  'neck',
  'head',
  'leftUpperArm',
  'leftLowerArm',
  'rightUpperArm',
  'rightLowerArm',
  'leftUpperLeg',
  'leftLowerLeg',
  'rightUpperLeg',
  'rightLowerLeg',
] as const;
export type HumanoidBone = (typeof HUMANOID_BONES)[number];

/** Optional as well. Poses only keep them flat on the ground. */
const FOOT_BONES = ['leftFoot', 'rightFoot'] as const;
export type FootBone = (typeof FOOT_BONES)[number];

/** Limbs point at these bones. */
const BONE_CHILD: Partial<Record<HumanoidBone | FootBone, string>> = {
  leftUpperArm: 'leftLowerArm',
  leftLowerArm: 'leftHand',
  rightUpperArm: 'rightLowerArm',
  rightLowerArm: 'rightHand',
  leftUpperLeg: 'leftLowerLeg',
  leftLowerLeg: 'leftFoot',
  rightUpperLeg: 'rightLowerLeg',
  rightLowerLeg: 'rightFoot',
};

/** A bone at rest, in the frame of the model, which faces -z. */
export interface BoneRest {
  index: number;
  local: Quaternion;
  parentWorld: Quaternion;
  dir: Vector3;
}

interface BlinkBind {
  index: number;
  morph: number;
  weight: number;
}

/**
 * What is known of a model with a human skeleton; all its figures share it. Bones and meshes are known by their place
 * when the scene's objects are counted from the top, which is the same in every copy of the scene.
 */
export interface AvatarRig {
  scene: Object3D;
  rest: Partial<Record<HumanoidBone | FootBone, BoneRest>>;
  blink: BlinkBind[];
  height: number;
  scale: number;
  hand: number;
  leftHand: number;
  armReach: number;
  shoulderSpan: number;
  /** Height of the shoulders. */
  shoulderY: number;
  legs: Legs;
}

export type Associations = Map<object, { nodes?: number; meshes?: number }>;

interface HumanTable {
  humanoid: { humanBones: { bone: string; node: number }[] };
  blendShapeMaster?: {
    blendShapeGroups?: {
      presetName?: string;
      binds?: { mesh: number; index: number; weight: number }[];
    }[];
  };
}

const humanTable = (model: GLTF): HumanTable | undefined => model.parser.json.extensions?.VRM;

export function objectsOf(scene: Object3D): Object3D[] {
  const objects: Object3D[] = [];
  scene.traverse((object) => objects.push(object));
  return objects;
}

/** The bones of a model, or of a copy with associations of its own, by their human names. */
export function humanBones(
  model: GLTF,
  scene: Object3D = model.scene,
  associations = model.parser.associations as Associations,
): Map<string, Object3D> {
  const nodes = new Map<number, Object3D>();
  scene.traverse((object) => {
    const node = associations.get(object)?.nodes;
    if (node !== undefined) nodes.set(node, object);
  });
  const bones = new Map<string, Object3D>();
  for (const { bone, node } of humanTable(model)?.humanoid.humanBones ?? []) {
    const object = nodes.get(node);
    if (object) bones.set(bone, object);
  }
  return bones;
}

/** Makes the scene as tall as asked, stands it on the ground and measures it. */
export function analyseAvatarRig(
  model: GLTF,
  height: number,
  scene: Object3D = model.scene,
  associations = model.parser.associations as Associations,
): AvatarRig {
  const bones = humanBones(model, scene, associations);
  const bone = (name: string) => {
    const found = bones.get(name);
    if (!found) throw new Error('Avatar is missing humanoid bones.');
    return found;
  };
  for (const name of HUMANOID_BONES) if (name !== 'chest' && name !== 'neck') bone(name);

  const scale = standOnGround(scene, height);
  const at = (object: Object3D) => object.getWorldPosition(new Vector3());
  const objects = objectsOf(scene);
  const rest: AvatarRig['rest'] = {};
  for (const name of [...HUMANOID_BONES, ...FOOT_BONES]) {
    const own = bones.get(name);
    if (!own) continue;
    const child = bones.get(BONE_CHILD[name] ?? '');
    rest[name] = {
      index: objects.indexOf(own),
      local: own.quaternion.clone(),
      parentWorld: own.parent?.getWorldQuaternion(new Quaternion()) ?? new Quaternion(),
      dir: child ? at(child).sub(at(own)).normalize() : new Vector3(0, 1, 0),
    };
  }

  const handOf = (side: string) => bones.get(`${side}Hand`) ?? bone(`${side}LowerArm`);
  const reachOf = (side: string) => {
    const elbow = at(bone(`${side}LowerArm`));
    return at(bone(`${side}UpperArm`)).distanceTo(elbow) + elbow.distanceTo(at(handOf(side)));
  };
  return {
    scene,
    rest,
    blink: blinkBinds(model, objects, associations),
    height,
    legs: measureLegs(
      scene,
      { upper: bone('leftUpperLeg'), lower: bone('leftLowerLeg'), foot: bones.get('leftFoot') },
      -1,
    ),
    scale,
    hand: objects.indexOf(handOf('right')),
    leftHand: objects.indexOf(handOf('left')),
    armReach: Math.min(reachOf('left'), reachOf('right')),
    shoulderSpan: at(bone('leftUpperArm')).distanceTo(at(bone('rightUpperArm'))),
    shoulderY: at(bone('leftUpperArm')).y,
  };
}

function standOnGround(scene: Object3D, height: number): number {
  scene.traverse((object) => {
    const mesh = object as Mesh;
    if (!mesh.isMesh) return;
    mesh.castShadow = true;
    // Poses carry limbs out of the bounds that a mesh has at rest.
    mesh.frustumCulled = false;
    for (const material of [mesh.material].flat() as MeshStandardMaterial[]) {
      if (!material.isMeshStandardMaterial) continue;
      material.roughness = 0.9;
      material.metalness = 0;
    }
  });
  scene.updateMatrixWorld(true);
  const { min, max } = new Box3().setFromObject(scene, true);
  const scale = height / Math.max(0.1, max.y - min.y);
  scene.scale.setScalar(scale);
  scene.position.y = -min.y * scale;
  scene.updateMatrixWorld(true);
  return scale;
}

function blinkBinds(model: GLTF, objects: Object3D[], associations: Associations): BlinkBind[] {
  const groups = humanTable(model)?.blendShapeMaster?.blendShapeGroups ?? [];
  const binds = groups.flatMap(({ presetName, binds = [] }) => (presetName === 'blink' ? binds : []));
  return binds.flatMap(({ mesh, index: morph, weight }) =>
    objects
      .filter((object) => associations.get(object)?.meshes === mesh)
      .flatMap(objectsOf)
      .filter((part) => ((part as Mesh).morphTargetInfluences?.length ?? 0) > morph)
      .map((part) => ({ index: objects.indexOf(part), morph, weight: Math.min(1, weight / 100) })),
  );
}
