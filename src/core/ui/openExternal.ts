import { phonePlugins } from '@/core/api/phoneShell';
import { isNativeApp } from '@/core/api/platform';

/** Opens an address outside the program. The page behind it gets no hold on this one. */
export function openExternal(url: string): void {
  if (isNativeApp) openInPhoneBrowser(url).catch(() => undefined);
  else window.open(url, '_blank', 'noopener');
}

export async function openInPhoneBrowser(url: string): Promise<void> {
  const { Browser } = await phonePlugins.browser();
  await Browser.open({ url });
}
