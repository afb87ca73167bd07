import type { KeyboardEvent } from 'react';

/** For a field of one line that posts: who expects a new line, as in longer fields, would send the half that is written. */
export function sendNoHalf(event: KeyboardEvent): void {
  if (event.key === 'Enter' && event.shiftKey) event.preventDefault();
}
