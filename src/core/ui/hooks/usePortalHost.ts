import { useState } from 'react';

/**
 * Where something that floats belongs. Over an element in full screen, only what lies within it can be seen; elsewhere
 * the page holds it, for which this is null.
 */
export function usePortalHost(): Element | null {
  const [host] = useState(() => document.fullscreenElement);
  return host;
}
