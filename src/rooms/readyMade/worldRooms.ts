import type { WorldTheme } from '@/core/rooms/roomLayouts';
import type { BuildRoom } from '../scene/roomObject';

/** For a theme that only newer programs know. */
export const buildUnknownRoom: BuildRoom = async (scene, colliders) =>
  (await import('./plain/buildPlainRoom')).buildPlainRoom(scene, colliders);

/** Each room is loaded only when somebody enters it. What stands here can be baked and photographed, too. */
export const WORLD_ROOMS: Readonly<Record<WorldTheme, BuildRoom>> = {
  Lounge: async (...place) => (await import('./lounge/buildLoungeRoom')).buildLoungeRoom(...place),
  NightLounge: async (scene, colliders) =>
    (await import('./nightLounge/buildNightLoungeRoom')).buildNightLoungeRoom(scene, colliders),
  GameRoom: async (scene, colliders) =>
    (await import('./gameRoom/buildGameRoom')).buildGameRoom(scene, colliders),
  Campfire: async (scene, colliders) =>
    (await import('./campfire/buildCampfireRoom')).buildCampfireRoom(scene, colliders),
  Cinema: async (scene, colliders) =>
    (await import('./cinema/buildCinemaRoom')).buildCinemaRoom(scene, colliders),
};
