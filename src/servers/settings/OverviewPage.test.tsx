/*
 * Drives the form for a server's name and colour through DOM events and checks when the settings
 * close, which fields are sent and when a save is held back. The store's update is replaced by a
 * stub, so a test can watch it or keep it pending. The props are cast, as they carry just a few
 * fields of the real types.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { useServersStore } from '@/core/servers/serversStore';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import { OverviewPage } from './OverviewPage';
import type { ServerPageProps } from './serverPages';

afterEach(cleanup);

test.each([
  ['closes the settings', () => {}, 1],
  ['leaves them to whoever types on', () => type('Kitchen and garden'), 0],
  ['leaves them to whoever went to another page', () => leavePage(), 0],
])('a saved server %s', async (_, meanwhile, closed) => {
  // Holds the resolver of the pending update, so that the test decides when the save finishes.
  let answer = () => {};
  const update = () =>
    new Promise<void>((resolve) => {
      answer = resolve;
    });
  useServersStore.setState({ update });
  const onClose = vi.fn();
  const props = { server: { id: 'home', name: 'Home' }, viewer: { canManage: true }, onClose };
  const { rerender } = render(<OverviewPage {...(props as unknown as ServerPageProps)} />, {
    wrapper: WindowStoresProvider,
  });
  // Swapping the page for a bare paragraph unmounts it inside the same provider, as a change of
  // page does in the window.
  leavePage = () => rerender(<p />);
  type('Kitchen');
  fireEvent.click(screen.getByText('Save changes'));
  // Happens between the press and the answer, while the save is still pending.
  meanwhile();
  await act(async () => answer());
  expect(onClose).toHaveBeenCalledTimes(closed);
});

/**
 * Assigned anew in each run of the test above. The table calls it through an arrow function, so it
 * gets the current one and not this placeholder.
 */
let leavePage = () => {};

function type(name: string) {
  fireEvent.change(screen.getByLabelText('Server name'), { target: { value: name } });
}

test.each([
  ['', () => {}],
  [' also once it was typed and taken back', () => ['Homes', 'Home'].forEach(type)],
])('a new colour leaves the name to whoever has just changed it%s', async (_, before) => {
  const update = vi.fn(async () => undefined);
  useServersStore.setState({ update });
  const props = { server: { id: 'home', name: 'Home' }, viewer: { canManage: true }, onClose: vi.fn() };
  render(<OverviewPage {...(props as unknown as ServerPageProps)} />, { wrapper: WindowStoresProvider });
  before();
  fireEvent.click(screen.getByRole('button', { name: /#5865f2/ }));
  await act(async () => fireEvent.click(screen.getByText('Save changes')));
  // Going from Homes back to Home equals the server's name, so the page stores undefined for it
  // and no name is sent.
  expect(update).toHaveBeenCalledWith('home', { iconColor: '#5865f2' });
});

test('a name that somebody else has changed meanwhile is replaced only by a second press', async () => {
  const update = vi.fn(async () => undefined);
  useServersStore.setState({ update });
  const page = (name: string) => {
    const props = { server: { id: 'home', name }, viewer: { canManage: true }, onClose: vi.fn() };
    return <OverviewPage {...(props as unknown as ServerPageProps)} />;
  };
  const { rerender } = render(page('Home'), { wrapper: WindowStoresProvider });
  type('Kit');
  // Somebody else's rename arrives as new props. The name was already being edited, so nameBefore
  // stays Home and the save can tell that Harbour was never seen.
  rerender(page('Harbour'));
  type('Kitchen');
  const save = () => act(async () => fireEvent.click(screen.getByText('Save changes')));
  await save();
  expect(screen.getByRole('alert').textContent).toContain('changed elsewhere');
  expect(update).not.toHaveBeenCalled();
  await save();
  expect(update).toHaveBeenCalledOnce();
});
