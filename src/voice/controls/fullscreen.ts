import { useSyncExternalStore } from 'react';

const ignore = () => undefined;

/** Enters or leaves full screen. False where there is none, so that the view can fill the page instead. */
export function toggleFullscreen(element: HTMLElement | null): boolean {
  if (document.fullscreenElement) {
    document.exitFullscreen().catch(ignore);
    return true;
  }
  // iPhones offer no full screen for anything but videos.
  if (!element?.requestFullscreen || document.fullscreenEnabled === false) return false;
  element.requestFullscreen({ navigationUI: 'hide' }).catch(ignore);
  return true;
}

function subscribe(onChange: () => void): () => void {
  document.addEventListener('fullscreenchange', onChange);
  return () => document.removeEventListener('fullscreenchange', onChange);
}

export function useIsFullscreen(): boolean {
  return useSyncExternalStore(subscribe, () => !!document.fullscreenElement);
}
