import type { Mesh } from 'three';
import type { WorldTheme } from '@/core/rooms/roomLayouts';
import { plainPicture } from '@/rooms/three/pictures';
import type { RoomKit } from '../kit/bakedRoomKit';
import { roomUniforms } from './bakedMaterial';
import { bakedSamples } from './bakedSamples';
import { mirrorRoom } from './mirror';
import { litMeshes } from './pieces';
import { showLight } from './showLight';

interface Gloss {
  floor: Mesh;
  /** Half of the room's size. */
  half: [number, number, number];
}

/** Puts a built room in its light once its surfaces have loaded. Without a polished floor nothing is mirrored. */
export function lightRoom(
  kit: RoomKit,
  theme: WorldTheme,
  loadSurfaces: () => Promise<unknown>[],
  gloss?: Gloss,
) {
  // Each renderer that drew it holds on to it, and it to them. A room that is still open gets it anew.
  kit.track(plainPicture);
  const uniforms = roomUniforms();
  let isLit = false;
  let redraw: (() => void) | undefined;

  async function load() {
    const surfaces = Promise.allSettled(loadSurfaces());
    isLit = await showLight(kit, theme, uniforms, surfaces);
    if (isLit && gloss) redraw = mirrorRoom(kit, gloss.floor, uniforms, gloss.half);
    // A plain wall is no reason to leave the whole room in the dark, but people should know.
    const missing = (await surfaces).find((surface) => surface.status === 'rejected');
    if (missing) throw missing.reason;
  }

  const waiting = new Set([
    ...litMeshes(kit.root),
    ...kit.root.getObjectsByProperty('name', 'contact-shadow'),
  ]);
  const ready = load();
  return {
    ready,
    rehearsal: { samples: bakedSamples(kit, uniforms), waiting, root: kit.root },
    /** What moves in the light, once it is there. */
    uniforms: () => (isLit ? uniforms : undefined),
    redraw: () => redraw?.(),
  };
}
