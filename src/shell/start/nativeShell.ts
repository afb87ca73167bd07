/*
 * Adjusts the page to the phone app and turns the phone's signals into events of the page. The
 * setup starts its steps side by side without waiting for them, and each loads the one plugin it
 * needs. Back presses are first offered to the page and fall back to the history.
 */
import { phonePlugins } from '@/core/api/phoneShell';
import { isNativeAndroid, isNativeApp, isNativeIos } from '@/core/api/platform';
import { sendPageEvent } from '@/core/pageEvents';

/** Offers the phone's back press to whatever is open; true when something took it. */
export function dispatchBack(): boolean {
  // `dispatchEvent` gives false once a listener has called `preventDefault`, hence the negation.
  return !window.dispatchEvent(new CustomEvent('velmora:back', { cancelable: true }));
}

/** Fits the page into the phone shell. Each step stands alone: one that fails leaves the others. */
export function setupNativeShell(): void {
  if (!isNativeApp) return;
  const platform = isNativeAndroid ? 'android' : isNativeIos ? 'ios' : 'web';
  document.body.classList.add('is-native', `platform-${platform}`);

  setUpStatusBar().catch(ignore);
  setUpKeyboard().catch(ignore);
  listenBackButton().catch(ignore);
  listenResume().catch((error) => console.warn('[native] Could not register app-state listener', error));
  hideSplashScreen().catch(ignore);
}

/**
 * The setup above may name this constant because it runs only when called, after the module has
 * loaded.
 */
const ignore = () => undefined;

async function setUpStatusBar() {
  const { StatusBar, Style } = await phonePlugins.statusBar();
  // Each call has its own catch and neither is awaited, so the overlay is still requested when the
  // style is refused.
  StatusBar.setStyle({ style: Style.Dark }).catch(ignore);
  StatusBar.setOverlaysWebView({ overlay: true }).catch(ignore);
}

async function setUpKeyboard() {
  const { Keyboard, KeyboardResize } = await phonePlugins.keyboard();
  await Keyboard.setResizeMode({ mode: KeyboardResize.Native });
}

async function listenBackButton() {
  const { App } = await phonePlugins.app();
  await App.addListener('backButton', ({ canGoBack }) => {
    if (dispatchBack()) return;
    // With no page to go back to, the app is put in the background.
    if (canGoBack) history.back();
    else App.minimizeApp().catch(ignore);
  });
}

async function listenResume() {
  const { App } = await phonePlugins.app();
  await App.addListener('appStateChange', ({ isActive }) => {
    // Going to the background is reported here too, but only the return wakes the page.
    if (isActive) sendPageEvent('velmora:native-wake');
  });
}

async function hideSplashScreen() {
  const { SplashScreen } = await phonePlugins.splashScreen();
  await SplashScreen.hide();
}
