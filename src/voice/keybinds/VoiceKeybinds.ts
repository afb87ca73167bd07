import { useEffect } from 'react';
import { isKeybindRecording, type KeybindAction, matchesKeybind } from '@/core/settings/keybinds';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { runVoiceKeybind } from './runVoiceKeybind';

function onKeyDown(event: KeyboardEvent): void {
  if (isKeybindRecording() || event.repeat || isTypingTarget(event.target)) return;
  const { keybinds } = useSettingsStore.getState();
  const action = (Object.keys(keybinds) as KeybindAction[]).find((id) => matchesKeybind(event, keybinds[id]));
  if (!action || !runVoiceKeybind(action)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** Hears the person's shortcuts for voice, wherever they are in the workspace. */
export function useGlobalKeybinds(): void {
  useEffect(() => {
    // On the way down, so that a view with the same key of its own does not act on it as well.
    window.addEventListener('keydown', onKeyDown, { capture: true });
    return () => window.removeEventListener('keydown', onKeyDown, { capture: true });
  }, []);
}

export function VoiceKeybinds(): null {
  useGlobalKeybinds();
  return null;
}
