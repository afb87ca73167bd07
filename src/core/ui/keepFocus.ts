import type { MouseEvent } from 'react';

const TEXT_FIELD =
  'textarea, [contenteditable="true"], input:not([type="range"], [type="checkbox"], [type="radio"], [type="color"])';
const BUTTON = 'button, a[href], summary, [role="button"], [type="checkbox"], [type="radio"]';
/** These need the focus while they are held. */
const HELD = 'input[type="range"], [role="separator"], video, audio, [draggable="true"]';

export const isTextField = (element: Element | null | undefined): element is HTMLElement =>
  !!element?.matches(TEXT_FIELD);

/** For each open layer, and for controls that took over, the elements to which focus may return, nearest first. */
export const returnPaths = new WeakMap<Element, HTMLElement[]>();

/** What a press on these words works. */
function buttonBeside(words: Element): HTMLElement | undefined {
  const control = words.closest(BUTTON) ? null : words.closest('label')?.control;
  return control?.matches(BUTTON) ? control : undefined;
}

/** Where somebody writes, also while a popover has the focus that closes with this press beside it. */
export function writtenIn(pressed: Element): Element | null | undefined {
  const { activeElement } = document;
  const layer = activeElement?.closest('[data-layer]');
  if (!layer || layer.contains(pressed) || isTextField(activeElement)) return activeElement;
  return returnPaths.get(layer)?.[0];
}

/** There, browsers give the focus to what lies around, where Backspace may delete more than a letter. */
const isOnScrollbar = (area: Element, x: number): boolean =>
  area.clientWidth > 0 &&
  area.scrollHeight > area.clientHeight &&
  x >= area.getBoundingClientRect().left + area.clientLeft + area.clientWidth;

/**
 * Whoever writes and presses a button by mouse or finger goes on writing: with the focus on the button, the next space
 * would press it again, and unmute a microphone. What opens a window or a menu gives those the focus itself.
 */
document.addEventListener('mousedown', (event) => {
  const { target } = event;
  if (event.defaultPrevented || !(target instanceof Element)) return;
  const field = writtenIn(target);
  if (!isTextField(field)) return;
  if (target.closest(`${TEXT_FIELD}, select`)) return;
  if (target.closest(HELD)) returnOnceLetGo(field);
  else if (target.closest(BUTTON) || buttonBeside(target) || isOnScrollbar(target, event.clientX))
    event.preventDefault();
});

// A button that is switched off, as by the first half of a double click, hears no press and yet takes the focus away:
// from a field, or from a call, where the key that mutes would no longer do so.
document.addEventListener('pointerdown', ({ target, pointerType }) => {
  if (pointerType !== 'mouse' || !(target instanceof Element) || !target.closest('button:disabled')) return;
  const focused = writtenIn(target);
  if (!(focused instanceof HTMLElement)) return;
  // The page gets it, or the window or call around the button.
  const goOn = () => document.activeElement?.contains(focused) && focused.focus({ preventScroll: true });
  addEventListener('pointerup', goOn, { capture: true, once: true });
});

// Browsers would give a control the focus when the words beside it are pressed. Windows keep clicks to themselves.
document.addEventListener(
  'click',
  (event) => {
    const button = isTextField(document.activeElement) && buttonBeside(event.target as Element);
    if (!button) return;
    event.preventDefault();
    button.click();
  },
  true,
);

function returnOnceLetGo(field: HTMLElement): void {
  const waiting = new AbortController();
  const letGo = () => {
    waiting.abort();
    field.focus({ preventScroll: true });
  };
  // What its own drop takes out of the page tells of no end, nor does what is taken away in mid-air.
  for (const end of ['mouseup', 'dragend', 'drop', 'mousedown'])
    addEventListener(end, letGo, { capture: true, signal: waiting.signal });
}

/**
 * For the `ref` of what an answer brings in place of the button or field that asked for it. Whoever writes elsewhere by
 * then goes on there.
 */
export function takeFocus(element: HTMLElement | null): void {
  const { activeElement } = document;
  if (!isTextField(activeElement) || activeElement.matches(':disabled')) element?.focus();
}

/**
 * For notices, and for what floats over a room in which people walk: the focus stays where it is, whatever has it. On
 * the notice it would go with it, and the next space would press the same button again.
 */
export function keepFocus(event: MouseEvent): void {
  const target = event.target as Element;
  const { activeElement } = document;
  if (target.closest(HELD)) returnOnceLetGo(activeElement as HTMLElement);
  else if (target.closest('button')) event.preventDefault();
}
