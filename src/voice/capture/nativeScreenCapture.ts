/*
 * Turns the pictures that the shell sends as events into a media stream, by drawing each on a
 * canvas that is itself captured; sound takes a second path into a track of its own. The listeners
 * are in place before the shell starts, so that its first events find them. From then on the video
 * track's `stop()` is the one way to end everything: it removes the listeners, stops the sound and
 * tells the shell.
 */
import type { PluginListenerHandle } from '@capacitor/core';
import { phonePlugins } from '@/core/api/phoneShell';
import { isNativeAndroid } from '@/core/api/platform';
import { bytesFromBase64 } from './bytesFromBase64';
import { createPcmAudioTrack } from './pcmAudioTrack';

const FPS = 12;
const MAX_WIDTH = 1280;
const JPEG_QUALITY = 55;

/** Whether the Android shell can capture the device's sound along with its screen. */
export async function nativeScreenAudioSupported(): Promise<boolean> {
  if (!isNativeAndroid) return false;
  try {
    const { ScreenCapture } = await phonePlugins.own();
    return (await ScreenCapture.audioCaptureSupported()).supported;
  } catch (error) {
    console.warn('[screen-share] Could not check Android audio support', error);
    return false;
  }
}

/** The screen of an Android phone, drawn from the pictures that the shell sends. */
export async function startNativeScreenCapture(
  withAudio: boolean,
  onAudioUnavailable?: () => void,
): Promise<MediaStream> {
  const { ScreenCapture } = await phonePlugins.own();
  const canvas = document.createElement('canvas');
  const drawing = canvas.getContext('2d');
  if (!drawing) throw new Error('Could not share your screen.');
  // Created only after the canvas has proved usable, so that the error above leaves no sound track
  // behind.
  const sound = withAudio ? createPcmAudioTrack(48_000, 2) : null;

  const listeners: PluginListenerHandle[] = [];
  const release = () => {
    for (const listener of listeners) void listener.remove();
    sound?.stop();
  };

  let isDecoding = false;
  const draw = async (jpeg: string) => {
    // A late picture is worth less than the next one.
    if (isDecoding) return;
    isDecoding = true;
    try {
      const image = await createImageBitmap(new Blob([bytesFromBase64(jpeg)], { type: 'image/jpeg' }));
      // Setting a canvas size clears it, even to the same value, so it is set only when the
      // picture's size changes, as when the phone is turned.
      if (canvas.width !== image.width) canvas.width = image.width;
      if (canvas.height !== image.height) canvas.height = image.height;
      drawing.drawImage(image, 0, 0);
      image.close();
    } catch {
      // A broken picture; the next one follows at once.
    } finally {
      isDecoding = false;
    }
  };

  let video: MediaStreamTrack | undefined;
  try {
    listeners.push(
      await ScreenCapture.addListener('stopped', () => {
        video?.stop();
        // A track stopped by script raises no `ended` event, so those who wait for one are told
        // here.
        video?.dispatchEvent(new Event('ended'));
      }),
    );
    listeners.push(await ScreenCapture.addListener('frame', ({ data }) => void draw(data)));
    if (sound) {
      listeners.push(await ScreenCapture.addListener('audio', ({ data }) => sound.push(data)));
      if (onAudioUnavailable) {
        listeners.push(await ScreenCapture.addListener('audioUnavailable', onAudioUnavailable));
      }
    }
    const size = await ScreenCapture.start({
      maxWidth: MAX_WIDTH,
      fps: FPS,
      quality: JPEG_QUALITY,
      includeAudio: withAudio,
    });
    canvas.width = size.width;
    canvas.height = size.height;
  } catch (error) {
    release();
    throw error;
  }

  const stream = canvas.captureStream(FPS);
  [video] = stream.getVideoTracks();
  if (!video) {
    release();
    // The shell is already capturing at this point, so removing the listeners alone would leave it
    // running.
    void ScreenCapture.stop().catch(() => undefined);
    throw new Error('Could not share your screen.');
  }
  // Kept before the method is replaced; calling `video.stop()` from within the new one would only
  // call itself.
  const stopDrawing = video.stop.bind(video);
  let isStopped = false;
  // Whoever stops the track, as with any other capture, ends the shell's part as well.
  video.stop = () => {
    // An `ended` handler may stop the track again.
    if (isStopped) return;
    isStopped = true;
    stopDrawing();
    release();
    void ScreenCapture.stop().catch(() => undefined);
  };
  if (sound) stream.addTrack(sound.track);
  return stream;
}
