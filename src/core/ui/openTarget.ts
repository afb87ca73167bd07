import { onPageEvent, sendPageEvent } from '@/core/pageEvents';
import type { NavigationTarget } from '@/core/wire/navigation';

/** Asks the workspace to go to a place. */
export function requestOpenTarget(target: NavigationTarget): void {
  sendPageEvent('velmora:open-target', target);
}

/** Hears those requests; the returned function stops it. */
export function onOpenTarget(handler: (target: NavigationTarget) => void): () => void {
  return onPageEvent('velmora:open-target', (target) => target && handler(target));
}
