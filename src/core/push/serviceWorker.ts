import { isNativeApp } from '@/core/api/platform';

/** Pushes reach a browser through a background worker, which needs a secure page. */
export const isWebPushPossible = () =>
  !isNativeApp && location.protocol === 'https:' && 'serviceWorker' in navigator;

/** Registering an already registered worker changes nothing. */
export const installWorker = () => navigator.serviceWorker.register('./sw.js');

export function registerServiceWorker(): void {
  if (isWebPushPossible()) installWorker().catch(() => undefined);
}
