import { renderHook, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useVoiceStore } from '@/voice/voiceStore';
import { useDenVoice } from './useDenVoice';

test.each([
  ['whose host sends them away begins the next talk muted', true],
  ['who leaves is heard in the next talk, as after a voice channel', false],
])('a muted guest %s', async (_, hasEnded) => {
  const join = async (channelId: string) => useVoiceStore.setState({ channelId });
  useVoiceStore.setState({ join });
  const session = { current: { hasEnded } };
  const { result, unmount } = renderHook(() => useDenVoice('ben', "Ben's den", session));
  await waitFor(() => expect(result.current.isReady).toBe(true));
  useVoiceStore.setState({ muted: true });
  unmount();
  expect(useVoiceStore.getState()).toMatchObject({ channelId: null, muted: hasEnded });
});
