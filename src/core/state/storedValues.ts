/**
 * What the browser keeps for this page. It may refuse to, or have no room left: reading then gives null,
 * and writing tells that nothing was kept, which hardly anyone needs to know.
 */
function valuesIn(storage: () => Storage) {
  return {
    read(key: string): string | null {
      try {
        return storage().getItem(key);
      } catch {
        return null;
      }
    },
    /** Null removes the value. */
    write(key: string, value: string | null): boolean {
      try {
        if (value === null) storage().removeItem(key);
        else storage().setItem(key, value);
        return true;
      } catch {
        return false;
      }
    },
  };
}

export const deviceValues = valuesIn(() => localStorage);
/** They outlive a reload of the page, but not its tab. */
export const tabValues = valuesIn(() => sessionStorage);

/** Unsent texts, which `keptTexts.ts` reads and writes. */
export const DRAFTS_KEY = 'velmora:drafts';

/** Written for a moment, a value is heard by the other windows of this browser, and by them alone. */
export function tellOtherWindows(key: string, value: string): void {
  deviceValues.write(key, value);
  deviceValues.write(key, null);
}

/** Returns the way to stop listening. */
export function onOtherWindow(key: string, handle: (value: string) => void): () => void {
  const listener = ({ key: written, newValue }: StorageEvent) => {
    if (written === key && newValue) handle(newValue);
  };
  window.addEventListener('storage', listener);
  return () => window.removeEventListener('storage', listener);
}
