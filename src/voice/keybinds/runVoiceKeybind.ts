import type { KeybindAction } from '@/core/settings/keybinds';
import { useCallStore } from '../callStore';
import { callFillsWindow } from '../controls/callFillsWindow';
import { silencedLast } from '../silencedLast';
import { useVoiceStore } from '../voiceStore';

/** So soon after it ended one talk, a shortcut is not meant for the other: as systems count double clicks. */
const SAME_PRESS_MS = 500;
let disconnectedAt = Number.NEGATIVE_INFINITY;

/** What others see of a person, by the shortcut that turns it on and off. */
const PICTURES: Partial<Record<KeybindAction, 'cameraOn' | 'screenOn'>> = {
  toggleCamera: 'cameraOn',
  toggleScreen: 'screenOn',
};
/** The shortcuts that have hidden one in the running call, and show it again there. */
const hidden = new Set<KeybindAction>();
useCallStore.subscribe(({ status }) => {
  if (status !== 'active') hidden.clear();
});

/**
 * Applies a shortcut to the voice channel, or else to the running call. One that covers the window comes first: the
 * camera must not start, unseen, for the channel behind it. False when the person is in neither.
 */
export function runVoiceKeybind(action: KeybindAction, isPaste: boolean): boolean {
  const voice = useVoiceStore.getState();
  const call = useCallStore.getState();
  // Whoever is muted in the channel alone is still heard in the call, and must not be heard in both.
  const isMutedThere = voice.muted && (!call.muted || silencedLast.muted === useCallStore);
  // Whoever is seen in the call alone wants to hide there, and must not be seen in the channel as well.
  const picture = PICTURES[action];
  if (picture && call[picture]) hidden.add(action);
  const isPictureThere = picture && !voice[picture] && hidden.has(action);
  const isCallMeant =
    callFillsWindow(call) ||
    (call.status === 'active' && (action === 'toggleMute' ? isMutedThere : isPictureThere));
  const talk = voice.channelId && !isCallMeant ? voice : call;
  if ((talk === call && call.status !== 'active') || (isPaste && picture && !talk[picture])) return false;
  if (action === 'disconnect') {
    const now = performance.now();
    // Whoever goes on pressing wants to be out of both.
    if (now - disconnectedAt < SAME_PRESS_MS) return true;
    disconnectedAt = now;
    void (talk === call ? call.endCall() : voice.leave());
  } else void talk[action]();
  return true;
}
