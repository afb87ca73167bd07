import { desktopBridge } from '@/core/api/desktopBridge';
import { isReloadMeant } from '@/core/api/reloadPage';

type Check = () => boolean;

const checks = new Set<Check>();

function onBeforeUnload(event: BeforeUnloadEvent): void {
  if (!isReloadMeant() && [...checks].some((isUnsaved) => isUnsaved())) event.preventDefault();
}

/** From now on the browser asks before the page goes away while `isUnsaved` says that work would be lost. */
export function guardWork(isUnsaved: Check): () => void {
  // A desktop shell asks nothing: its window would just not close.
  if (desktopBridge()) return () => undefined;
  if (checks.size === 0) window.addEventListener('beforeunload', onBeforeUnload);
  checks.add(isUnsaved);
  return () => {
    checks.delete(isUnsaved);
    // Pages that listen are not kept by every browser for the way back.
    if (checks.size === 0) window.removeEventListener('beforeunload', onBeforeUnload);
  };
}
