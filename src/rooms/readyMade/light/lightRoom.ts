import type { Mesh } from 'three';
import type { WorldTheme } from '@/core/rooms/roomLayouts';
import type { RoomKit } from '../kit/bakedRoomKit';
import type { RoomUniforms } from './bakedMaterial';
import { mirrorRoom } from './mirror';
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
  let uniforms: RoomUniforms | undefined;
  let redraw: (() => void) | undefined;

  async function load() {
    const surfaces = await Promise.allSettled(loadSurfaces());
    if (kit.isDisposed()) return;
    uniforms = await showLight(kit, theme);
    if (uniforms && gloss) redraw = mirrorRoom(kit, gloss.floor, uniforms, gloss.half);
    // A plain wall is no reason to leave the whole room in the dark, but people should know.
    const missing = surfaces.find((surface) => surface.status === 'rejected');
    if (missing) throw missing.reason;
  }

  return {
    ready: load(),
    /** What moves in the light, once it is there. */
    uniforms: () => uniforms,
    redraw: () => redraw?.(),
  };
}
