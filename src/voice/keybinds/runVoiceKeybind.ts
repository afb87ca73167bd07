import type { KeybindAction } from '@/core/settings/keybinds';
import { useCallStore } from '../callStore';
import { callFillsWindow } from '../controls/callFillsWindow';
import { silencedLast } from '../silencedLast';
import { useVoiceStore } from '../voiceStore';

/** So soon after it ended one talk, a shortcut is not meant for the other. */
const SAME_PRESS_MS = 1000;
let disconnectedAt = Number.NEGATIVE_INFINITY;

/**
 * Applies a shortcut to the voice channel, or else to the running call. One that covers the window comes first: the
 * camera must not start, unseen, for the channel behind it. False when the person is in neither.
 */
export function runVoiceKeybind(action: KeybindAction): boolean {
  const voice = useVoiceStore.getState();
  const call = useCallStore.getState();
  // Whoever is muted in the channel alone is still heard in the call, and must not be heard in both.
  const isMutedThere = voice.muted && (!call.muted || silencedLast.muted === useCallStore);
  const isCallMeant =
    callFillsWindow(call) || (action === 'toggleMute' && call.status === 'active' && isMutedThere);
  const inVoice = !!voice.channelId && !isCallMeant;
  if (!inVoice && call.status !== 'active') return false;
  if (action === 'disconnect') {
    const isSecond = performance.now() - disconnectedAt < SAME_PRESS_MS;
    disconnectedAt = performance.now();
    if (!isSecond) void (inVoice ? voice.leave() : call.endCall());
  } else void (inVoice ? voice : call)[action]();
  return true;
}
