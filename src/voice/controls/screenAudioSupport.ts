import { useEffect, useState } from 'react';
import { desktopBridge } from '@/core/api/desktopBridge';
import { isNativeAndroid, isNativeApp } from '@/core/api/platform';
import { nativeScreenAudioSupported } from '../capture/nativeScreenCapture';

/** Where the sound of a shared screen comes from: the device, a browser's tab, or an application's window. */
export type ScreenAudio = 'device' | 'tab' | 'app' | 'none';

function ownScreenAudio(): ScreenAudio {
  const desktop = desktopBridge();
  if (desktop?.platform) return desktop.platform === 'win32' && desktop.appAudio?.start ? 'app' : 'none';
  const canCapture = !isNativeApp && typeof navigator.mediaDevices?.getDisplayMedia === 'function';
  return canCapture ? 'tab' : 'none';
}

/** Nothing while an Android phone is still being asked. */
export function useScreenAudio(): ScreenAudio | undefined {
  const [audio, setAudio] = useState(() => (isNativeAndroid ? undefined : ownScreenAudio()));
  useEffect(() => {
    if (!isNativeAndroid) return;
    let wanted = true;
    void nativeScreenAudioSupported().then((supported) => wanted && setAudio(supported ? 'device' : 'none'));
    return () => {
      wanted = false;
    };
  }, []);
  return audio;
}
