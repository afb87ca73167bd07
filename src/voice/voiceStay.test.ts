import { expect, it, vi } from 'vitest';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { createVoiceStay } from './voiceStay';
import { useVoiceStore } from './voiceStore';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

it('whoever is muted in a channel that somebody deletes is not heard in the next one', () => {
  vi.stubGlobal('MediaStream', class {});
  const leave = vi.fn(async () => useVoiceStore.setState({ channelId: null, muted: false }));
  useVoiceStore.setState({ channelId: 'attic', muted: true, leave });
  createVoiceStay(useVoiceStore, 'attic', vi.fn());
  fakeHub.push('VoiceMoved', { channelId: 'attic' });
  expect(leave).toHaveBeenCalledOnce();
  expect(useVoiceStore.getState()).toMatchObject({ channelId: null, muted: true });
});
