import { desktopBridge } from './desktopBridge';
import { phonePlugins } from './phoneShell';
import { isNativeApp } from './platform';

/** The most protected key-value store that this device offers, chosen anew for every call. */
export const deviceStore = {
  async get(key: string): Promise<string | null> {
    const secure = desktopBridge()?.secureStore;
    if (secure) return secure.get(key);
    if (!isNativeApp) return localStorage.getItem(key);
    const { Preferences } = await phonePlugins.preferences();
    return (await Preferences.get({ key })).value;
  },

  async set(key: string, value: string): Promise<void> {
    const secure = desktopBridge()?.secureStore;
    if (secure) return secure.set(key, value);
    if (!isNativeApp) return localStorage.setItem(key, value);
    const { Preferences } = await phonePlugins.preferences();
    return Preferences.set({ key, value });
  },

  async remove(key: string): Promise<void> {
    const secure = desktopBridge()?.secureStore;
    if (secure) return secure.delete(key);
    if (!isNativeApp) return localStorage.removeItem(key);
    const { Preferences } = await phonePlugins.preferences();
    return Preferences.remove({ key });
  },
};
