/*
 * Checks that signing out ends voice and calls here and in other windows before the server
 * answers, by replaying this window's storage writes as the events another window would get.
 */
import { expect, test, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import '@/voice/otherWindows';
import { useCallStore } from '@/voice/callStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { signOut } from './signOut';

test('whoever signs out is heard in no other window while the server has not answered', () => {
  const written = vi.spyOn(Storage.prototype, 'setItem');
  const [leave, endCall, cancelOutgoing] = [vi.fn(), vi.fn(), vi.fn()];
  useVoiceStore.setState({ leave });
  useCallStore.setState({ endCall, cancelOutgoing });
  // Never settles, so whatever is expected below must happen without it.
  useAuthStore.setState({ logout: () => new Promise(() => undefined) });
  signOut();
  for (const [key, newValue] of written.mock.calls)
    dispatchEvent(new StorageEvent('storage', { key, newValue }));
  // Once from signOut itself, once from the replayed event.
  expect(leave).toHaveBeenCalledTimes(2);
  expect(endCall).toHaveBeenCalledTimes(2);
  expect(cancelOutgoing).toHaveBeenCalled();
});
