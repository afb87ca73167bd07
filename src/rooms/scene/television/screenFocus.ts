/*
 * Moves the camera in front of the television and back again. Turning it on remembers the old
 * view, locks the controls and calls `frame`; turning it off restores them. `state.screenFocus` is
 * the shared record of which view is active.
 */
import type { Vector3 } from 'three';
import type { SceneCamera } from '../camera/sceneCamera';
import type { SceneState } from '../sceneState';
import type { Television } from './television';

const LENS = 43;
/** A little air round the picture. */
const AIR = 1.08;

/** Lets the television fill the view, and gives the old view back after. */
export function createScreenFocus(state: SceneState, sceneCamera: SceneCamera, tv: Television) {
  const { camera, controls, options } = state;
  let before: { position: Vector3; target: Vector3 } | null = null;

  function frame() {
    const { width, height } = tv.size;
    // Takes whichever needs more room, height or width. On a square view a 16 x 9 picture needs 8,
    // not 4.5, or its sides would be cut off.
    const half = Math.max(height / 2, width / (2 * camera.aspect));
    // Dividing by 360 rather than 180 gives half the lens angle in radians, to go with half the
    // picture.
    const far = (half / Math.tan((LENS * Math.PI) / 360)) * AIR;
    sceneCamera.setLens(LENS, 1);
    tv.centre(controls.target);
    camera.position.copy(tv.facing()).multiplyScalar(far).add(controls.target);
    camera.lookAt(controls.target);
  }

  return {
    frame,

    set(on: boolean) {
      // A second `true` would otherwise store the close view as the one to go back to.
      if (on === state.screenFocus) return;
      sceneCamera.stopMoving();
      state.keys.clear();
      if (on) {
        sceneCamera.settle();
        // Copies are needed, because `frame` overwrites both vectors in place.
        before = {
          position: camera.position.clone(),
          target: controls.target.clone(),
        };
        state.screenFocus = true;
        controls.enabled = false;
        frame();
      } else {
        state.screenFocus = false;
        // Input may have been switched off in the meantime, so the controls follow the current
        // setting.
        controls.enabled = state.inputEnabled;
        if (before) {
          camera.position.copy(before.position);
          controls.target.copy(before.target);
        }
        before = null;
        sceneCamera.resize();
        sceneCamera.settle();
      }
      options.onScreenFocusChange?.(on);
    },

    /** Another view was chosen: nothing to go back to. */
    drop() {
      before = null;
      state.screenFocus = false;
      options.onScreenFocusChange?.(false);
    },
  };
}
