/*
 * Checks that catching up after a lost line also renews an open poll that is too old for the
 * newest page. The store starts with 2 votes while the faked server has 3, and the message in the
 * store has to end up with 3.
 */
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useChatStore } from '@/core/chat/chatStore';
import { followFeatures } from '@/core/hub/liveFeatures';
import { type ChatMessage, HISTORY_PAGE_SIZE } from '@/core/wire/messages';
import { channelSource } from '../channelSource';
import { useRecentPolls } from './useRecentPolls';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

test('a poll above the newest page is as others see it after a lost line', async () => {
  const supper = (totalVotes: number) => ({ id: 1, poll: { id: 'p', totalVotes } }) as ChatMessage;
  // These fill a whole page with the ids from 2 on, which pushes the poll with id 1 just above it.
  const newer = Array.from({ length: HISTORY_PAGE_SIZE }, (_, index) => ({ id: index + 2 }) as ChatMessage);
  const server = [supper(3), ...newer];
  vi.spyOn(api, 'history').mockImplementation(async (_id, before) =>
    server.filter(({ id }) => id < (before ?? 99)).slice(-HISTORY_PAGE_SIZE),
  );
  useChatStore.setState({ messages: { plans: [supper(2), ...newer] } });
  renderHook(() => useRecentPolls(channelSource('plans')));
  // The hook has registered last, so its catchUp is the one called.
  void [...followFeatures(() => {})].at(-1)?.catchUp?.();
  await vi.waitFor(() =>
    expect(useChatStore.getState().messages.plans?.[0]).toMatchObject({ id: 1, poll: { totalVotes: 3 } }),
  );
});
