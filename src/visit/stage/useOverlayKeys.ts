import { type KeyboardEvent, type MouseEvent, useEffect, useRef } from 'react';
import { useRoomStore } from '@/core/rooms/roomStore';
import { isTextField, keepFocus } from '@/core/ui/keepFocus';
import { keepFocusIn } from '@/core/ui/keepFocusIn';
import { isSecondEscape } from '@/core/ui/secondKey';
import { SETTLE_MS } from '@/core/ui/settleMoved';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { goOn } from '../controls/keysToRoom';
import { useVisitStore } from '../visitStore';

export const GAME_GOES_ON = 'Your game goes on. To leave it all the same, close the room at the top right.';

/** Over the room, but outside it: a small call and who knocks. Tab leads there as well. */
const BESIDE = 'aside:has(> .call-mini-stage), [data-knocks]';

/** Escape steps back, out of the room in the end, but never out of a game; Tab stays within the room. */
export function useOverlayKeys(onClose: () => void) {
  const overlay = useRef<HTMLDivElement>(null);
  const pressed = useRef<{ list?: Element; before?: Element | null }>({});
  /** A shared screen that fills the view may end just as somebody presses Escape to leave it. */
  const viewChangedAt = useRef(Number.NEGATIVE_INFINITY);
  useEffect(
    () =>
      useVisitStore.subscribe(({ tvFocused }, before) => {
        if (tvFocused !== before.tvFocused) viewChangedAt.current = performance.now();
      }),
    [],
  );

  function stepBack(event: KeyboardEvent) {
    const { menu, tvFocused, scene, session } = useVisitStore.getState();
    event.preventDefault();
    event.stopPropagation();
    // Nobody means to leave a game, or the room, by closing a list or by leaving a text field or a panel.
    if (menu) {
      useVisitStore.setState({ menu: null });
      // Whoever writes beside it goes on.
      if (isTypingTarget(event.target)) return;
    } else if (tvFocused) scene?.setScreenFocus(false);
    else if (!isTypingTarget(event.target)) {
      // The editor is no panel over the room: nothing else would hear its keys.
      const isInPanel =
        !session?.decorating && (event.target as Element).closest('section, [data-keeps-keys]');
      if (session?.games.isPlaying) useVisitStore.setState({ status: GAME_GOES_ON });
      // A friend's Den would have to be asked for again.
      else if (!isInPanel) {
        const isMeant = !isSecondEscape() && performance.now() - viewChangedAt.current > SETTLE_MS;
        return isMeant ? onClose() : undefined;
      }
    }
    goOn();
  }

  function onKeyDown(event: KeyboardEvent) {
    // What floats over the room is React's child of it, and has keys of its own.
    const isInside = overlay.current?.contains(event.target as Node);
    if (!isInside || event.defaultPrevented || useRoomStore.getState().tabletOpen) return;
    if (event.key === 'Escape' && !event.nativeEvent.isComposing) stepBack(event);
    else {
      const beside = [...document.querySelectorAll<HTMLElement>(BESIDE)];
      keepFocusIn(overlay.current, event, beside.at(event.shiftKey ? -1 : 0));
    }
  }
  /**
   * After a choice by mouse, browsers leave the keyboard to the list: whoever walks on would change the room's theme for
   * everybody.
   */
  function onKeyDownCapture(event: KeyboardEvent) {
    const { list, before } = pressed.current;
    pressed.current = {};
    if (event.target !== list || event.key === 'Tab') return;
    event.preventDefault();
    if (isTextField(before)) before.focus();
    else goOn();
  }
  /** Whoever walks on would unmute themselves with the next space, or play the film for everybody. */
  function onMouseDown(event: MouseEvent) {
    const target = event.target as Element;
    pressed.current = target.matches('select') ? { list: target, before: document.activeElement } : {};
    if (target.closest('.lounge-ui')) keepFocus(event);
  }
  return { ref: overlay, onKeyDown, onKeyDownCapture, onMouseDown };
}
