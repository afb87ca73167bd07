/*
 * Runs the real mouse look against a simulated pointer lock, to check when it keeps the mouse and
 * when it gives it back. `ask` builds a bare state, requests the lock and changes that state just
 * before the lock is granted; the tests then call `update` as a frame would and read `captured`.
 */
import { expect, test, vi } from 'vitest';
import type { SceneCamera } from '../camera/sceneCamera';
import type { SceneState } from '../sceneState';
import { createMouseLook } from './mouseLook';

const standing = { seat: null };
const seated = { seat: 0 };

/** Asks for the mouse, which the browser gives once `meanwhile` has happened. */
async function ask(start: object, meanwhile: object) {
  const canvas = document.createElement('canvas');
  let holder: Element | null = null;
  const turnTo = (element: Element | null) => {
    holder = element;
    document.dispatchEvent(new Event('pointerlockchange'));
  };
  // Configurable, because each call of `ask` defines it again over its own `holder`.
  Object.defineProperty(document, 'pointerLockElement', { configurable: true, get: () => holder });
  document.exitPointerLock = () => turnTo(null);
  const state = {
    ...{ canvas, options: {}, controls: {}, keys: new Set(), layout: { seats: [[0, 0]] } },
    ...{ inputEnabled: true, view: 'follow', self: standing, pending: null },
    ...start,
  };
  canvas.requestPointerLock = async () => {
    // It changes the same object that the mouse look reads, so the lock arrives in a state that
    // differs from the one it was requested in.
    Object.assign(state, meanwhile);
    turnTo(canvas);
  };
  const mouse = createMouseLook(state as unknown as SceneState, {} as SceneCamera);
  await mouse.capture();
  return mouse;
}

/**
 * Still on seat 0, but with a pending pose without a seat, which already counts as standing. Once
 * `pending` is null, the seat counts again and the mouse is released.
 */
const gettingUp = { self: seated, pending: { pose: standing } };

test.each([
  ['nothing happened', {}, {}, true],
  ['the person sat down', {}, { self: seated }, false],
  ['the film fills the view', {}, { screenFocus: true }, false],
  ['the room is seen from above', {}, { view: 'overview' }, false],
  ['they are getting up', gettingUp, {}, true],
  ['they were refused to get up', gettingUp, { pending: null }, false],
])('the mouse comes late, and %s', async (_, start, meanwhile, isHeld) => {
  const mouse = await ask(start, meanwhile);
  mouse.update();
  expect(mouse.captured).toBe(isHeld);
  mouse.dispose();
});

test('a window over the room has the mouse while it is open, and gives the keyboard back itself', async () => {
  const mouse = await ask({}, {});
  // Watched only from here, since the capture inside `ask` does focus the canvas.
  const focus = vi.spyOn(HTMLElement.prototype, 'focus');
  const isHeldOver = (page: string) => {
    document.body.innerHTML = page;
    mouse.update();
    return mouse.captured;
  };
  expect(isHeldOver('<div class="scrim"></div>')).toBe(false);
  expect(isHeldOver('<div class="scrim leaving"></div>')).toBe(true);
  expect(focus).not.toHaveBeenCalled();
  mouse.dispose();
});
