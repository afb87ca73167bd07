/*
 * Works out once, while the module loads, which shell and device the page runs in, and derives
 * from it whether and how the screen can be shared. The shell's own marks decide about the app,
 * the user agent about browsers.
 */
import { phoneShellPlatform } from './phoneShell';

/**
 * Read at load, so importing this module needs a `navigator`.
 */
const userAgent = navigator.userAgent;
const shellPlatform = phoneShellPlatform();
const isAndroid = /android/i.test(userAgent);

/** Inside the phone shell. */
export const isNativeApp = shellPlatform !== null;
export const isNativeAndroid = shellPlatform === 'android';
export const isNativeIos = shellPlatform === 'ios';
/** An iPad asks for desktop pages and calls itself a Mac; only its touch points give it away. */
export const isIos =
  /iphone|ipad|ipod/i.test(userAgent) || (navigator.platform === 'MacIntel' && navigator.maxTouchPoints > 1);
/** Neither the phone shell nor a mobile browser. */
export const isDesktopLike = !isNativeApp && !/android|mobile/i.test(userAgent) && !isIos;

type ScreenShareSupport = { ok: true; via: 'native' | 'browser' } | { ok: false; reason: string };

interface ScreenShareDevice {
  nativeAndroid: boolean;
  nativeIos: boolean;
  ios: boolean;
  android: boolean;
  hasDisplayMedia: boolean;
}

/**
 * The order decides. The shells come first, since their user agents can match the browser tests
 * too. An iPad that calls itself MacIntel with 5 touch points counts as `ios` and is refused
 * before display capture is considered.
 */
export function screenShareSupport(device: ScreenShareDevice): ScreenShareSupport {
  if (device.nativeAndroid) return { ok: true, via: 'native' };
  if (device.nativeIos)
    return { ok: false, reason: 'Screen sharing is not available in the iPhone app yet.' };
  if (device.ios) {
    return {
      ok: false,
      reason:
        'iPhone and iPad browsers cannot share the screen: Apple does not offer screen capture to web apps. Share from a computer or the Android app instead.',
    };
  }
  // Asked before `android`, so an Android browser that does offer capture may share.
  if (device.hasDisplayMedia) return { ok: true, via: 'browser' };
  if (device.android) {
    return {
      ok: false,
      reason: 'Android browsers cannot share the screen. Use the Velmora Android app or a computer instead.',
    };
  }
  return { ok: false, reason: 'This browser cannot share the screen.' };
}

/**
 * `mediaDevices` is missing on pages loaded over an insecure connection, hence the optional
 * access.
 */
export function getScreenShareSupport(): ScreenShareSupport {
  return screenShareSupport({
    nativeAndroid: isNativeAndroid,
    nativeIos: isNativeIos,
    ios: isIos,
    android: isAndroid,
    hasDisplayMedia: typeof navigator.mediaDevices?.getDisplayMedia === 'function',
  });
}

/**
 * Settled at load and not measured again.
 */
export const canShareScreen = getScreenShareSupport().ok;
