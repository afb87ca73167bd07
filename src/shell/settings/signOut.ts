import { useAuthStore } from '@/core/auth/authStore';
import { tellOtherWindows } from '@/core/state/storedValues';
import { useCallStore } from '@/voice/callStore';
import { SIGNS_OUT_KEY } from '@/voice/silencedLast';
import { useVoiceStore } from '@/voice/voiceStore';

/** Signs out on this device; the sign-in screen then takes the place of the settings. */
export const signOut = (): void => endSession();

/** The same, for a browser that may stay subscribed to notifications. */
export function endSession(staysSubscribed?: boolean): void {
  // While the server can still be told: others would wait for somebody who only dropped out.
  void useVoiceStore.getState().leave();
  void useCallStore.getState().endCall();
  tellOtherWindows(SIGNS_OUT_KEY, 'now');
  // The device forgets its session also when the server cannot be told.
  useAuthStore
    .getState()
    .logout(staysSubscribed)
    .catch(() => undefined);
}
