/*
 * Picks which mirrors of a Den reflect: the function it returns measures each rig against the
 * camera, sorts them by distance and shows either the reflector or the plain fallback. A rig that
 * can't be seen counts as infinitely far, so it sorts last and stays plain.
 */
import { Frustum, Matrix4, Vector3 } from 'three';
import type { MirrorRig } from '../roomObject';
import type { SceneState } from '../sceneState';

/** Each draws the whole room again, so only the nearest few do. */
const MOST = 2;
const FAR_METRES = 9;

/** Lets the mirrors that somebody can see reflect; the others show their plain surfaces. */
export function createDenMirrors(state: SceneState, showReflected: () => () => void) {
  const { camera } = state;
  const wrapped = new WeakSet<object>();
  const view = new Frustum();
  const matrix = new Matrix4();
  const at = new Vector3();
  const facing = new Vector3();

  function distance({ fallback }: MirrorRig): number {
    fallback.getWorldPosition(at);
    const far = at.distanceTo(camera.position);
    fallback.getWorldDirection(facing);
    const towards = facing.dot(at.subVectors(camera.position, at).normalize());
    // The line before turned `at` into the direction to the camera, so the position is read again
    // for the frustum test.
    fallback.getWorldPosition(at);
    const seen = state.view === 'follow' && far < FAR_METRES && towards > 0.05 && view.containsPoint(at);
    return seen ? far : Number.POSITIVE_INFINITY;
  }

  function wrap({ reflector }: MirrorRig) {
    // Wrapping twice would call `showReflected` twice for one reflection.
    if (wrapped.has(reflector)) return;
    wrapped.add(reflector);
    const drawReflection = reflector.onBeforeRender;
    reflector.onBeforeRender = (...frame) => {
      const restore = showReflected();
      drawReflection.apply(reflector, frame);
      restore();
    };
  }

  return (mirrors: readonly MirrorRig[]) => {
    camera.updateMatrixWorld();
    // `distance` tests against this frustum, so it must match the camera before any rig is
    // measured.
    view.setFromProjectionMatrix(matrix.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse));
    const nearest = mirrors.map((rig) => ({ rig, far: distance(rig) })).sort((a, b) => a.far - b.far);
    for (const [place, { rig, far }] of nearest.entries()) {
      const reflects = place < MOST && far < Number.POSITIVE_INFINITY;
      if (reflects) wrap(rig);
      rig.reflector.visible = reflects;
      rig.fallback.visible = !reflects;
    }
  };
}
