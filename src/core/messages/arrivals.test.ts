/*
 * Reloads a page in miniature: words are sent, the page is left, and a second page decides from
 * its list whether they arrived. Resetting the modules gives each page fresh state, so what the
 * second one knows must have outlived the first one's modules.
 */
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { CurrentUser } from '@/core/wire/people';

const before = { id: 'a', text: 'Lovely tea' };
const arrived = { id: 'b', text: 'Lovely tea' };

async function openPage() {
  vi.resetModules();
  const { useAuthStore } = await import('@/core/auth/authStore');
  useAuthStore.setState({ user: { id: 'ann' } as CurrentUser });
  const { addTraced, useArrivedWords } = await import('./arrivals');
  const takeOut = vi.fn();
  const isThis = ({ text }: typeof before) => text === 'Lovely tea';
  const { rerender: show } = renderHook<void, (typeof before)[] | undefined>((list) =>
    useArrivedWords('book', list, isThis, takeOut),
  );
  return { addTraced, takeOut, show };
}

test.each([
  ['are taken out if the list has them', [before, arrived], 1],
  ['stay if only something older says the same', [before], 0],
])('words on their way as the page is reloaded %s', async (_, list, times) => {
  const { addTraced } = await openPage();
  // This promise never settles, so the words are still on their way at `pagehide`.
  void addTraced('book', [before], () => new Promise(() => undefined));
  window.dispatchEvent(new Event('pagehide'));

  const { takeOut, show } = await openPage();
  show(undefined);
  show(list);
  // By now the person writes anew, and may have said the same from elsewhere.
  show([before, arrived]);
  // The first loaded list decides: the later one holds the arrived entry in both rows, yet the
  // counts stay 1 and 0.
  expect(takeOut).toHaveBeenCalledTimes(times);
});
