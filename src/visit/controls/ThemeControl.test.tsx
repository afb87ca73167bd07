/*
 * Checks that an arrow key on the theme list is held back and opens the list's picker instead:
 * `fireEvent` answers false when a handler has called `preventDefault`.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { useServersStore } from '@/core/servers/serversStore';
import type { CurrentUser } from '@/core/wire/people';
import type { Server } from '@/core/wire/servers';
import { useVoiceStore } from '@/voice/voiceStore';
import { ThemeControl } from './ThemeControl';

test('an arrow key on the list of themes opens it, and rebuilds the room for nobody', () => {
  HTMLSelectElement.prototype.showPicker = vi.fn();
  // The same `me` is the signed-in user and the owner of `s1`, the server that the voice store
  // names. Somebody without the right to manage channels would see plain text and no list.
  useAuthStore.setState({ user: { id: 'me' } as CurrentUser });
  useServersStore.setState({ servers: [{ id: 's1', ownerId: 'me' } as Server] });
  useVoiceStore.setState({ serverId: 's1' });
  render(<ThemeControl channelId="c1" roomTheme="GameRoom" />);

  // A browser that is left to it chooses the next theme at once.
  expect(fireEvent.keyDown(screen.getByLabelText('Room theme'), { key: 'ArrowDown' })).toBe(false);
  expect(HTMLSelectElement.prototype.showPicker).toHaveBeenCalledOnce();
});
