/*
 * Follows one mounted useChannelTable through failures, overlapping loads, a reconnect and its
 * unmount. The steps build on each other: answers are queued on a single spy, and the running
 * count of its calls shows which events asked the server.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { fireHubReconnected } from '@/core/hub/hub';
import type { ChannelTable } from '@/core/wire/tables';
import { useChannelTable } from './useChannelTable';

/**
 * One shared object, so that the test can read the handler given to on and find it again in off.
 */
const hub = vi.hoisted(() => ({ on: vi.fn(), off: vi.fn() }));
// The rest of the module stays real, so that fireHubReconnected reaches the hook's own listener.
vi.mock('@/core/hub/hub', async (original) => ({
  ...(await original<object>()),
  getHubConnection: () => hub,
}));

const table = (enabled: boolean) => ({ enabled, columns: [], rows: [] }) as unknown as ChannelTable;

test('a channel follows its type, and only the newest answer counts', async () => {
  const ask = vi.spyOn(api, 'channelTable').mockRejectedValueOnce(new Error('Down.'));
  const { result, unmount } = renderHook(() => useChannelTable('c1'));
  await waitFor(() => expect(result.current).toMatchObject({ table: null, error: 'Down.' }));

  ask.mockRejectedValueOnce(new ApiError(404, 'None'));
  await act(() => result.current.load());
  expect(result.current.isPlainChat).toBe(true);

  const changed = hub.on.mock.calls[0]?.[1] as (change: { channelId: string }) => void;
  let answerLate: (late: ChannelTable) => void = () => undefined;
  // The first change gets an answer that is held back, the second one that comes at once.
  ask.mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)));
  ask.mockResolvedValueOnce(table(true));
  act(() => {
    changed({ channelId: 'other' });
    changed({ channelId: 'c1' });
    changed({ channelId: 'c1' });
  });
  await waitFor(() =>
    expect(result.current).toMatchObject({ table: { enabled: true }, isPlainChat: false, error: '' }),
  );
  // The older load ends last, but its number is behind the newest, so its answer is dropped.
  await act(async () => answerLate(table(false)));
  expect(result.current.table?.enabled).toBe(true);
  // Mount, the load by hand and two changes make 4; the other channel asked for nothing.
  expect(ask).toHaveBeenCalledTimes(4);

  // What others did while the line was lost.
  ask.mockResolvedValueOnce(table(false));
  act(fireHubReconnected);
  await waitFor(() => expect(result.current.table?.enabled).toBe(false));

  // The chat is not drawn anew for the same answer.
  const drawn = result.current;
  ask.mockResolvedValueOnce(table(false));
  await act(() => result.current.load());
  // The hook returns a new object on each render, so the same object means that none took place.
  expect(result.current).toBe(drawn);

  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  window.dispatchEvent(new Event('focus'));
  expect(ask).toHaveBeenCalledTimes(6);
  unmount();
  expect(hub.off).toHaveBeenCalledWith('ChannelTableChanged', changed);
});
