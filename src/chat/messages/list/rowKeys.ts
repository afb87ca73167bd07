import { type KeyboardEvent, type RefObject, useEffect } from 'react';

/** Lines such as those of calls are passed over. */
const ROWS = 'article[data-mid][tabindex]';
/** What can be pressed outside messages, such as another try to load older ones, or a wave to who has just joined. */
const BETWEEN = 'button:enabled:not(article *)';
const CONTROLS = 'a[href], button, input, textarea, iframe, [tabindex]';

const allIn = (element: HTMLElement, selector: string) => [
  ...element.querySelectorAll<HTMLElement>(selector),
];

/**
 * Makes the whole list a single stop of the Tab key, however long it is: the arrows lead on inside it. The controls are
 * looked for only when the key is pressed, so that messages cost nothing more to draw.
 */
export function useOneStop(list: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const onKey = ({ key }: globalThis.KeyboardEvent) => {
      // Without messages there is nothing for the arrows to start from.
      if (key !== 'Tab' || !list.current?.querySelector(ROWS)) return;
      for (const control of allIn(list.current, CONTROLS)) {
        // Whoever looks something up during an edit wants to get back to its field.
        if (!control.matches('textarea')) control.tabIndex = -1;
      }
    };
    document.addEventListener('keydown', onKey, true);
    return () => document.removeEventListener('keydown', onKey, true);
  }, [list]);
}

/** Up and down walk from message to message, left and right through what one of them holds. */
export function moveByKeys(event: KeyboardEvent<HTMLElement>): void {
  const target = event.target as HTMLElement;
  const { key, shiftKey } = event;
  if (event.altKey || event.ctrlKey || event.metaKey || target.matches('textarea, video')) return;
  const row = target.closest<HTMLElement>(ROWS);
  let moved = false;
  if (target.matches('input')) {
    // Sliders and fields have a use of their own for the arrows.
    moved = key === 'Tab' && !!row && moveInside(row, target, shiftKey ? -1 : 1);
  } else if (!shiftKey) {
    const across = { ArrowLeft: -1, ArrowRight: 1 }[key];
    const down = { ArrowUp: -1, ArrowDown: 1 }[key];
    if (across && row) moved = moveInside(row, target, across);
    if (down) moved = moveToRow(event.currentTarget, target, down);
  }
  if (moved) event.preventDefault();
}

/** The message itself comes before the first of its controls. */
function moveInside(row: HTMLElement, from: HTMLElement, step: number): boolean {
  const stops = [row, ...allIn(row, CONTROLS)];
  for (let at = stops.indexOf(from) + step; stops[at]; at += step) {
    stops[at]?.focus();
    // What is hidden or switched off takes no focus.
    if (document.activeElement === stops[at]) return true;
  }
  return false;
}

function moveToRow(list: HTMLElement, from: HTMLElement, step: number): boolean {
  const rows = allIn(list, `${BETWEEN}, ${ROWS}`);
  const bottom = list.getBoundingClientRect().bottom;
  const at =
    from === list
      ? rows.findLastIndex((row) => row.getBoundingClientRect().top < bottom) + 1
      : rows.findIndex((row) => row.contains(from));
  const next = rows[Math.max(0, at + step)];
  next?.focus({ preventScroll: true });
  next?.scrollIntoView({ block: 'nearest' });
  return !!next;
}
