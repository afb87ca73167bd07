import type { KeybindAction, KeyCombo } from '@/core/settings/keybinds';

/** Gives a combo to one action, and takes it from any other that had it. */
export function assignKeybind(
  keybinds: Readonly<Record<KeybindAction, KeyCombo>>,
  action: KeybindAction,
  combo: KeyCombo,
): Record<KeybindAction, KeyCombo> {
  const others = Object.entries(keybinds).map(([id, held]) => [id, held === combo ? '' : held]);
  return { ...Object.fromEntries(others), [action]: combo };
}
