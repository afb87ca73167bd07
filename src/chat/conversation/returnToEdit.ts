import type { KeyboardEvent, MouseEvent, SyntheticEvent } from 'react';
import { keepTexts, keptText } from '@/core/state/keptTexts';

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

/**
 * Whoever looks something up elsewhere in the middle of a change finds the keyboard in the field below. An Enter that
 * comes first there is meant for the change: it leads back to that, and what is half written below is not sent. After a
 * press, as on "Reply" or "Attach files", it sends what that was for.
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
    const id = changedIn.get(place) ?? keptText(keyOf(place));
    const box = currentTarget.querySelector<HTMLElement>(`[data-mid="${id}"] textarea`);
    changedIn.set(place, '');
    if (!isFirst || !box || key !== 'Enter' || shiftKey) return;
    event.preventDefault();
    event.stopPropagation();
    box.focus();
  },
  onDropCapture: use,
  // Dictated words come without a key.
  onInputCapture: use,
  onMouseDownCapture(event: MouseEvent) {
    use(event);
    if ((event.target as Element).matches(FIELD)) changedIn.set(place, '');
  },
});
