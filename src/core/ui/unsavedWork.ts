import { desktopBridge } from '@/core/api/desktopBridge';
import { isReloadMeant } from '@/core/api/reloadPage';

type Check = () => boolean;

const checks = new Set<Check>();

/** Anywhere in the page. Whoever signs out is asked first, as the page then begins afresh. */
export const holdsUnsavedWork = (): boolean => [...checks].some((isUnsaved) => isUnsaved());

function onBeforeUnload(event: BeforeUnloadEvent): void {
  if (!isReloadMeant() && holdsUnsavedWork()) event.preventDefault();
}

/** From now on the browser asks before the page goes away while `isUnsaved` says that work would be lost. */
export function guardWork(isUnsaved: Check): () => void {
  // A desktop shell asks nothing: its window would just not close.
  if (checks.size === 0 && !desktopBridge()) window.addEventListener('beforeunload', onBeforeUnload);
  checks.add(isUnsaved);
  return () => {
    checks.delete(isUnsaved);
    // Pages that listen are not kept by every browser for the way back.
    if (checks.size === 0) window.removeEventListener('beforeunload', onBeforeUnload);
  };
}
