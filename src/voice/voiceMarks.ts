import { useCallback } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import type { VoiceState } from './voiceState';
import { useVoiceStore } from './voiceStore';

const isSpeaking = ({ channelId, speaking, peers }: VoiceState, userId: string, isMe: boolean) =>
  isMe
    ? channelId !== null && speaking
    : Object.values(peers).some((peer) => peer.userId === userId && peer.speaking);

/**
 * A `ref` for an element that stands for a person in voice. It carries `data-speaking` while they speak and
 * `data-sounding` while a clip of theirs plays. React has no part in it, as among many people that changes many times
 * a second.
 */
export function useVoiceMarks(userId: string) {
  const isMe = useAuthStore((state) => state.user?.id === userId);
  return useCallback(
    (element: HTMLElement | null) => {
      if (!element) return;
      const mark = (state: VoiceState) => {
        element.toggleAttribute('data-speaking', isSpeaking(state, userId, isMe));
        element.toggleAttribute('data-sounding', userId in state.soundUsers);
      };
      mark(useVoiceStore.getState());
      return useVoiceStore.subscribe(mark);
    },
    [userId, isMe],
  );
}
