/*
 * Runs a single report for each of three situations of the viewer and checks only the `visible`
 * flag that reaches `onTvAnchor`.
 */
import { PerspectiveCamera, type Vector3 } from 'three';
import { expect, it, vi } from 'vitest';
import type { Den } from '../den/den';
import type { SceneState } from '../sceneState';
import type { Television } from './television';
import { createTvReports } from './tvReports';

it.each([
  ['in the room', {}, true],
  ['at a game table', { tableFocus: {} }, false],
  ['at a game table, with the film in full view', { tableFocus: {}, screenFocus: true }, true],
])('whether the television’s controls are shown %s', (_, where, visible) => {
  const onTvAnchor = vi.fn();
  const state = { ...where, camera: new PerspectiveCamera(), container: {}, self: { x: 0, z: 0 } };
  // The lower edge at 0, -0.5, -5 projects into the view of a camera at the origin, and 5 lies
  // under the 10 of the controls' reach, so only the focus flags decide.
  const tv = { centre: (to: Vector3) => to.set(0, 0, -5), size: { height: 1 }, faces: () => true };
  createTvReports(
    { ...state, options: { onTvAnchor } } as unknown as SceneState,
    tv as unknown as Television,
    { isHidden: () => false } as unknown as Den,
  )();
  expect(onTvAnchor).toHaveBeenCalledWith(expect.objectContaining({ visible }));
});
