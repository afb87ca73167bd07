import { useCallback } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { isHeardSpeaking } from './peerLink';
import type { VoiceState } from './voiceState';
import { useVoiceStore } from './voiceStore';

const isSpeaking = ({ channelId, speaking, peers }: VoiceState, userId: string, isMe: boolean) =>
  isMe
    ? channelId !== null && speaking
    : Object.values(peers).some((peer) => peer.userId === userId && isHeardSpeaking(peer));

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
      const marks = {
        'data-speaking': element.hasAttribute('data-speaking'),
        'data-sounding': element.hasAttribute('data-sounding'),
      };
      const mark = (state: VoiceState) => {
        setMark('data-speaking', isSpeaking(state, userId, isMe));
        setMark('data-sounding', userId in state.soundUsers);
      };
      // Most changes concern others, and asking the page is slower than remembering.
      const setMark = (name: keyof typeof marks, on: boolean) => {
        if (marks[name] === on) return;
        marks[name] = on;
        element.toggleAttribute(name, on);
      };
      mark(useVoiceStore.getState());
      return useVoiceStore.subscribe(mark);
    },
    [userId, isMe],
  );
}
