/** The last change to words that nobody had selected. */
let changed: { field: Element; before: string; caret: number } | undefined;

// Taken back, these words would stand selected, and the next letter would delete them.
document.addEventListener('input', (event) => {
  const field = event.target as HTMLTextAreaElement;
  if (!changed || (event as InputEvent).inputType !== 'historyUndo') return;
  const { before, caret } = changed;
  // The browser selects them once this has been heard.
  if (field === changed.field && field.value === before)
    requestAnimationFrame(() => field.setSelectionRange(caret, caret));
});

/**
 * Puts a text in the place of a part of a field, as if it had been typed: the field's owner hears of it by an ordinary
 * input event, and Ctrl+Z takes it back. The caret ends up behind it.
 */
export function replaceInField(field: HTMLTextAreaElement, start: number, end: number, text: string): void {
  const { value: before, selectionStart: caret, selectionEnd } = field;
  if (caret === selectionEnd) changed = { field, before, caret };
  field.focus({ preventScroll: true });
  field.setSelectionRange(start, end);
  // Deprecated, yet the only way that keeps the browser's own memory of changes.
  const command = text ? 'insertText' : 'delete';
  if (document.execCommand?.(command, false, text)) return;
  field.setRangeText(text, start, end, 'end');
  field.dispatchEvent(new InputEvent('input', { bubbles: true, inputType: 'insertReplacementText' }));
}
