import type { MouseEvent } from 'react';

/**
 * For buttons that people press in the middle of writing or walking, or what holds them. The focus stays where it is:
 * it would go with a notice that is answered, and a touch keyboard would go down with every message.
 */
export function keepFocus(event: MouseEvent): void {
  if ((event.target as Element).closest('button')) event.preventDefault();
}
