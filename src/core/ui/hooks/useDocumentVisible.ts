import { useSyncExternalStore } from 'react';

function subscribe(onChange: () => void): () => void {
  document.addEventListener('visibilitychange', onChange);
  return () => document.removeEventListener('visibilitychange', onChange);
}

/** Whether the page can be seen: its tab is in front and its window is not minimised. */
export const useDocumentVisible = () => useSyncExternalStore(subscribe, () => !document.hidden);
