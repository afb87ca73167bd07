/**
 * The one place that names the phone shell's plugins. Each loads on first use and only inside
 * the shell, so web pages never fetch them.
 *
 * Take the plugin out of the loaded module (`const { App } = await phonePlugins.app()`) and never
 * return it from an async function: a plugin answers to every name, `then` included, and awaiting
 * one would wait for ever.
 */
export const phonePlugins = {
  app: () => import('@capacitor/app'),
  browser: () => import('@capacitor/browser'),
  /** The plugins that the shell brings itself. */
  own: () => import('./ownPhonePlugins'),
  keyboard: () => import('@capacitor/keyboard'),
  preferences: () => import('@capacitor/preferences'),
  push: () => import('@capacitor/push-notifications'),
  splashScreen: () => import('@capacitor/splash-screen'),
  statusBar: () => import('@capacitor/status-bar'),
};

interface ShellWindow {
  androidBridge?: unknown;
  webkit?: { messageHandlers?: { bridge?: unknown } };
}

/** Reads the marks that the shell's own core goes by, so that asking needs none of its code. */
export function phoneShellPlatform(): 'android' | 'ios' | null {
  const shell = globalThis as ShellWindow;
  if (shell.androidBridge) return 'android';
  return shell.webkit?.messageHandlers?.bridge ? 'ios' : null;
}
