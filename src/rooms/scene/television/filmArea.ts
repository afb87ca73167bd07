import { Vector3 } from 'three';
import type { SceneState } from '../sceneState';
import type { Television } from './television';
import type { createTvPicture } from './tvPicture';

/** Part of the picture's height that stays free round the film. */
const MARGIN = 0.02;

export type FilmArea = ReturnType<typeof createFilmArea>;

/** Where a playing film is to be seen, so that nothing else is painted there. */
export function createFilmArea(
  { camera }: SceneState,
  tv: Television,
  picture: ReturnType<typeof createTvPicture>,
) {
  const centre = new Vector3();
  const facing = new Vector3();
  const at = new Vector3();
  let area: { left: number; right: number; low: number; high: number } | null = null;

  /** Half the picture's height per metre, at that depth: a film may be far from the middle of the view. */
  const metre = (far: number) => camera.zoom / (far * Math.tan((camera.fov * Math.PI) / 360));

  return {
    /** Once for each frame, after the camera moved. */
    update() {
      area = null;
      if (!picture.isPlaying || !tv.group.visible || !tv.faces(camera.position)) return;
      camera.updateMatrixWorld();
      tv.centre(centre);
      tv.facing(facing);
      const next = { left: Infinity, right: -Infinity, low: Infinity, high: -Infinity };
      for (const side of [-0.5, 0.5])
        for (const up of [-0.5, 0.5]) {
          at.set(facing.z, 0, -facing.x).multiplyScalar(side * tv.size.width);
          at.add(centre).y += up * tv.size.height;
          at.project(camera);
          // Partly behind the camera: too close to say where the picture ends.
          if (at.z > 1) return;
          next.left = Math.min(next.left, at.x);
          next.right = Math.max(next.right, at.x);
          next.low = Math.min(next.low, at.y);
          next.high = Math.max(next.high, at.y);
        }
      area = next;
    },

    /** Whether something this large, in metres, would lie over the film. */
    isCoveredBy(place: Vector3, width: number, height: number): boolean {
      if (!area) return false;
      const far = -at.copy(place).applyMatrix4(camera.matrixWorldInverse).z;
      const up = (metre(far) * height) / 2 + MARGIN;
      const aside = (up * width) / height / camera.aspect;
      at.copy(place).project(camera);
      return (
        at.z <= 1 &&
        at.x + aside > area.left &&
        at.x - aside < area.right &&
        at.y + up > area.low &&
        at.y - up < area.high
      );
    },
  };
}
