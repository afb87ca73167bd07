import type { KeyboardEvent, MouseEvent, SyntheticEvent } from 'react';
import { keepTexts, keptText } from '@/core/state/keptTexts';
import { isInView } from '../receipts/isInView';

/** By place, the message in whose box the last keys were pressed, if they were. Half a change outlives the page, too. */
const changedIn = new Map<string, string>();
const keyOf = (place: string) => `changed in ${place}`;
keepTexts(() => [...changedIn].map(([place, id]) => [keyOf(place), id]));
const rowOfBox = (field: Element) => field.matches('textarea') && field.closest<HTMLElement>('[data-mid]');
/** Views in which something was done since they came up, or since a message was changed there. */
const used = new WeakSet<Element>();
const use = ({ target, currentTarget }: SyntheticEvent) =>
  // A search or the quick switcher may lead back into the same view.
  void (rowOfBox(target as Element) ? used.delete(currentTarget) : used.add(currentTarget));
const FIELD = '.composer textarea';
function boxLeft(place: string, within: Element) {
  const id = changedIn.get(place) ?? keptText(keyOf(place));
  return within.querySelector<HTMLTextAreaElement>(`[data-mid="${id}"] textarea`);
}

/** Whoever comes back in the middle of a change writes on in it, unless it is out of sight. */
export function resumeEdit(place: string, view: Element): void {
  const box = boxLeft(place, view);
  const isAtField = view.contains(document.activeElement) && document.activeElement?.matches(FIELD);
  if (!box || !isAtField || !isInView(box, view.getBoundingClientRect())) return;
  box.focus({ preventScroll: true });
  box.setSelectionRange(box.value.length, box.value.length);
}

/**
 * Where a search has led back into the same view, or the change is out of sight, the keyboard is in the field below. An
 * Enter that comes first there is meant for the change: it leads back to that, and what is half written below is not
 * sent. After a press, as on "Reply" or "Attach files", it sends what that was for.
 */
export const returnToEdit = (place: string) => ({
  onKeyDownCapture(event: KeyboardEvent<HTMLElement>) {
    const { key, shiftKey, currentTarget } = event;
    const target = event.target as HTMLElement;
    const isFirst = !used.has(currentTarget);
    use(event);
    if (!target.matches(FIELD)) {
      const row = rowOfBox(target);
      // By Tab, one goes on to the next message on purpose.
      if (row) changedIn.set(place, (key !== 'Tab' && row.dataset.mid) || '');
      return;
    }
    const box = boxLeft(place, currentTarget);
    changedIn.set(place, '');
    if (!isFirst || !box || key !== 'Enter' || shiftKey) return;
    event.preventDefault();
    event.stopPropagation();
    box.focus();
  },
  // Also by "Reply" or a chosen file, one goes on below, and comes back there.
  onFocusCapture({ target, currentTarget }: SyntheticEvent) {
    if (used.has(currentTarget) && (target as Element).matches(FIELD)) changedIn.set(place, '');
  },
  onDropCapture: use,
  // Dictated words come without a key.
  onInputCapture: use,
  onMouseDownCapture(event: MouseEvent) {
    use(event);
    if ((event.target as Element).matches(FIELD)) changedIn.set(place, '');
  },
});
