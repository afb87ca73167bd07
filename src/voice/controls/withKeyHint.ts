import { keybindLabelParts } from '@/core/settings/keybinds';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { UserSettings } from '@/core/settings/userSettings';

/** A button's text with the key that does the same: "Mute (M)". */
export const withKeyHint = (text: string, key: string | undefined) => (key ? `${text} (${key})` : text);

/** The person's own shortcut for an action, as text; nothing while there is none. */
export const useKeybindHint = (action: keyof UserSettings['keybinds']) =>
  useSettingsStore((state) => keybindLabelParts(state.keybinds[action] ?? '').join('+'));
