import { type Mesh, type Object3D, Ray, type SkinnedMesh, Vector3 } from 'three';
import type { Vec3 } from '@/core/three/vec3';

/** How far a figure reaches from a point, in the sizes of what is worn there: out to hair, hoods and clothes. */
export type Reach = (from: Vec3, way: Vec3) => number | undefined;

interface Frame {
  root: Object3D;
  /** In the root's frame. */
  at: Vector3;
  size: number;
}

interface Part {
  head: Object3D;
  /** The head with all on it, or everything else. */
  part: 'head' | 'body';
  /** What lies further out doesn't matter. */
  within: number;
}

/** Tells which corners of a mesh move with a bone: collars and shoulders are close to it, too. */
function followersOf(bone: Object3D, mesh: Mesh): (corner: number) => boolean {
  const own = new Set<Object3D>();
  bone.traverse((part) => own.add(part));
  const { skinIndex, skinWeight } = mesh.geometry.attributes;
  const bones = (mesh as Partial<SkinnedMesh>).skeleton?.bones;
  if (!bones || !skinIndex || !skinWeight) return () => own.has(mesh);
  const isOwn = bones.map((other) => own.has(other));
  return (corner) => {
    let share = 0;
    for (let k = 0; k < 4; k++)
      if (isOwn[skinIndex.getComponent(corner, k)]) share += skinWeight.getComponent(corner, k);
    return share > 0.5;
  };
}

/** Reads the figure as it stands, corner by corner: too slow for every frame. */
export function measureSurface(
  model: Object3D,
  { root, at, size }: Frame,
  { head, part, within }: Part,
): Reach {
  // Only this way do skins learn where their meshes have moved.
  root.updateMatrixWorld(true);
  const corners: Vector3[] = [];
  model.traverseVisible((object) => {
    const mesh = object as Mesh;
    const { position } = mesh.geometry?.attributes ?? {};
    if (!mesh.isMesh || !position) return;
    const { index } = mesh.geometry;
    const points = Array.from({ length: position.count }, (_, i) =>
      root
        .worldToLocal(mesh.localToWorld(mesh.getVertexPosition(i, new Vector3())))
        .sub(at)
        .divideScalar(size),
    );
    const follows = followersOf(head, mesh);
    const order = [...(index?.array ?? points.keys())];
    for (let i = 0; i + 2 < order.length; i += 3) {
      const first = order[i] as number;
      if (follows(first) === (part === 'head') && (points[first] as Vector3).length() < within)
        corners.push(...order.slice(i, i + 3).map((corner) => points[corner] as Vector3));
    }
  });

  const ray = new Ray();
  const hit = new Vector3();
  return (from, way) => {
    ray.set(new Vector3(...from), new Vector3(...way).normalize());
    let farthest: number | undefined;
    for (let i = 0; i < corners.length; i += 3) {
      const [a, b, c] = [corners[i], corners[i + 1], corners[i + 2]] as [Vector3, Vector3, Vector3];
      if (ray.intersectTriangle(a, b, c, false, hit))
        farthest = Math.max(farthest ?? 0, hit.distanceTo(ray.origin));
    }
    return farthest;
  };
}
