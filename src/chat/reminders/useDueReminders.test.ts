/*
 * Checks that due reminders survive the closing of a tab, stay with their own user, and go
 * everywhere once dismissed. Tabs are imitated by loading the store's module several times within
 * one window.
 */
import { expect, test, vi } from 'vitest';
import type { ChatMessage } from '@/core/wire/messages';
import type { CurrentUser } from '@/core/wire/people';

/** In a new tab. */
async function openTab(id: string) {
  // With the modules reset, the import below creates a new store. The user has to be set before
  // it, because `due` is read once, at creation.
  vi.resetModules();
  sessionStorage.clear();
  const { useAuthStore } = await import('@/core/auth/authStore');
  useAuthStore.setState({ user: { id } as CurrentUser });
  return (await import('./useDueReminders')).useDueReminders;
}

test('a due reminder outlasts its tab, also while somebody else is there, until it is dismissed', async () => {
  (await openTab('ada')).setState({ due: [{ id: 7 } as ChatMessage] });
  window.dispatchEvent(new Event('pagehide'));
  expect((await openTab('ben')).getState().due).toEqual([]);
  const { due, dismiss } = (await openTab('ada')).getState();
  expect(due).toEqual([{ id: 7 }]);
  dismiss(7);
  window.dispatchEvent(new Event('pagehide'));
  expect((await openTab('ada')).getState().due).toEqual([]);
});

test('a reminder dismissed in one window goes from the others, too', async () => {
  const first = await openTab('ada');
  const second = await openTab('ada');
  for (const tab of [first, second]) tab.setState({ due: [{ id: 7 }, { id: 8 }] as ChatMessage[] });
  // Browsers send `storage` events to other windows only, so here each write is turned into such
  // an event by hand.
  const writing = vi.spyOn(Storage.prototype, 'setItem').mockImplementation((key, newValue) => {
    dispatchEvent(new StorageEvent('storage', { key, newValue }));
  });
  first.getState().dismiss(7);
  writing.mockRestore();
  expect(second.getState().due).toEqual([{ id: 8 }]);

  // A window that was closed before has left them for a new one.
  dispatchEvent(new Event('pagehide'));
  second.getState().dismiss(8);
  expect((await openTab('ada')).getState().due).toEqual([]);
});
