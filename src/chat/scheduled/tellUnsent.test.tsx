/*
 * Checks when a failed scheduled message raises a notice on the page: not while its list is open
 * and uncovered, but once the list is covered or gone. Failures are pushed through the fake hub,
 * and the notices are read from their store.
 */
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { startLive } from '@/core/hub/startLive';
import { setForceDesktopNotifications } from '@/core/notifications/coverFlags';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { useShownScheduled } from './tellUnsent';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

test('whoever is elsewhere hears that others kept a scheduled message from being posted', async () => {
  await startLive();
  const items = [{ id: 'wish', content: 'Happy birthday!', sendAt: '2030-01-01' }];
  const { unmount } = renderHook(() => useShownScheduled({ channelId: 'party' }, items));
  const fail = (id: string) => fakeHub.push('ScheduledFailed', { id, error: 'That channel does not exist.' });
  const told = () => usePageNotices.getState().notices.map(({ body }) => body);
  fail('wish');
  expect(told()).toEqual([]);
  // A 3D room lies over the list.
  setForceDesktopNotifications(true);
  fail('wish');
  expect(told()).toHaveLength(1);
  setForceDesktopNotifications(false);
  // Emptied so that the last check sees just what comes after the unmount.
  usePageNotices.setState({ notices: [] });
  unmount();
  fail('wish');
  // This id was in no list, so its notice has the error alone, without a quoted text.
  fail('unseen');
  expect(told()).toEqual(['That channel does not exist. “Happy birthday!”', 'That channel does not exist.']);
});
