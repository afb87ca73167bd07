/*
 * Tells the Android shell whether a talk is going on, and mirrors into React whether the app is a
 * floating window at the moment. The shell answers through page events, which set the flag or call
 * onReturn. On other platforms the flag stays false. Both callbacks are effect dependencies, so
 * callers should pass stable functions, or each render configures the shell or subscribes anew.
 */
import { useEffect, useState } from 'react';
import { phonePlugins } from '@/core/api/phoneShell';
import { isNativeAndroid } from '@/core/api/platform';
import { onPageEvent } from '@/core/pageEvents';

const UNAVAILABLE =
  'Floating call windows are unavailable. Android 8+ and permission to use picture-in-picture are required.';
const FAILED = 'Could not enable the floating call window on this device.';
const BODY_CLASS = 'call-pip-native';

/**
 * Loading the plugin and calling it can both reject, and either failure reaches the caller as one
 * rejected promise.
 */
async function configure(enabled: boolean): Promise<boolean> {
  const { CallPictureInPicture } = await phonePlugins.own();
  return (await CallPictureInPicture.configure({ enabled })).supported;
}

interface AndroidPipOptions {
  isInTalk: boolean;
  onNotice: (text: string) => void;
  /** The person tapped the window to come back. */
  onReturn: () => void;
}

/** Whether the whole app is a small floating window now, which the shell makes of it during calls. */
export function useAndroidPip({ isInTalk, onNotice, onReturn }: AndroidPipOptions): boolean {
  const [isFloating, setFloating] = useState(false);

  useEffect(() => {
    if (!isNativeAndroid || !isInTalk) return;
    configure(true).then(
      (supported) => supported || onNotice(UNAVAILABLE),
      (error) => {
        console.warn('[call-pip] Android PiP configuration failed', error);
        onNotice(FAILED);
      },
    );
    // Runs when the talk ends or the component goes. Nobody waits for it, so a failure is only
    // logged.
    return () =>
      void configure(false).catch((error) => console.warn('[call-pip] Could not disable Android PiP', error));
  }, [isInTalk, onNotice]);

  useEffect(() => {
    if (!isNativeAndroid) return;
    const stops = [
      onPageEvent('velmora:call-pip', ({ active }) => setFloating(active)),
      onPageEvent('velmora:call-pip-return', onReturn),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [onReturn]);

  // The body lies outside what React renders here, so the cleanup has to take the class off again.
  useEffect(() => {
    if (!isFloating) return;
    document.body.classList.add(BODY_CLASS);
    return () => document.body.classList.remove(BODY_CLASS);
  }, [isFloating]);
  return isFloating;
}
