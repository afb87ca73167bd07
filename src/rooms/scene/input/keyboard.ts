import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { keepsKeys } from '@/core/ui/window/keepsKeys';
import type { SceneState } from '../sceneState';
import { hasFinePointer, type MouseLook } from './mouseLook';

const WALK_KEYS = new Set([
  'KeyW',
  'KeyA',
  'KeyS',
  'KeyD',
  'ArrowUp',
  'ArrowDown',
  'ArrowLeft',
  'ArrowRight',
]);

/** Whether it is the button of something open over the film, which Escape may be meant for. */
const hasOpened = (target: EventTarget | null): boolean =>
  target instanceof Element && target.matches('[aria-expanded="true"]');

interface Actions {
  wake(): void;
  leaveScreen(): void;
  sitOrStand(): void;
  /** Whether there was something to use. */
  interact(): boolean;
  /** Whether E is for a seat now. */
  offersSeat(): boolean;
}

/** Hears the keys of the whole window before anything else does, because the canvas seldom has the focus. */
export function listenToKeys(state: SceneState, look: MouseLook, actions: Actions) {
  const listening = new AbortController();
  const { signal } = listening;
  const { keys } = state;

  function stop(event: KeyboardEvent) {
    event.preventDefault();
    event.stopImmediatePropagation();
  }

  function letGo() {
    keys.clear();
    state.cursorFreed = false;
    look.release();
  }

  function alt(event: KeyboardEvent) {
    event.preventDefault();
    if (event.repeat) return;
    if (!state.cursorFreed) return look.free();
    state.cursorFreed = false;
    if (!isTypingTarget(event.target) && hasFinePointer()) void look.capture();
    look.tell();
  }

  function down(event: KeyboardEvent) {
    const { code, target } = event;
    if (!state.inputEnabled || keepsKeys(target)) return keys.clear();
    actions.wake();
    if (event.key === 'Escape') {
      if (look.captured || look.justEnded) {
        stop(event);
        state.cursorFreed = false;
        look.release();
      } else if (state.screenFocus && !hasOpened(target)) {
        stop(event);
        actions.leaveScreen();
      }
      return;
    }
    if (event.key === 'Alt') return alt(event);
    // With these the keys belong to the browser, and some systems never tell that such a key came up again.
    if (event.ctrlKey || event.metaKey) return keys.clear();
    if (isTypingTarget(target) || state.screenFocus || (state.tableFocus && code !== 'KeyE')) return;
    if (code === 'KeyF' && !event.repeat && !event.altKey) {
      if (actions.interact()) event.preventDefault();
    } else if (code === 'KeyE') {
      event.preventDefault();
      if (event.repeat) return;
      if (actions.offersSeat() || !actions.interact()) actions.sitOrStand();
    } else if (WALK_KEYS.has(code)) {
      event.preventDefault();
      keys.add(code);
    }
  }

  addEventListener('keydown', down, { capture: true, signal });
  addEventListener(
    'keyup',
    (event) => {
      keys.delete(event.code);
      // Otherwise Alt would open the browser's menu.
      if (event.key === 'Alt' && state.inputEnabled) event.preventDefault();
    },
    { capture: true, signal },
  );
  addEventListener('blur', letGo, { signal });
  document.addEventListener('visibilitychange', () => document.hidden && letGo(), { signal });
  state.canvas.addEventListener('blur', () => keys.clear(), { signal });
  return () => listening.abort();
}
