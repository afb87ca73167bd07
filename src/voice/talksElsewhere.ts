import { useAuthStore } from '@/core/auth/authStore';
import type { CallState } from './callState';
import type { VoiceState } from './voiceState';

/** Selects whether the person is in a voice channel on another device, and for a moment after leaving one here. */
export function isInVoiceElsewhere({ channelId, presence }: VoiceState): boolean {
  const myId = useAuthStore.getState().user?.id ?? '';
  return Object.entries(presence).some(([id, userIds]) => id !== channelId && userIds.includes(myId));
}

/** The same for a direct call. */
export const isInCallElsewhere = ({ elsewhere }: CallState): boolean => !!elsewhere && !elsewhere.left;
