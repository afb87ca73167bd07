/*
 * Checks which unsent texts come back to whom after a page has ended. `useApp` plays one whole
 * visit: it loads the modules anew, signs somebody in, reads what was kept and then ends the page.
 * Storage is all that carries over between visits, and clearing the session storage turns the next
 * visit into a new tab.
 */
import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { CurrentUser } from '@/core/wire/people';

/** Somebody opens the program, finds what they had written, writes something else, and ends it. */
async function useApp(id: string, text: string, isSameTab = false): Promise<string> {
  vi.resetModules();
  if (!isSameTab) sessionStorage.clear();
  const { useAuthStore } = await import('@/core/auth/authStore');
  useAuthStore.setState({ user: { id } as CurrentUser });
  const { keepTexts, keptText } = await import('./keptTexts');
  const listening = vi.spyOn(window, 'addEventListener');
  keepTexts(
    () => [['talk', text]],
    () => !!text,
  );
  // Must come before the page ends: this call makes the user the writer, and without a writer
  // `store` keeps nothing.
  const found = keptText('talk');
  window.dispatchEvent(new Event('pagehide'));
  // The window outlives the visit, so listeners left on it would store this visit's texts again
  // when the next one ends.
  for (const [type, listener] of listening.mock.calls) window.removeEventListener(type, listener);
  listening.mockRestore();
  return found;
}

afterEach(() => vi.unstubAllGlobals());

test('a half-written text waits for its writer while somebody else uses the desktop app', async () => {
  vi.stubGlobal('velmora', {});
  expect(await useApp('ada', 'Half a')).toBe('');
  expect(await useApp('ben', 'Mine')).toBe('');
  expect(await useApp('ada', '')).toBe('Half a');
  expect(await useApp('ben', '')).toBe('Mine');
});

test('what may not have arrived waits for its writer while somebody else uses the same tab', async () => {
  await useApp('ada', 'On its way');
  await useApp('ben', '', true);
  expect(await useApp('ada', '')).toBe('On its way');
  // And comes back no further time.
  expect(await useApp('ada', '')).toBe('');
});

test('a copy of the tab does not go on with what was sent since the last look elsewhere', async () => {
  await useApp('ada', '');
  // The modules are not reset here, so these are the instances that `useApp` left behind, with
  // `ada` still as the writer.
  const { store } = await import('./keptTexts');
  const { useKeptText } = await import('./useKeptText');
  const { DRAFTS_KEY } = await import('./storedValues');
  const { result } = renderHook(() => useKeptText('new idea'));
  act(() => result.current[1]('Half an'));
  store();
  expect(sessionStorage.getItem(DRAFTS_KEY)).toContain('Half an');
  // Emptying the text must reach the tab's storage without another `store`, because a copied tab
  // starts with a copy of that storage.
  act(() => result.current[1](''));
  expect(sessionStorage.getItem(DRAFTS_KEY)).not.toContain('Half an');
});
