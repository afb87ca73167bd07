import type { MouseEvent } from 'react';

/**
 * For notices that go once they are answered: their buttons leave the focus where it is, or it would go with them, and
 * the person's next words and the keys of a room would reach nothing.
 */
export function keepFocus(event: MouseEvent): void {
  if ((event.target as Element).closest('button')) event.preventDefault();
}
