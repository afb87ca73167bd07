/*
 * Plays several page loads in one test, to check that a notice marked to stay reaches the same
 * user's next page, but neither another user's page nor one that follows its dismissal.
 */
import { expect, test, vi } from 'vitest';
import type { CurrentUser } from '@/core/wire/people';

async function openPage(userId: string) {
  // Fresh modules stand for a fresh page: with the old ones, isDone would stay true and nothing
  // kept would show again.
  vi.resetModules();
  const { useAuthStore } = await import('@/core/auth/authStore');
  useAuthStore.setState({ user: { id: userId } as CurrentUser });
  const { hasKeptNotices, showOnPage, usePageNotices } = await import('./pageNotices');
  const { showKeptNotices } = await import('./keptNotices');
  const { keptText } = await import('@/core/state/keptTexts');
  keptText('');
  return {
    showOnPage,
    hasKeptNotices,
    leave: () => window.dispatchEvent(new Event('pagehide')),
    notices: () => {
      showKeptNotices();
      return usePageNotices.getState().notices;
    },
    dismiss: usePageNotices.getState().dismiss,
  };
}

test('words that are nowhere else show on the next page of the same person, until they are dismissed', async () => {
  const first = await openPage('ann');
  first.showOnPage({ title: 'News', body: 'An event begins' });
  first.showOnPage({ title: 'Not saved', body: 'You were writing: “Soup”', stays: true });
  first.leave();

  const other = await openPage('ben');
  expect(other.notices()).toEqual([]);
  // This page never asks for its notices. Leaving has to take them over first, or an empty text
  // would replace what was kept.
  (await openPage('ann')).leave();
  const second = await openPage('ann');
  expect(second.hasKeptNotices()).toBe(true);
  expect(second.notices()).toMatchObject([{ title: 'Not saved' }]);
  second.dismiss(second.notices()[0] as never);
  second.leave();
  expect((await openPage('ann')).hasKeptNotices()).toBe(false);
});
