import { onOtherWindow, tellOtherWindows } from '@/core/state/storedValues';
import { useCallStore } from './callStore';
import type { TalkState } from './session/talkState';
import { OWN_SOUND_KEY, OWN_SOUND_ON_KEY, type OwnSound, SIGNS_OUT_KEY, SILENT_FLAGS } from './silencedLast';
import { useVoiceStore } from './voiceStore';

/** "Mute" and "Deafen" at the foot of any window of this browser are meant for the talk that runs in this one as well. */
function followOtherWindows(
  store: typeof useVoiceStore | typeof useCallStore,
  isTalking: () => boolean,
): void {
  /** Silenced from there, which alone may be taken back from there. */
  const fromThere = new Set<string>();
  let isToldFromThere = false;
  store.subscribe((now: TalkState, before: TalkState) => {
    for (const flag of SILENT_FLAGS) {
      const isNews = now[flag] !== before[flag];
      if (!now[flag] && (isNews || now.connecting !== before.connecting) && isTalking())
        tellOtherWindows(OWN_SOUND_ON_KEY, flag);
      if (!isNews) continue;
      if (now[flag] && isToldFromThere) fromThere.add(flag);
      else fromThere.delete(flag);
    }
  });

  onOtherWindow(OWN_SOUND_KEY, (told) => {
    if (!isTalking()) return;
    const { flag, isOff }: OwnSound = JSON.parse(told);
    const talk = store.getState();
    if (talk[flag] === isOff || !(isOff || fromThere.has(flag))) return;
    isToldFromThere = true;
    if (flag === 'muted') talk.toggleMute();
    else talk.toggleDeafen();
    isToldFromThere = false;
  });
}

followOtherWindows(useVoiceStore, () => !!useVoiceStore.getState().channelId);
followOtherWindows(useCallStore, () => useCallStore.getState().status === 'active');

/** Tells a call in another window that the person joins a voice channel here. */
export const JOINS_VOICE_KEY = 'velmora:joinsVoice';
// Whoever is muted in a call stays so on the way into a channel beside it. On the way between channels, those count.
onOtherWindow(JOINS_VOICE_KEY, () => {
  const call = useCallStore.getState();
  if (call.status !== 'active' || useVoiceStore.getState().channelId) return;
  for (const flag of SILENT_FLAGS)
    if (call[flag]) tellOtherWindows(OWN_SOUND_KEY, JSON.stringify({ flag, isOff: true } satisfies OwnSound));
});

// This window is signed out as well, but only once the server has answered the other one.
onOtherWindow(SIGNS_OUT_KEY, () => {
  void useVoiceStore.getState().leave();
  void useCallStore.getState().endCall();
  // Whoever still rings from here would be heard once the other one answers.
  void useCallStore.getState().cancelOutgoing();
});
