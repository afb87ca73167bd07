import type { NavigationTarget } from '@/core/wire/records';

export type { NavigationTarget };

const OPEN_TARGET_EVENT = 'velmora:open-target';

/** Asks the workspace to go to a place. */
export function requestOpenTarget(target: NavigationTarget): void {
  window.dispatchEvent(new CustomEvent(OPEN_TARGET_EVENT, { detail: target }));
}

/** Hears those requests; the returned function stops it. */
export function onOpenTarget(handler: (target: NavigationTarget) => void): () => void {
  function listener(event: Event) {
    const target = (event as CustomEvent<NavigationTarget | null>).detail;
    if (target) handler(target);
  }
  window.addEventListener(OPEN_TARGET_EVENT, listener);
  return () => window.removeEventListener(OPEN_TARGET_EVENT, listener);
}
