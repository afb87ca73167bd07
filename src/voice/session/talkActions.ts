/*
 * Builds the controls for one store. Each control asks `current` for the talk at the moment of
 * use, so the same controls serve one talk after another; with none running, only the store, the
 * settings and the sounds are touched. Volume changes go further and reach the talks of all
 * registered stores.
 */
import { useSettingsStore } from '@/core/settings/settingsStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import { volumeKeyUser } from '../audio/volumes';
import type { Talk } from './talk';
import type { TalkStore } from './talkRules';
import type { TalkActions } from './talkState';

/** The voice channel's talk and the direct call's: how loud somebody is counts in both. */
const talks: (() => Talk | undefined)[] = [];
const refreshUser = (userId: string) => {
  for (const talk of talks) talk()?.media.refresh(userId);
};

/** The controls of a store whose talk, while there is one, `current` gives. They work through code loaded with it. */
export function talkActions(
  { getState, setState }: TalkStore,
  current: () => Talk | undefined,
  maxVolume: number,
): TalkActions {
  talks.push(current);
  const saveSettings = useSettingsStore.getState().update;

  return {
    toggleMute() {
      const muted = !getState().muted;
      // Only unmuting can be refused, and `maySpeak` itself tells the person why. Without a talk
      // the result is undefined, which lets the change through.
      if (!muted && current()?.maySpeak() === false) return;
      setState({ muted });
      current()?.flagsChanged();
      uiSounds[muted ? 'mute' : 'unmute']();
    },
    toggleDeafen() {
      const deafened = !getState().deafened;
      // From unmuted, deafening gives muted and deafened; the next toggle clears `deafened`, but
      // `muted` was true by then and stays.
      setState(({ muted }) => ({ deafened, muted: deafened || muted }));
      current()?.flagsChanged();
      uiSounds[deafened ? 'deafen' : 'undeafen']();
    },

    toggleCamera: async () => current()?.camera.toggle(),
    flipCamera: async () => current()?.camera.flip(),
    toggleScreen: async () => current()?.screen.toggle(),
    setCameraQuality(cameraResolution, cameraFps) {
      saveSettings({ cameraResolution, cameraFps });
      void current()?.camera.retune();
    },
    setScreenQuality(screenResolution, screenFps) {
      // Saved first, because `retune` goes by the settings.
      saveSettings({ screenResolution, screenFps });
      void current()?.screen.retune();
    },

    watchScreenAudio: (streamId) => current()?.media.setWatched(streamId, true),
    unwatchScreenAudio: (streamId) => current()?.media.setWatched(streamId, false),
    setUserVolume(volumeKey, value) {
      // With a `maxVolume` of 2, a value of 2.5 becomes 2 and -1 becomes 0.
      const volume = Math.max(0, Math.min(maxVolume, value));
      useSettingsStore.getState().setUserVolume(volumeKey, volume);
      // The talks read the stored volume, so this must follow the saving.
      refreshUser(volumeKeyUser(volumeKey));
    },
    refreshUserAudio: refreshUser,
    changeInputDevice: async () => current()?.reacquireMicrophone(),
    changeOutputDevice: async () => current()?.media.refresh(),

    linkStats: (connectionId) => current()?.mesh.stats(connectionId) ?? null,
    diagnostics: () => current()?.mesh.diagnostics() ?? '',
  };
}
