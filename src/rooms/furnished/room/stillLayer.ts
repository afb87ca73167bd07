import { type Group, type Material, Matrix4, Mesh } from 'three';
import { joinMeshes } from '@/rooms/three/joinMeshes';
import { cornersOf, finishOf } from '@/rooms/three/mergeByFinish';
import { sortByLook } from '@/rooms/three/mergeMeshes';
import type { DenTools } from '../tools/types';

/** Parts that came one by one are drawn one by one, until there are this many. */
const MOST_SINGLE = 12;

/** One draw: parts that share a finish. */
interface Stroke {
  merged: Mesh;
  /** Where the triangles of each part are. */
  places: Map<object, { from: number; count: number }>;
}

export type StillLayer = ReturnType<typeof createStillLayer>;

/**
 * Draws what stands still in one stroke for each finish. A part that goes takes only its own triangles along, so that
 * an edit never waits for the rest of the room.
 */
export function createStillLayer({ onLeave, track }: DenTools, home: Group, castShadow = false) {
  const strokes = new Set<Stroke>();
  let waiting = new Map<object, { group: Group; meshes: Map<Material, Mesh[]> }>();
  track({
    dispose() {
      for (const { merged } of strokes) merged.geometry.dispose();
    },
  });

  function draw(look: Material, parts: readonly (readonly [part: object, meshes: Mesh[]])[]) {
    const toHome = new Matrix4().copy(home.matrixWorld).invert();
    const merged = new Mesh(
      joinMeshes(
        parts.flatMap(([, meshes]) => meshes),
        toHome,
      ),
      look,
    );
    merged.receiveShadow = true;
    merged.castShadow = castShadow;
    home.add(merged);
    merged.updateWorldMatrix(false, false);
    const stroke: Stroke = { merged, places: new Map() };
    let from = 0;
    for (const [part, meshes] of parts) {
      const count = meshes.reduce((sum, mesh) => sum + cornersOf(mesh), 0);
      stroke.places.set(part, { from, count });
      from += count;
    }
    strokes.add(stroke);
  }

  function wipe(stroke: Stroke) {
    strokes.delete(stroke);
    stroke.merged.removeFromParent();
    stroke.merged.geometry.dispose();
  }

  function remove(part: object) {
    waiting.delete(part);
    for (const stroke of strokes) {
      const place = stroke.places.get(part);
      if (!place) continue;
      stroke.places.delete(part);
      if (!stroke.places.size) {
        wipe(stroke);
        continue;
      }
      const index = stroke.merged.geometry.getIndex();
      index?.array.fill(0, place.from, place.from + place.count);
      index?.addUpdateRange(place.from, place.count);
      if (index) index.needsUpdate = true;
    }
  }

  /** Every later edit would add a stroke for each of its finishes. */
  function gather() {
    const single = new Map<Material, Stroke[]>();
    for (const stroke of strokes) {
      const look = stroke.merged.material as Material;
      if (stroke.places.size === 1) single.set(look, [...(single.get(look) ?? []), stroke]);
    }
    for (const [look, alone] of single) {
      if (alone.length < MOST_SINGLE) continue;
      draw(
        look,
        alone.map(({ merged, places }) => [[...places.keys()][0] as object, [merged]] as const),
      );
      for (const stroke of alone) wipe(stroke);
    }
  }

  return {
    /** Takes over the meshes under a group, for as long as the part stays that is being built. */
    take(group: Group, skip: (mesh: Mesh) => boolean = () => false) {
      const part = {};
      waiting.set(part, { group, meshes: sortByLook(group, skip, finishOf) });
      onLeave(() => remove(part));
    },
    /** Draws what was taken over. */
    merge() {
      home.updateWorldMatrix(true, false);
      const looks = new Map<Material, [part: object, meshes: Mesh[]][]>();
      for (const [part, { group, meshes: sorted }] of waiting) {
        group.updateWorldMatrix(true, true);
        for (const [look, meshes] of sorted) {
          const alike = looks.get(look);
          if (alike) alike.push([part, meshes]);
          else looks.set(look, [[part, meshes]]);
        }
      }
      for (const [look, parts] of looks) {
        draw(look, parts);
        for (const [, meshes] of parts) for (const mesh of meshes) mesh.removeFromParent();
      }
      waiting = new Map();
      gather();
    },
    get meshes() {
      return [...strokes].map(({ merged }) => merged);
    },
  };
}
