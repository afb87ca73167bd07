/*
 * Checks how a key press becomes a combo text, how that text is matched against a press, and how
 * it splits into the caps on display.
 */
import { expect, it } from 'vitest';
import { keybindFromEvent, keybindLabelParts, matchesKeybind } from './keybinds';

const press = (init: KeyboardEventInit) => new KeyboardEvent('keydown', init);

it('spells a key press with its modifiers in a fixed order', () => {
  const event = press({ key: 'M', code: 'KeyM', shiftKey: true, ctrlKey: true });
  expect(keybindFromEvent(event)).toBe('Ctrl+Shift+KeyM');
  expect(matchesKeybind(event, 'Ctrl+Shift+KeyM')).toBe(true);
  // An empty combo means no shortcut, so no press may match it.
  expect(matchesKeybind(event, '')).toBe(false);
  expect(keybindFromEvent(press({ key: 'Shift', code: 'ShiftLeft', shiftKey: true }))).toBeUndefined();
});

it.each([
  ['', []],
  ['Meta+Numpad5', ['Win', 'Num 5']],
  ['Ctrl+Alt+Digit7', ['Ctrl', 'Alt', '7']],
  ['Shift+ArrowUp', ['Shift', '↑']],
])('shows %j as key caps', (combo, caps) => {
  expect(keybindLabelParts(combo)).toEqual(caps);
});
