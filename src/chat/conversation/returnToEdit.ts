import type { KeyboardEvent, MouseEvent } from 'react';

/** By place, the message in whose box the last keys were pressed. */
const changedIn = new Map<string, string | undefined>();
const FIELD = '.composer textarea';

/**
 * Whoever looks something up elsewhere in the middle of a change finds the keyboard in the field below. An Enter that
 * comes first there is meant for the change: it leads back to that, and what is half written below is not sent.
 */
export const returnToEdit = (place: string) => ({
  onKeyDownCapture(event: KeyboardEvent<HTMLElement>) {
    const { key, shiftKey, currentTarget } = event;
    const target = event.target as HTMLElement;
    if (!target.matches(FIELD)) {
      const row = target.matches('textarea') && target.closest<HTMLElement>('[data-mid]');
      // By Tab, one goes on to the next message on purpose.
      if (row) changedIn.set(place, key === 'Tab' ? undefined : row.dataset.mid);
      return;
    }
    const box = currentTarget.querySelector<HTMLElement>(`[data-mid="${changedIn.get(place)}"] textarea`);
    changedIn.delete(place);
    if (!box || key !== 'Enter' || shiftKey) return;
    event.preventDefault();
    event.stopPropagation();
    box.focus();
  },
  onMouseDownCapture({ target }: MouseEvent) {
    if ((target as Element).matches(FIELD)) changedIn.delete(place);
  },
});
