import { onLiveChange } from '@/core/hub/onLiveChange';
import { onPageEvent } from '@/core/pageEvents';

/** Whenever what the person has saved may have changed, here or elsewhere. Returns the way to stop. */
export function onWatchChange(reload: () => void): () => void {
  const onVisible = () => document.visibilityState === 'visible' && reload();
  const stopFollowing = onLiveChange(['WatchChanged'], reload);
  window.addEventListener('focus', reload);
  window.addEventListener('pageshow', reload);
  document.addEventListener('visibilitychange', onVisible);
  const stopListening = onPageEvent('watch-library-changed', reload);
  return () => {
    stopFollowing();
    window.removeEventListener('focus', reload);
    window.removeEventListener('pageshow', reload);
    document.removeEventListener('visibilitychange', onVisible);
    stopListening();
  };
}
