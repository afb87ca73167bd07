/*
 * Captures the person's screen and sends it through the talk's mesh, with sound if there is any.
 * `toggle` stops a running share or starts one. A start sends the picture first, then attaches
 * sound from the capture itself or, when the settings want sound and the capture has none, from
 * `startDesktopAppAudio`. `stop` undoes all this in the mesh and the store and tells the others,
 * while `end` only halts the tracks, for when the whole talk closes.
 */
import { desktopBridge } from '@/core/api/desktopBridge';
import { isNativeAndroid } from '@/core/api/platform';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import { captureScreen } from '../capture/captureScreen';
import { type AudioSource, startDesktopAppAudio } from '../capture/desktopAppAudio';
import { stopTracks } from '../capture/stopTracks';
import { screenConstraints, screenContentHint } from '../capture/videoConstraints';
import type { LocalTalk } from './localTalk';

const NO_DEVICE_AUDIO = 'Screen audio could not be captured. Try another app, or turn off audio sharing.';
const NO_TAB_AUDIO =
  'No tab audio was shared. Choose a browser tab and enable tab audio in the browser picker.';
const FAILED = 'Could not share your screen.';

interface ScreenShareOptions {
  /** Whether its sound belongs to what the person sees of it. */
  ownScreenHasSound: boolean;
  changed?(sharing: boolean): void;
}

export type ScreenShare = ReturnType<typeof createScreenShare>;

/** The person's own shared screen, with its sound where the platform gives any. */
export function createScreenShare(talk: LocalTalk, options: ScreenShareOptions) {
  /** One object for the whole stay, so that its announced id holds from one share to the next. */
  const stream = new MediaStream();
  // Kept apart from `stream`, which holds the sound's track only with `ownScreenHasSound`; `end`
  // could not find it there otherwise.
  let sound: AudioSource | undefined;
  // Stays true until the sound is settled too, so no second share can begin while
  // `addApplicationSound` still waits.
  let isStarting = false;

  const isSharing = () => !talk.isOver() && talk.store.getState().screenOn;

  async function start(): Promise<void> {
    // One picker is enough.
    if (isStarting) return;
    isStarting = true;
    try {
      const wantsAudio = useSettingsStore.getState().shareAppAudio;
      const captured = await captureScreen(wantsAudio, () => {
        if (!talk.isOver()) talk.notice(NO_DEVICE_AUDIO);
      });
      const [video] = captured.getVideoTracks();
      // The talk can end while the picker is open. Nothing else holds these tracks yet, so they
      // must be stopped here or the capture would run on.
      if (talk.isOver() || !video) {
        stopTracks(captured);
        return;
      }
      install(video);
      const [audio] = captured.getAudioTracks();
      if (audio) attachSound({ track: audio, stop: () => audio.stop() });
      else if (wantsAudio) await addApplicationSound();
    } catch (error) {
      // Browsers report a dismissed picker this way, and whoever closed it needs no notice.
      const isCancelled = error instanceof DOMException && error.name === 'NotAllowedError';
      if (!isCancelled && !talk.isOver()) talk.notice((error instanceof Error && error.message) || FAILED);
    } finally {
      isStarting = false;
    }
  }

  // The store must change before `announceVideo`, which reads `screenOn` from it to decide whether
  // to send the stream's id or null.
  function install(track: MediaStreamTrack): void {
    track.contentHint = screenContentHint();
    // The browser's own button for ending a share arrives here, without `toggle`.
    track.onended = stop;
    stream.addTrack(track);
    talk.mesh.setTrack('screen', track, stream);
    talk.store.setState({ screenOn: true, selfScreen: stream });
    talk.announceVideo();
    options.changed?.(true);
    uiSounds.screenShareStart();
  }

  function attachSound(source: AudioSource): void {
    sound = source;
    if (options.ownScreenHasSound) stream.addTrack(source.track);
    talk.mesh.setTrack('screenAudio', source.track, stream);
  }

  async function addApplicationSound(): Promise<void> {
    const bridge = desktopBridge();
    if (!bridge?.appAudio && !bridge?.platform && !isNativeAndroid) talk.notice(NO_TAB_AUDIO);
    const source = await startDesktopAppAudio();
    if (!source) return;
    // The share may have stopped during the wait. The late source is then stopped at once, as
    // nobody else would do it.
    if (isSharing() && !sound) attachSound(source);
    else source.stop();
  }

  function stop(): void {
    end();
    talk.mesh.setTrack('screenAudio', null);
    talk.mesh.setTrack('screen', null);
    talk.store.setState({ screenOn: false, selfScreen: null });
    uiSounds.screenShareStop();
    talk.announceVideo();
    options.changed?.(false);
  }

  function end(): void {
    sound?.stop();
    sound = undefined;
    for (const track of stream.getTracks()) {
      // A handler left in place could call `stop` again for a track that is already being cleared
      // away.
      track.onended = null;
      track.stop();
      stream.removeTrack(track);
    }
  }

  return {
    streamId: stream.id,
    async toggle(): Promise<void> {
      if (isSharing()) stop();
      else await start();
    },
    /** Applies the quality that the settings now ask for. */
    async retune(): Promise<void> {
      const [track] = stream.getVideoTracks();
      if (track) track.contentHint = screenContentHint();
      // A refused constraint is swallowed, so that the mesh is still retuned.
      await track?.applyConstraints(screenConstraints()).catch(() => undefined);
      talk.mesh.retune();
    },
    end,
  };
}
