import { AdditiveBlending, Box3, type Group, type Material, type Mesh } from 'three';
import type { DenItem } from '@/core/wire/den';

/** Saved places leave a gap behind what stands or hangs at an outer wall. Closes it without changing them. */
export function pushToWall(group: Group, { x, z, rot }: DenItem, half: number) {
  const away = [half + z, half + x, half - z, half - x][rot] as number;
  if (away > 0.9) return;
  const { min, max } = measure(group).bounds;
  const back = [half + min.z, half + min.x, half - max.z, half - max.x][rot] as number;
  // The boards at the foot of the wall are in the way of whatever stands on the floor.
  const way = back - (min.y < 1.05 ? 0.05 : 0.004);
  const turn = (rot * Math.PI) / 2;
  group.position.x -= way * Math.round(Math.sin(turn));
  group.position.z -= way * Math.round(Math.cos(turn));
}

/** How far a piece reaches and what it costs. Halos and washes of light are left out: they are air. */
export function measure(group: Group) {
  group.updateMatrixWorld(true);
  const bounds = new Box3();
  let triangles = 0;
  group.traverse((object) => {
    const part = object as Mesh;
    if (!part.isMesh) return;
    const swarm = part as Mesh & { isInstancedMesh?: boolean; count?: number };
    const air = (part.material as Material).blending === AdditiveBlending;
    // What moves has no place yet: it takes one with its first step.
    if (!air && !swarm.isInstancedMesh) bounds.expandByObject(part);
    triangles +=
      ((swarm.count ?? 1) *
        (part.geometry.getIndex()?.count ?? part.geometry.getAttribute('position').count)) /
      3;
  });
  return { bounds, triangles };
}
