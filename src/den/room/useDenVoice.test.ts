import { renderHook, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useVoiceStore } from '@/voice/voiceStore';
import { useDenVoice } from './useDenVoice';

test('whoever is muted in a Den is so in the next talk, however the visit ended', async () => {
  const join = async (channelId: string) => useVoiceStore.setState({ channelId });
  useVoiceStore.setState({ join });
  const { result, unmount } = renderHook(() => useDenVoice('ben', "Ben's den"));
  await waitFor(() => expect(result.current.isReady).toBe(true));
  useVoiceStore.setState({ muted: true });
  unmount();
  expect(useVoiceStore.getState()).toMatchObject({ channelId: null, muted: true });
});
