/**
 * Puts a text in the place of a part of a field, as if it had been typed: the field's owner hears of it by an ordinary
 * input event, and Ctrl+Z takes it back. The caret ends up behind it.
 */
export function replaceInField(field: HTMLTextAreaElement, start: number, end: number, text: string): void {
  field.focus({ preventScroll: true });
  field.setSelectionRange(start, end);
  // Deprecated, yet the only way that keeps the browser's own memory of changes.
  const command = text ? 'insertText' : 'delete';
  if (document.execCommand?.(command, false, text)) return;
  field.setRangeText(text, start, end, 'end');
  field.dispatchEvent(new InputEvent('input', { bubbles: true, inputType: 'insertReplacementText' }));
}
