/*
 * Renders the whole settings window and checks that an unsaved name holds back Escape only as long
 * as the user may still save it. The right comes from owning the server here, so giving the server
 * to another owner takes it away.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { useServersStore } from '@/core/servers/serversStore';
import type { CurrentUser } from '@/core/wire/people';
import type { Server } from '@/core/wire/servers';
import ServerSettings from './ServerSettings';

afterEach(cleanup);

test('Escape closes them once a name that was being typed can no longer be saved', () => {
  // Answers each media query with no match and accepts listeners without ever calling them.
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  const server = { id: 'home', name: 'Home', ownerId: 'ada' } as Server;
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  useServersStore.setState({ servers: [server], currentId: 'home' });
  const onClose = vi.fn();
  const nothing = async () => undefined;
  render(
    <ServerSettings
      server={server}
      botIds={new Set()}
      onRemoveMember={nothing}
      onInvite={nothing}
      onClose={onClose}
    />,
  );
  const leave = () => fireEvent.keyDown(screen.getByRole('dialog'), { key: 'Escape' });
  fireEvent.change(screen.getByLabelText('Server name'), { target: { value: 'Harbour' } });
  leave();
  expect(onClose).not.toHaveBeenCalled();

  // The server prop still names ada as the owner. Only the store changes, and the viewer's rights
  // are looked up there by the server's id.
  act(() => useServersStore.setState({ servers: [{ ...server, ownerId: 'ben' }] }));
  leave();
  expect(onClose).toHaveBeenCalled();
});
