import { type KeyboardEvent, useRef } from 'react';
import { useRoomStore } from '@/core/rooms/roomStore';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { useVisitStore } from '../visitStore';

const STOPS = 'button, input, select, textarea, canvas, [tabindex="0"]';

/** Escape steps back, out of the room in the end; Tab stays within the room. */
export function useOverlayKeys(onClose: () => void) {
  const overlay = useRef<HTMLDivElement>(null);

  function stepBack(event: KeyboardEvent) {
    const { menu, scene } = useVisitStore.getState();
    event.preventDefault();
    event.stopPropagation();
    // Nobody means to leave a game, or the room, by closing a list or a text field.
    if (menu) useVisitStore.setState({ menu: null });
    else if (!isTypingTarget(event.target) && !(event.target as Element).closest('form')) return onClose();
    if (scene) scene.focus();
    else overlay.current?.focus();
  }

  function tab(event: KeyboardEvent) {
    const stops = [...(overlay.current?.querySelectorAll<HTMLElement>(STOPS) ?? [])].filter(
      (element) => !element.matches(':disabled') && element.checkVisibility?.({ visibilityProperty: true }),
    );
    const [first, last] = event.shiftKey ? [stops.at(-1), stops[0]] : [stops[0], stops.at(-1)];
    if (!first || document.activeElement !== last) return;
    event.preventDefault();
    first.focus();
  }

  function onKeyDown(event: KeyboardEvent) {
    // What floats over the room is React's child of it, and has keys of its own.
    const isInside = overlay.current?.contains(event.target as Node);
    if (!isInside || event.defaultPrevented || useRoomStore.getState().tabletOpen) return;
    if (event.key === 'Escape' && !event.nativeEvent.isComposing) stepBack(event);
    else if (event.key === 'Tab') tab(event);
  }
  return { ref: overlay, onKeyDown };
}
