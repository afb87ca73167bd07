/*
 * Turns key presses anywhere in the window into room actions: the view, the tablet and emotes. A
 * press first has to pass isForTheRoom, which leaves it to menus, text fields, other focused
 * elements and chosen keybinds; only then does actionOf look up what it does. Store state is read
 * at the time of the press, so the listener is renewed only when the overlay ref or isBlocked
 * changes.
 */
import { useEffect } from 'react';
import { loadEmoteWheel } from '@/core/characters/emoteWheel';
import { useRoomStore } from '@/core/rooms/roomStore';
import { isKeybindRecording, matchesKeybind } from '@/core/settings/keybinds';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { keepsKeys } from '@/core/ui/window/keepsKeys';
import { useVisitStore } from '../visitStore';

/**
 * With one of these held, a press keeps its usual meaning: Ctrl+V still pastes and doesn't change
 * the view.
 */
const WITH_OTHERS = ['ctrlKey', 'altKey', 'metaKey', 'shiftKey'] as const;

/** What a key does in the room; undefined where it does nothing. */
function actionOf(code: string): (() => void) | undefined {
  if (code === 'KeyV') {
    return () => useVisitStore.setState(({ isFirstPerson }) => ({ isFirstPerson: !isFirstPerson }));
  }
  if (code === 'KeyQ') return () => useRoomStore.getState().openTablet();
  // Digit3 gives slot "3" and so index 2 of the wheel; Digit7 doesn't match, and an empty slot
  // yields no action either.
  const slot = /^Digit([1-6])$/.exec(code)?.[1];
  const emote = slot && loadEmoteWheel()[Number(slot) - 1];
  return emote ? () => useVisitStore.getState().session?.emote(emote) : undefined;
}

function isForTheRoom(event: KeyboardEvent, overlay: Element | null): boolean {
  const { menu, tvFocused, memories } = useVisitStore.getState();
  const isBusy = menu === 'keys' || menu === 'emotes' || tvFocused || memories.isOpen;
  if (isBusy || event.defaultPrevented || event.repeat || event.isComposing || isKeybindRecording())
    return false;
  const { target } = event;
  if (WITH_OTHERS.some((key) => event[key]) || isTypingTarget(target) || keepsKeys(target)) return false;
  // Focus on the body or inside the overlay counts as being in the room; a focused button
  // elsewhere keeps its keys.
  if (target instanceof Element && target !== document.body && !overlay?.contains(target)) return false;
  // What somebody has chosen for their voice goes before.
  const chosen = Object.values(useSettingsStore.getState().keybinds);
  return !chosen.some((keybind) => matchesKeybind(event, keybind));
}

/** The room's own keys. Walking, sitting and the mouse are the scene's. */
export function useRoomShortcuts(overlay: { current: Element | null }, isBlocked: boolean): void {
  useEffect(() => {
    if (isBlocked) return;
    function onKeyDown(event: KeyboardEvent) {
      const act = isForTheRoom(event, overlay.current) && actionOf(event.code);
      if (!act) return;
      // Reached only when there is an action, so other keys keep their default.
      event.preventDefault();
      act();
    }
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [overlay, isBlocked]);
}
