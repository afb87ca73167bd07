/*
 * Sets up an engine for one theme, builds the room into its scene and hands back the engine's
 * members with the room and two timings in milliseconds. The games and the television come after
 * the clock has been read, so neither counts towards `build` or `light`.
 */
import { Group } from 'three';
import type { WorldTheme } from '@/core/rooms/roomLayouts';
import { WORLD_ROOMS } from '@/rooms/readyMade/worldRooms';
import { createTelevision } from '@/rooms/scene/television/television';
import { createEngine } from '../pictures/createEngine';

const PLAYING = [
  { game: 'Harvest Hollow', players: [{ name: 'Megan', color: '#e08a3c' }, { name: 'Fridolin' }] },
  { game: 'Turbo Drift', players: [{ name: 'Kate', color: '#e86a5c' }] },
];

/** Builds a room as the engine does, with its television. */
export async function openRoom(theme: WorldTheme, width: number, height: number, lamps: boolean) {
  // With `lamps` set, `room.ready` is not awaited: `light` comes out near 0, and that promise may
  // still be pending on return.
  const engine = createEngine(theme, width, height);
  const started = performance.now();
  const room = await WORLD_ROOMS[theme](engine.scene, new Group(), { name: 'Velmora' });
  const built = performance.now();
  if (!lamps) await room.ready;
  const lit = performance.now();
  room.setGameActivities?.(PLAYING);
  const tv = createTelevision(theme);
  tv.update();
  engine.scene.add(tv.group);
  return { ...engine, room, build: Math.round(built - started), light: Math.round(lit - built) };
}
