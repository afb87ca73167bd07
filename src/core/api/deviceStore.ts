import { deviceValues } from '@/core/state/storedValues';
import { desktopBridge } from './desktopBridge';
import { phonePlugins } from './phoneShell';
import { isNativeApp } from './platform';

/** What the browser has refused to keep, or has no room for, lasts as long as the page. */
const keptHere = new Map<string, string>();

const browserStore = {
  // Another page of this device may have been luckier since.
  get: (key: string) => deviceValues.read(key) ?? keptHere.get(key) ?? null,
  set(key: string, value: string): void {
    if (deviceValues.write(key, value)) {
      keptHere.delete(key);
      return;
    }
    // A former value must not be taken for this one, and removing works even without room.
    deviceValues.write(key, null);
    keptHere.set(key, value);
  },
  remove(key: string): void {
    deviceValues.write(key, null);
    keptHere.delete(key);
  },
};

/** The most protected key-value store that this device offers, chosen anew for every call. */
export const deviceStore = {
  async get(key: string): Promise<string | null> {
    const secure = desktopBridge()?.secureStore;
    if (secure) return secure.get(key);
    if (!isNativeApp) return browserStore.get(key);
    const { Preferences } = await phonePlugins.preferences();
    return (await Preferences.get({ key })).value;
  },

  async set(key: string, value: string): Promise<void> {
    const secure = desktopBridge()?.secureStore;
    if (secure) return secure.set(key, value);
    if (!isNativeApp) return browserStore.set(key, value);
    const { Preferences } = await phonePlugins.preferences();
    return Preferences.set({ key, value });
  },

  async remove(key: string): Promise<void> {
    const secure = desktopBridge()?.secureStore;
    if (secure) return secure.delete(key);
    if (!isNativeApp) return browserStore.remove(key);
    const { Preferences } = await phonePlugins.preferences();
    return Preferences.remove({ key });
  },
};
