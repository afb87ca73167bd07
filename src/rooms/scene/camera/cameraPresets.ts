/*
 * Holds the numbers that the scene camera works with: how far it may stand off, the box it stays
 * in, and where it starts when it looks from above. Most rooms have fixed values, while those of a
 * Den are worked out from half its side, so they must be asked for again when its size changes.
 */
import { Box3, Vector3 } from 'three';
import type { Vec3 } from '@/core/three/vec3';
import type { SceneTheme } from '../sceneState';

/**
 * Without `bounds`, the camera skips its whole check for walls when somebody stands, inner walls
 * included.
 */
export interface CameraPreset {
  /** How far the view may move off from somebody seated. */
  seatedMost: number;
  /** The camera stays within the room; outdoors there is nothing to hit. */
  bounds?: Box3;
}

/** From behind a standing person. */
export const FOLLOW_CAMERA = {
  lens: 58,
  target: 1.65,
  distance: 4.4,
  rise: 0.45,
  distances: [3.2, 5.4],
  tilts: [0.3, 1.52],
} as const;

/**
 * Each coordinate of `min` must be at most that of `max`, as an inverted `Box3` counts as empty.
 */
const room = (seatedMost: number, min: Vec3, max: Vec3): CameraPreset => ({
  seatedMost,
  bounds: new Box3(new Vector3(...min), new Vector3(...max)),
});

const ROOM_CAMERA_PRESETS: Record<Exclude<SceneTheme, 'Den'>, CameraPreset> = {
  Lounge: room(36, [-10.75, 0.3, -12], [10.75, 4.75, 12.75]),
  NightLounge: room(32, [-9.75, 0.3, -9.75], [9.75, 5.3, 9.75]),
  GameRoom: room(36, [-11.75, 0.3, -9.75], [11.75, 5.3, 9.75]),
  Campfire: { seatedMost: 44 },
  Plain: { seatedMost: 36 },
  Cinema: room(30, [-9.3, 0.3, -11.4], [9.3, 8.2, 13.8]),
};

export function cameraPresetFor(theme: SceneTheme, halfSize: number): CameraPreset {
  if (theme !== 'Den') return ROOM_CAMERA_PRESETS[theme];
  // A Den with a half size of 6 keeps the camera within 5.75 of its middle on both axes and up to
  // 18 from somebody seated.
  const side = halfSize - 0.25;
  return room(3 * halfSize, [-side, 0.3, -side], [side, 3.2, side]);
}

interface Overview {
  target: Vec3;
  position: Vec3;
  distances: readonly [least: number, most: number];
  /**
   * Angles from straight above, as the polar angles of `OrbitControls`: a small one looks down,
   * and half of pi is level.
   */
  tilts: readonly [least: number, most: number];
}

export function overviewOf(theme: SceneTheme, halfSize: number): Overview {
  if (theme === 'Den') {
    // The numbers below fit a half size of 6. With 7, the camera starts about 29 high instead of
    // 25 and may go 52.5 off instead of 45.
    const scale = halfSize / 6;
    return {
      target: [0, 0.5, 0],
      position: [3 * scale, 25 * scale, -19 * scale],
      distances: [10, 45 * scale],
      tilts: [0.12, Math.PI / 3],
    };
  }
  // Outdoors the camera starts about 46 from its target, so the indoor limit of 45 would pull it
  // nearer at once.
  const outdoors = theme === 'Campfire';
  return {
    target: [0, 0, 0],
    position: outdoors ? [0, 38, 26] : [0, 25, 19],
    distances: [10, outdoors ? 70 : 45],
    tilts: [0.12, Math.PI / 1.9],
  };
}
