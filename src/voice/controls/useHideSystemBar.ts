import { useEffect } from 'react';
import { phonePlugins } from '@/core/api/phoneShell';
import { isNativeApp } from '@/core/api/platform';

async function setSystemBar(shown: boolean): Promise<void> {
  const { StatusBar } = await phonePlugins.statusBar();
  await (shown ? StatusBar.show() : StatusBar.hide());
}

/** Hides the phone's own bar of time and battery while the flag is on. */
export function useHideSystemBar(hidden: boolean): void {
  useEffect(() => {
    if (!hidden || !isNativeApp) return;
    const ignore = () => undefined;
    const hiding = setSystemBar(false).catch(ignore);
    return () => void hiding.then(() => setSystemBar(true)).catch(ignore);
  }, [hidden]);
}
