/*
 * Runs the hook against a fake hub on which loading works and answering fails, to see how long the
 * error stays.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useChatStore } from '@/core/chat/chatStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import type { DenEntryRequest, DenEntryStatus } from '@/core/wire/dens';
import { useEntryRequests } from './useEntryRequests';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

test('an answer that failed is told of for as long as somebody waits for it', async () => {
  const knock = (status: DenEntryStatus = 'pending'): DenEntryRequest => ({
    ...{ id: 'visit', status, ownerId: 'ada', visitorId: 'ben', visitorName: 'Ben' },
    expiresAt: new Date(Date.now() + 60_000).toISOString(),
  });
  // Any other call, such as the one that loads the list, gets the one waiting visit.
  fakeHub.answer = (method) => {
    if (method === 'RespondDenEntry') throw new Error('Not now.');
    return [knock()];
  };
  // The hook loads nothing before the chat is connected.
  useChatStore.setState({ connected: true });
  const { result } = renderHook(() => useEntryRequests('ada'));
  await vi.waitFor(() => expect(result.current.isShown).toBe(true));
  // The hook catches the failure itself, so this resolves and the text can be read from its
  // result.
  await act(() => result.current.answer(knock(), true));
  expect(result.current.error).toBe('Not now.');
  // The visit is no longer pending and leaves the list, and its error goes with it.
  act(() => fakeHub.push('DenEntryChanged', knock('cancelled')));
  expect(result.current).toMatchObject({ isShown: false, error: '' });
});
