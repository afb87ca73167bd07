import { expect, test, vi } from 'vitest';
import type { CurrentUser } from '@/core/wire/people';

/** Somebody opens the desktop app, finds what they had written, writes something else, and ends the app. */
async function useApp(id: string, text: string): Promise<string> {
  vi.resetModules();
  sessionStorage.clear();
  const { useAuthStore } = await import('@/core/auth/authStore');
  useAuthStore.setState({ user: { id } as CurrentUser });
  const { keepTexts, keptText } = await import('./keptTexts');
  const listening = vi.spyOn(window, 'addEventListener');
  keepTexts(() => [['talk', text]]);
  const found = keptText('talk');
  window.dispatchEvent(new Event('pagehide'));
  for (const [type, listener] of listening.mock.calls) window.removeEventListener(type, listener);
  listening.mockRestore();
  return found;
}

test('a half-written text waits for its writer while somebody else uses the desktop app', async () => {
  vi.stubGlobal('velmora', {});
  expect(await useApp('ada', 'Half a')).toBe('');
  expect(await useApp('ben', 'Mine')).toBe('');
  expect(await useApp('ada', '')).toBe('Half a');
  expect(await useApp('ben', '')).toBe('Mine');
});
