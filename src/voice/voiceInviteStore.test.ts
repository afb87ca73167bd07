import { expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import type { ChatHubConnection } from '@/core/hub/hub';
import { followFeatures } from '@/core/hub/liveFeatures';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import { useVoiceInviteStore } from './voiceInviteStore';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

it('an invitation goes once it is accepted on another device', () => {
  for (const feature of followFeatures(() => undefined))
    feature.attach?.(fakeHub as unknown as ChatHubConnection);
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  const from = { id: 'ben' } as PersonSummary;
  fakeHub.push('VoiceInviteReceived', { from, channelId: 'sofa', channelName: 'Sofa', serverId: 'flat' });
  const joins = (userIds: string[], channelId = 'sofa') => {
    fakeHub.push('VoicePresenceChanged', { channelId, userIds });
    return useVoiceInviteStore.getState().incoming?.channelName;
  };
  expect([joins(['ben']), joins(['ada'], 'attic'), joins(['ben', 'ada'])]).toEqual([
    'Sofa',
    'Sofa',
    undefined,
  ]);
});
