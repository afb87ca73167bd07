import { type AnimationClip, Box3, Group, type Mesh, type Object3D, Vector3 } from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { addCatFace } from './catFace';
import { PET_MODELS, type PetModelInfo } from './petModels';
import { buildPetPoses } from './petPoses';

/** A pet's file made ready: at its size, on its feet, facing +z. Pets are clones of it. */
export interface PetModel {
  info: PetModelInfo;
  object: Group;
  clips: AnimationClip[];
}

export function preparePetModel(
  { scene, animations }: Pick<GLTF, 'scene' | 'animations'>,
  kind: number,
): PetModel {
  const info = PET_MODELS[kind] as PetModelInfo;
  scene.rotation.y = info.yaw;
  scene.updateMatrixWorld(true);
  const bounds = new Box3().setFromObject(scene, true);
  const size = info.height / Math.max(bounds.max.y - bounds.min.y, 0.000001);
  const middle = bounds.getCenter(new Vector3());
  scene.scale.multiplyScalar(size);
  scene.position.set(-middle.x * size, -bounds.min.y * size, -middle.z * size);
  const object = new Group();
  object.add(scene);
  object.updateMatrixWorld(true);
  if (info.file === 'cat') addCatFace(object);
  eachMesh(object, (mesh) => {
    mesh.castShadow = true;
    // Its bounds are those of the rest pose, so it would vanish at the edge of the picture.
    mesh.frustumCulled = false;
  });
  return { info, object, clips: [...animations, ...buildPetPoses(object, kind)] };
}

export function eachMesh(object: Object3D, visit: (mesh: Mesh) => void): void {
  object.traverse((child) => {
    if ((child as Mesh).isMesh) visit(child as Mesh);
  });
}
