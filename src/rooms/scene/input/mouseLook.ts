import { isTextField } from '@/core/ui/keepFocus';
import type { SceneCamera } from '../camera/sceneCamera';
import { type SceneState, seatOf } from '../sceneState';

const RADIANS_PER_PIXEL = 0.0025;
/** Browsers end a capture on Escape themselves, and hand the key on after. */
const ESCAPE_MS = 250;

/** A window over the whole page, which can open by keyboard, or be there before the room is. */
const WINDOW = '.scrim:not(.leaving)';

const HINTS = {
  standing: 'Click to look · WASD to move · E to sit · Alt: toggle cursor',
  seated: 'Hold left or right mouse to orbit · Scroll to zoom · E to stand',
  captured: 'Move mouse to look · Alt: toggle cursor · Esc / middle click also free it',
  freed: 'Cursor free. Press Alt again to resume mouse look.',
  refused: 'Mouse capture was blocked. Click the room to retry; dragging still works.',
} as const;

export const hasFinePointer = (): boolean => matchMedia('(pointer: fine)').matches;

export type MouseLook = ReturnType<typeof createMouseLook>;

/** The mouse turns the view while the canvas holds it; dragging does so without. */
export function createMouseLook(state: SceneState, camera: SceneCamera) {
  const { canvas, controls, options } = state;
  const listening = new AbortController();
  const { signal } = listening;
  let asking = false;
  /** A window over the room has the mouse for as long as it is open. */
  let lent = false;
  let endedAt = Number.NEGATIVE_INFINITY;

  const captured = () => document.pointerLockElement === canvas;
  const hint = (kind: keyof typeof HINTS) => {
    if (!state.disposed) options.onHint?.(HINTS[kind]);
  };
  const release = () => {
    if (captured()) document.exitPointerLock();
  };

  /** Whoever sits, watches the film or looks from above needs the pointer. Getting up counts once it is asked for. */
  function isWanted() {
    const { inputEnabled, disposed, cursorFreed, screenFocus, view, self, pending } = state;
    const sits = self && seatOf(state, self) !== null && pending?.pose.seat !== null;
    return inputEnabled && !disposed && !cursorFreed && !screenFocus && view === 'follow' && !sits;
  }

  function tell() {
    if (captured()) hint('captured');
    else if (state.cursorFreed) hint('freed');
    else hint(state.seated ? 'seated' : 'standing');
  }

  // Whoever writes keeps the keyboard when they get up by mouse.
  async function capture(keepsFocus = isTextField(document.activeElement)) {
    if (asking || captured() || !isWanted()) return;
    asking = true;
    if (!keepsFocus) canvas.focus({ preventScroll: true });
    try {
      await canvas.requestPointerLock();
    } catch {
      hint('refused');
    }
    asking = false;
  }

  function changed() {
    const held = captured();
    if (held && !isWanted()) return release();
    controls.enableRotate = !held;
    controls.enableDamping = !held;
    canvas.dataset.mouseLook = held ? 'locked' : 'cursor';
    if (!held) {
      endedAt = performance.now();
      state.keys.clear();
    }
    tell();
  }

  document.addEventListener('pointerlockchange', changed, { signal });
  document.addEventListener(
    'mousemove',
    ({ movementX, movementY }) => {
      if (!captured() || state.screenFocus || state.cursorFreed || camera.moving) return;
      controls.rotateLeft(movementX * RADIANS_PER_PIXEL);
      controls.rotateUp(movementY * RADIANS_PER_PIXEL);
    },
    { signal },
  );

  return {
    capture,
    release,
    tell,
    /** Once a frame: the browser gives the mouse some time after it was asked for, when much may have changed. */
    update() {
      const wasLent = lent;
      lent = isWanted() && (lent || captured()) && document.querySelector(WINDOW) !== null;
      if (lent || !isWanted()) release();
      // The window is about to give the keyboard back, perhaps to whoever is writing to the room.
      else if (wasLent) void capture(true);
    },
    get captured() {
      return captured();
    },
    get justEnded() {
      return performance.now() - endedAt < ESCAPE_MS;
    },
    toggle: () => (captured() ? release() : void capture()),
    /** Gives the pointer to the page until Alt is pressed again. */
    free() {
      state.cursorFreed = true;
      if (captured()) release();
      else hint('freed');
    },
    resume() {
      state.cursorFreed = false;
      void capture();
    },
    dispose() {
      listening.abort();
      release();
    },
  };
}
