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
  const triangles: Triangle[] = [];
  model.traverseVisible((object) => {
    const mesh = object as Mesh;
    const { position } = mesh.geometry?.attributes ?? {};
    if (!mesh.isMesh || !position) return;
    const points: Vector3[] = [];
    const pointAt = (corner: number) => {
      points[corner] ??= root
        .worldToLocal(mesh.localToWorld(mesh.getVertexPosition(corner, new Vector3())))
        .sub(at)
        .divideScalar(size);
      return points[corner];
    };
    const { index } = mesh.geometry;
    const follows = followersOf(head, mesh);
    const count = index?.count ?? position.count;
    for (let i = 0; i + 2 < count; i += 3) {
      const cornerOf = (k: number) => index?.getX(i + k) ?? i + k;
      const first = cornerOf(0);
      if (follows(first) !== (part === 'head') || pointAt(first).length() > within) continue;
      triangles.push(triangleOf(pointAt(first), pointAt(cornerOf(1)), pointAt(cornerOf(2))));
    }
  });

  const ray = new Ray();
  const hit = new Vector3();
  return (from, way) => {
    ray.set(new Vector3(...from), new Vector3(...way).normalize());
    let farthest: number | undefined;
    for (const { a, b, c, middle, radius } of triangles)
      if (ray.distanceSqToPoint(middle) <= radius ** 2 && ray.intersectTriangle(a, b, c, false, hit))
        farthest = Math.max(farthest ?? 0, hit.distanceTo(ray.origin));
    return farthest;
  };
}

/** With a ball around it: nearly all rays miss even that. */
function triangleOf(a: Vector3, b: Vector3, c: Vector3) {
  const middle = new Vector3().add(a).add(b).add(c).divideScalar(3);
  return { a, b, c, middle, radius: Math.max(...[a, b, c].map((corner) => corner.distanceTo(middle))) };
}
type Triangle = ReturnType<typeof triangleOf>;
