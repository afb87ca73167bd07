export const KEYBIND_ACTIONS = [
  { id: 'toggleMute', label: 'Toggle mute', hint: 'Mute or unmute your microphone' },
  { id: 'toggleDeafen', label: 'Toggle deafen', hint: 'Stop hearing others (also mutes you)' },
  { id: 'toggleCamera', label: 'Toggle camera', hint: 'Turn your camera on or off' },
  { id: 'toggleScreen', label: 'Toggle screen share', hint: 'Start or stop sharing your screen' },
  { id: 'disconnect', label: 'Disconnect', hint: 'Leave the voice channel or end the call' },
] as const;

export type KeybindAction = (typeof KEYBIND_ACTIONS)[number]['id'];

/**
 * Modifiers in the fixed order `Ctrl`, `Alt`, `Shift`, `Meta`, then a physical key code, joined by "+".
 * The empty text means no shortcut.
 */
export type KeyCombo = string;

export const DEFAULT_KEYBINDS: Readonly<Record<KeybindAction, KeyCombo>> = {
  toggleMute: 'Ctrl+Shift+KeyM',
  toggleDeafen: 'Ctrl+Shift+KeyD',
  toggleCamera: 'Ctrl+Shift+KeyV',
  toggleScreen: 'Ctrl+Shift+KeyK',
  disconnect: 'Ctrl+Shift+KeyH',
};

const MODIFIER_KEYS = ['Control', 'Alt', 'Shift', 'Meta'];

type KeyPress = Pick<KeyboardEvent, 'key' | 'code' | 'ctrlKey' | 'altKey' | 'shiftKey' | 'metaKey'>;

/** The combo of a key press; nothing while only modifiers are held. */
export function keybindFromEvent(event: KeyPress): KeyCombo | undefined {
  // On-screen keyboards report no physical key.
  if (MODIFIER_KEYS.includes(event.key) || !event.code) return undefined;
  const parts = [
    event.ctrlKey && 'Ctrl',
    event.altKey && 'Alt',
    event.shiftKey && 'Shift',
    event.metaKey && 'Meta',
    event.code,
  ];
  return parts.filter(Boolean).join('+');
}

export function matchesKeybind(event: KeyPress, combo: KeyCombo | undefined): boolean {
  return !!combo && keybindFromEvent(event) === combo;
}

const KEY_NAMES: Readonly<Record<string, string>> = {
  ArrowUp: '↑',
  ArrowDown: '↓',
  ArrowLeft: '←',
  ArrowRight: '→',
  Escape: 'Esc',
  Backspace: '⌫',
  Meta: 'Win',
};

export function keyDisplayName(code: string): string {
  return KEY_NAMES[code] ?? code.replace(/^(Key|Digit)/, '').replace(/^Numpad/, 'Num ');
}

/** The key caps that show a combo; none for an empty one. */
export function keybindLabelParts(combo: KeyCombo): string[] {
  return combo ? combo.split('+').map(keyDisplayName) : [];
}

let recording = false;

/** While a new combo is being recorded, its key presses must not also run the shortcuts they spell. */
export function setKeybindRecording(on: boolean): void {
  recording = on;
}

export function isKeybindRecording(): boolean {
  return recording;
}
