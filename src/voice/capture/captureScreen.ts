import { desktopBridge } from '@/core/api/desktopBridge';
import { getScreenShareSupport } from '@/core/api/platform';
import { startNativeScreenCapture } from './nativeScreenCapture';
import { screenConstraints } from './videoConstraints';

/** Exists, but is not in the browser's published types. */
interface DisplayOptions extends DisplayMediaStreamOptions {
  systemAudio?: 'include' | 'exclude';
}

/**
 * A picture of the screen and, when asked for and given, its sound. Rejects with a reason to show, or with
 * `NotAllowedError` when the person cancelled the picker.
 */
export async function captureScreen(
  withAudio: boolean,
  onAudioUnavailable?: () => void,
): Promise<MediaStream> {
  const support = getScreenShareSupport();
  if (!support.ok) throw new Error(support.reason);
  if (support.via === 'native') return startNativeScreenCapture(withAudio, onAudioUnavailable);

  const video = screenConstraints();
  const platform = desktopBridge()?.platform;
  // The desktop shell brings the sound of the shared application by itself.
  if (platform && platform !== 'e2e') return navigator.mediaDevices.getDisplayMedia({ video, audio: false });
  // The system's sound would carry everyone's voices back to them.
  const options: DisplayOptions = { video, audio: withAudio, systemAudio: 'exclude' };
  return navigator.mediaDevices.getDisplayMedia(options);
}
