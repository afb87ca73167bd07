import { Vector3 } from 'three';
import type { Den } from '../den/den';
import type { SceneState } from '../sceneState';
import type { Television } from './television';

/** Full volume up to the first distance, silence from the second. */
const HEARING = { full: 5, silent: 18 };
const CONTROLS_METRES = 10;

export const tvGain = (distance: number): number =>
  Math.min(1, Math.max(0, 1 - (distance - HEARING.full) / (HEARING.silent - HEARING.full)));

/** Tells the visit how loud the television is from here, and where its controls belong. */
export function createTvReports(state: SceneState, tv: Television, den: Den) {
  const { options, camera, container } = state;
  const centre = new Vector3();
  const bottom = new Vector3();

  return () => {
    const { self, screenFocus, tableFocus, theme } = state;
    tv.centre(centre);
    const everywhere = screenFocus || theme === 'Cinema';
    const far = self ? Math.hypot(self.x - centre.x, self.z - centre.z) : Number.POSITIVE_INFINITY;
    options.onTvGain?.(everywhere ? 1 : tvGain(far));
    if (!options.onTvAnchor) return;
    bottom.copy(centre).setY(centre.y - tv.size.height / 2);
    bottom.project(camera);
    const inView = bottom.z <= 1 && Math.abs(bottom.x) <= 1.15 && Math.abs(bottom.y) <= 1.15;
    options.onTvAnchor({
      x: ((bottom.x + 1) / 2) * container.clientWidth,
      y: ((1 - bottom.y) / 2) * container.clientHeight + 10,
      // In a tall window they would lie on the tiles of a game: whoever draws one would skip the film for everybody.
      visible:
        (everywhere || (!tableFocus && far < CONTROLS_METRES)) &&
        inView &&
        tv.faces(camera.position) &&
        !den.isHidden(centre.x, centre.z),
    });
  };
}
