import { useEffect } from 'react';
import { isKeybindRecording, type KeybindAction, matchesKeybind } from '@/core/settings/keybinds';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { runVoiceKeybind } from './runVoiceKeybind';

/** With Ctrl or Cmd, these copy, paste, mark, undo and format, or move the caret. By key or place, for all layouts. */
const EDITING = /\b(Key)?[ABCIUVXYZ]\b|Arrow|Home|End|Page|Backspace|Delete|Insert|Enter/i;

/** They write nothing: whoever mutes by one of them in the middle of a message must not stay heard. */
const WORDLESS = /^(F\d+|Pause|ScrollLock)$/;

/** Whether a text field has a use for the press. Alt writes letters on a Mac, and with Ctrl, as AltGr, elsewhere. */
function isForField({ ctrlKey, metaKey, altKey, key, code, isComposing }: KeyboardEvent): boolean {
  // A Mac's Japanese keyboard turns a half-written word into other letters by F6 to F10. No other such key is for words.
  if (WORDLESS.test(key)) return isComposing && /^F([6-9]|10)$/.test(key);
  const isCommand = ctrlKey || metaKey;
  if (altKey && !isCommand && !navigator.platform.startsWith('Mac')) return key.length > 1;
  return !isCommand || altKey || EDITING.test(`${key} ${code}`);
}

function onKeyDown(event: KeyboardEvent): void {
  if (isKeybindRecording() || event.repeat) return;
  if (isTypingTarget(event.target) && isForField(event)) return;
  const { keybinds } = useSettingsStore.getState();
  const action = (Object.keys(keybinds) as KeybindAction[]).find((id) => matchesKeybind(event, keybinds[id]));
  if (!action) return;
  // Whoever has marked and copied words pastes them, and must not be seen because no field has the keyboard. A double
  // click beside words, or a call over them, leaves a selection in which nobody sees any.
  const isPaste = (event.ctrlKey || event.metaKey) && event.code === 'KeyV' && /\S/.test(`${getSelection()}`);
  if (!runVoiceKeybind(action, isPaste)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** Hears the person's shortcuts for voice, wherever they are in the workspace. */
export function useGlobalKeybinds(): void {
  useEffect(() => {
    // On the way down, so that a view with the same key of its own does not act on it as well.
    window.addEventListener('keydown', onKeyDown, true);
    return () => window.removeEventListener('keydown', onKeyDown, true);
  }, []);
}

export function VoiceKeybinds(): null {
  useGlobalKeybinds();
  return null;
}
