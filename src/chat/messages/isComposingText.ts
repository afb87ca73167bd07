import type { KeyboardEvent } from 'react';

/** Keys that belong to an input method, which also uses Enter to accept what it offers. */
export function isComposingText(event: KeyboardEvent): boolean {
  // Safari reports the Enter that ends a composition after it has ended, with this code.
  return event.nativeEvent.isComposing || event.keyCode === 229;
}
