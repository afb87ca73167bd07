import { type Material, type Mesh, type Object3D, type SkinnedMesh, Texture } from 'three';

const skeletonsOf = (scene: Object3D) => {
  const found = new Set<SkinnedMesh['skeleton']>();
  scene.traverse((object) => {
    const { skeleton } = object as Partial<SkinnedMesh>;
    if (skeleton) found.add(skeleton);
  });
  return found;
};

/** What a copy of a model has for itself. */
export function disposeSkeletons(scene: Object3D) {
  for (const skeleton of skeletonsOf(scene)) skeleton.dispose();
}

/** Frees all that was loaded with a model, and what its copies share. */
export function disposeModel(scene: Object3D) {
  disposeSkeletons(scene);
  const owned = new Set<{ dispose(): void }>();
  scene.traverse((object) => {
    const mesh = object as Mesh;
    if (!mesh.isMesh) return;
    owned.add(mesh.geometry);
    for (const material of [mesh.material].flat() as Material[]) {
      owned.add(material);
      for (const value of Object.values(material)) if (value instanceof Texture) owned.add(value);
    }
  });
  for (const thing of owned) thing.dispose();
}
