import { useCallback, useSyncExternalStore } from 'react';

/** The phone layout of the whole client. */
export const PHONE_LAYOUT = '(max-width: 768px)';

/** The returned function stops it. */
export function onMediaChange(query: string, onChange: () => void): () => void {
  const list = matchMedia(query);
  list.addEventListener('change', onChange);
  return () => list.removeEventListener('change', onChange);
}

/** Whether a media query matches, by default the one of the phone layout. */
export function useMediaQuery(query = PHONE_LAYOUT): boolean {
  const subscribe = useCallback((onChange: () => void) => onMediaChange(query, onChange), [query]);
  return useSyncExternalStore(subscribe, () => matchMedia(query).matches);
}
