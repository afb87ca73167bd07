import { phonePlugins } from '@/core/api/phoneShell';
import { isNativeAndroid } from '@/core/api/platform';
import { UPDATE_SERVER_URL } from '@/core/config';

export interface FoundUpdate {
  version: string;
  url: string;
}

/** Whether a dot-separated version comes after another. A missing part counts as 0, "2b" as 2. */
export function isNewerVersion(candidate: string, installed: string): boolean {
  const [left, right] = [candidate, installed].map((version) =>
    version.split('.').map((part) => Number.parseInt(part, 10) || 0),
  ) as [number[], number[]];
  for (let index = 0; index < Math.max(left.length, right.length); index += 1) {
    const difference = (left[index] ?? 0) - (right[index] ?? 0);
    if (difference !== 0) return difference > 0;
  }
  return false;
}

/** The newer phone package that the update server announces, if there is one. Never fails. */
export async function checkAndroidUpdate(): Promise<FoundUpdate | null> {
  if (!isNativeAndroid) return null;
  try {
    const [installed, response] = await Promise.all([
      installedVersion(),
      fetch(`${UPDATE_SERVER_URL}/android/latest.json?t=${Date.now()}`, { cache: 'no-store' }),
    ]);
    if (!response.ok) return null;
    const { versionName: version, url } = await response.json();
    if (
      typeof version !== 'string' ||
      !version ||
      !isSecureAddress(url) ||
      !isNewerVersion(version, installed)
    )
      return null;
    return { version, url };
  } catch {
    return null;
  }
}

async function installedVersion(): Promise<string> {
  const { App } = await phonePlugins.app();
  return (await App.getInfo()).version;
}

/** The address is opened outside the app, where any other scheme could start another program. */
function isSecureAddress(url: unknown): url is string {
  return typeof url === 'string' && URL.canParse(url) && new URL(url).protocol === 'https:';
}
