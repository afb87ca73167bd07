import { onOtherWindow } from '@/core/state/storedValues';
import { useCallStore } from './callStore';
import { useVoiceStore } from './voiceStore';

export const SILENT_FLAGS = ['muted', 'deafened'] as const;

/** Tells a talk in another window of this browser that the person is silent, or no longer. */
export const OWN_SOUND_KEY = 'velmora:ownSound';
export interface OwnSound {
  flag: (typeof SILENT_FLAGS)[number];
  isOff: boolean;
}

/** Tells them that the person signs out. */
export const SIGNS_OUT_KEY = 'velmora:signsOut';

/**
 * Of two talks that are both silent, the store of the one that became so later. Whoever had muted only one, such as
 * the channel beside a private call, must not be heard there when they take back muting the other.
 */
export const silencedLast: { muted?: object; deafened?: object } = {};

for (const [store, other] of [
  [useVoiceStore, useCallStore],
  [useCallStore, useVoiceStore],
] as const) {
  store.subscribe((now, before) => {
    for (const flag of SILENT_FLAGS) {
      if (now[flag] !== before[flag])
        silencedLast[flag] = now[flag] && other.getState()[flag] ? store : undefined;
    }
  });
}

/** A talk tells the other windows of this browser by it that the person is heard there, or hears, in spite of them. */
export const OWN_SOUND_ON_KEY = 'velmora:ownSoundOn';
onOtherWindow(OWN_SOUND_ON_KEY, (flag) => {
  // A window without a talk would otherwise go on showing them as muted.
  if (!useVoiceStore.getState().channelId) useVoiceStore.setState({ [flag]: false });
});
