import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { followFeatures } from '@/core/hub/liveFeatures';
import { useHomeNews, useHomeNewsRefresh } from './homeNews';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

test('likes given while the line was lost are counted once it is back', async () => {
  const stats = (likes: number) => ({ likes, visits: 0, liked: false });
  const ask = vi.spyOn(api, 'denStats').mockResolvedValue(stats(1));
  renderHook(() => useHomeNewsRefresh('ada'));
  await vi.waitFor(() => expect(useHomeNews.getState().denStats?.likes).toBe(1));
  ask.mockResolvedValue(stats(2));
  void [...followFeatures(() => {})].at(-1)?.catchUp?.();
  await vi.waitFor(() => expect(useHomeNews.getState().denStats?.likes).toBe(2));
});
