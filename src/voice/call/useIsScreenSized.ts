import { useSyncExternalStore } from 'react';

function subscribe(onChange: () => void): () => void {
  window.addEventListener('resize', onChange);
  return () => window.removeEventListener('resize', onChange);
}

const isScreenSized = () =>
  matchMedia('(display-mode: fullscreen)').matches ||
  (window.innerWidth >= screen.width - 1 && window.innerHeight >= screen.height - 1);

/** Whether the window fills the screen already, as on phones. */
export const useIsScreenSized = (): boolean => useSyncExternalStore(subscribe, isScreenSized);
