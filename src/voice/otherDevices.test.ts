/*
 * Checks which changes send the page event that ends a recording. Importing otherDevices
 * subscribes it to both stores and registers its hub handlers, which startLive then attaches. Each
 * row makes one change, through a store or a pushed hub message, and lists the arguments of every
 * event expected from it.
 */
import { beforeAll, expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { startLive } from '@/core/hub/startLive';
import { onPageEvent } from '@/core/pageEvents';
import type { CurrentUser } from '@/core/wire/people';
import type { CallInfo } from '@/core/wire/voice';
import { useCallStore } from './callStore';
import './otherDevices';
import { useVoiceStore } from './voiceStore';

const call = (left: boolean) => ({ conversationId: 'c', left }) as CallInfo;

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));
beforeAll(startLive);

// VoiceMoved counts as going on elsewhere only if its reason is null or absent. The empty reason
// of the Den row is still a reason, because ?? passes over nullish values alone.
it.each([
  ['takes a call on another device', () => useCallStore.setState({ elsewhere: call(false) }), [['call']]],
  ['has left a call that goes on', () => useCallStore.setState({ elsewhere: call(true) }), []],
  [
    'joins voice on another device',
    () => useVoiceStore.setState({ presence: { attic: ['ben', 'ada'] } }),
    [['voice']],
  ],
  [
    'goes on in their channel on another device',
    () => fakeHub.push('VoiceMoved', { channelId: 'attic' }),
    [['voice']],
  ],
  [
    'is put out of their channel',
    () => fakeHub.push('VoiceMoved', { channelId: 'attic', reason: 'It was deleted.' }),
    [],
  ],
  ['is shown out of a Den', () => fakeHub.push('VoiceMoved', { channelId: 'attic', reason: '' }), []],
  [
    'joins voice here',
    () => useVoiceStore.setState({ channelId: 'attic', presence: { attic: ['ada'] } }),
    [],
  ],
])('a recording ends for whoever begins to talk: who %s', (_, begin, told) => {
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  // The starting state is set before the listener is added, so that undoing the previous row is
  // not counted.
  useCallStore.setState({ elsewhere: null });
  useVoiceStore.setState({ channelId: null, presence: { attic: ['ben'] } });
  const hear = vi.fn();
  const stopListening = onPageEvent('velmora:talk-begins', hear);
  // The presence changes once more after this, while ada is still in voice elsewhere or still not.
  // Only the step from not talking there to talking there may send an event, so the count must not
  // grow.
  begin();
  // The others there come and go.
  useVoiceStore.setState(({ presence }) => ({ presence: { ...presence, pier: ['ben'] } }));
  stopListening();
  expect(hear.mock.calls).toEqual(told);
});
