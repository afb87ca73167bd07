/*
 * Deletes a server through the page and checks whether the settings close. The answer to the
 * request is held open, so that another server can be opened before it comes; the settings should
 * close only if they still belong to the deleted one.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useServersStore } from '@/core/servers/serversStore';
import type { Server } from '@/core/wire/servers';
import { DeletePage } from './DeletePage';
import type { ServerPageProps } from './serverPages';

afterEach(cleanup);

/** As the workspace does, the settings are those of the server that is open. */
function OpenSettings({ onClose }: { onClose: () => void }) {
  const { servers, currentId } = useServersStore();
  const server = servers.find(({ id }) => id === currentId) as Server;
  const props = { server, onClose } as ServerPageProps;
  // The key makes React replace the page when another server is opened, so the page that asked for
  // the deletion is gone by then.
  return <DeletePage key={server.id} {...props} />;
}

test.each([
  ['closes with the server', false, 1],
  ['leaves those of another server open, where its owner has gone meanwhile', true, 0],
])('the settings of a deleted server: %s', async (_, goesOn, times) => {
  let answer = () => {};
  vi.spyOn(api, 'deleteServer').mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve(undefined as never);
    }),
  );
  const servers = ['attic', 'boat'].map((id) => ({ id, name: id }) as Server);
  useServersStore.setState({ servers, currentId: 'attic' });
  const close = vi.fn();
  render(<OpenSettings onClose={close} />);
  fireEvent.click(screen.getByRole('button', { name: 'Delete server' }));
  // The question has replaced the first button by now, and the last match is the one that
  // confirms.
  fireEvent.click(screen.getAllByRole('button', { name: /Delete/ }).at(-1) as Element);
  if (goesOn) act(() => useServersStore.getState().select('boat'));
  await act(async () => answer());
  // The server leaves the list in both cases; only the closing differs.
  expect(useServersStore.getState().servers).toHaveLength(1);
  expect(close).toHaveBeenCalledTimes(times);
});
