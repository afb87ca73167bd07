/*
 * Checks when an invitation into a voice channel disappears and when it has to stay. Invitations
 * arrive through a fake hub connection or are put straight into the store, and the tests then read
 * `incoming`. Between them they cover the three ways it can be affected: presence told by the
 * server, a dismissal in another window, and an acceptance held up by a question.
 */
import { renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import type { ChatHubConnection } from '@/core/hub/hub';
import { followFeatures } from '@/core/hub/liveFeatures';
import { useServersStore } from '@/core/servers/serversStore';
import { useOpenWindow } from '@/core/ui/leaveWindows';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import { useVoiceInviteStore } from './voiceInviteStore';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

it('an invitation goes once it is accepted on another device', () => {
  // Connects the features that registered on import, the invitation store among them, so that
  // pushes to the fake hub reach their handlers.
  for (const feature of followFeatures(() => undefined))
    feature.attach?.(fakeHub as unknown as ChatHubConnection);
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  const from = { id: 'ben' } as PersonSummary;
  const invite = () =>
    fakeHub.push('VoiceInviteReceived', { from, channelId: 'sofa', channelName: 'Sofa', serverId: 'flat' });
  invite();
  const joins = (userIds: string[], channelId = 'sofa') => {
    fakeHub.push('VoicePresenceChanged', { channelId, userIds });
    return useVoiceInviteStore.getState().incoming?.channelName;
  };
  // The calls run in this order on one invitation: it survives somebody else's presence and one's
  // own in another channel, and goes only when ada appears in the sofa channel.
  expect([joins(['ben']), joins(['ada'], 'attic'), joins(['ben', 'ada'])]).toEqual([
    'Sofa',
    'Sofa',
    undefined,
  ]);
  // While this one had no line, it is told with everything else once it is back.
  invite();
  fakeHub.push('VoicePresenceState', [{ channelId: 'sofa', userIds: ['ben', 'ada'] }]);
  expect(useVoiceInviteStore.getState().incoming).toBeNull();
});

it('an invitation dismissed in one window goes from the others, too', async () => {
  // After the reset the import builds a second store with its own listener, which stands for
  // another window.
  vi.resetModules();
  const other = (await import('./voiceInviteStore')).useVoiceInviteStore;
  const invite = {
    from: { id: 'ben' } as PersonSummary,
    channelId: 'sofa',
    channelName: '',
    serverId: 'flat',
  };
  for (const store of [useVoiceInviteStore, other]) store.setState({ incoming: invite });
  // Browsers send a storage event only to other windows, so it is sent by hand here. The store
  // that dismisses has already emptied itself by then.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementationOnce((key, newValue) => {
    dispatchEvent(new StorageEvent('storage', { key, newValue }));
  });
  useVoiceInviteStore.getState().dismiss();
  expect(other.getState().incoming).toBeNull();
});

it('an invitation stays that comes while a window asks whether one may go to another', () => {
  const invite = { from: { id: 'ben' } as PersonSummary, channelName: '', serverId: 'flat' };
  let discard = () => {};
  const ask = (goOn: () => void) => {
    discard = goOn;
  };
  // Unsaved content makes leaving ask first, and `ask` keeps the way on without taking it, so
  // `accept` stops halfway.
  renderHook(() => useOpenWindow({ isUnsaved: () => true, ask, close: () => undefined }));
  useServersStore.setState({ loaded: true, servers: [] });
  useVoiceInviteStore.setState({ incoming: { ...invite, channelId: 'sofa' } });
  useVoiceInviteStore.getState().accept();
  useVoiceInviteStore.setState({ incoming: { ...invite, channelId: 'attic' } });
  // Only now does the rest of `accept` run. It finds attic where sofa was accepted, and so must
  // not dismiss it.
  discard();
  expect(useVoiceInviteStore.getState().incoming?.channelId).toBe('attic');
});
