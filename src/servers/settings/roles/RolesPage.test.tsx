/*
 * Checks what becomes of a draft, a save or a press when answers come late or somebody else
 * changes a role meanwhile. The tests replace API methods with spies, and several hold a promise
 * open, go on pressing, and then let it settle inside act. Those that render the whole page each
 * use another server id, so the lists that serverRoles keeps for one do not reach the next.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { serverRoles } from '@/core/servers/serverLists';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import type { Role, ServerMember } from '@/core/wire/servers';
import type { ServerPageProps } from '../serverPages';
import { RoleHolders } from './RoleHolders';
import { RolesPage } from './RolesPage';

afterEach(cleanup);

test('a role that is deleted late takes nothing along that was typed for another one meanwhile', async () => {
  const role = (name: string) =>
    ({ id: name, name, color: null, hoist: false, mentionable: false, permissions: 0, position: 1 }) as Role;
  let roles = [role('Cooks'), role('Guests')];
  // Reads the variable at each call, so a new value for roles is what the next load brings.
  vi.spyOn(api, 'serverRoles').mockImplementation(async () => roles);
  vi.spyOn(api, 'serverMembers').mockResolvedValue([]);
  let answer = () => {};
  // The promise stays open until the test calls answer, which is set as soon as the promise is
  // made.
  vi.spyOn(api, 'deleteRole').mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve(undefined);
    }),
  );
  const props = { server: { id: 'home' }, viewer: { id: 'ada' } } as ServerPageProps;
  render(<RolesPage {...props} />, { wrapper: WindowStoresProvider });
  fireEvent.click(await screen.findByText('Cooks'));
  // The button has the same label both times: the first press asks, the second deletes.
  for (const _ of ['asks', 'deletes'])
    fireEvent.click(screen.getByText('Delete role', { selector: 'button' }));
  // Goes on to Guests while the deletion of Cooks is still waiting.
  fireEvent.click(screen.getByLabelText('Back to the roles'));
  fireEvent.click(screen.getByText('Guests'));
  fireEvent.change(screen.getByLabelText('Role name'), { target: { value: 'Friends' } });
  // From here on a load no longer finds Cooks.
  roles = [role('Guests')];
  await act(async () => answer());
  // Would fail if the end of the deletion closed the editor or dropped the draft, as both belong
  // to Guests by now.
  expect(screen.getByLabelText('Role name')).toHaveProperty('value', 'Friends');
});

test('a save that still waits when its changes are dropped does not take those of the next role', async () => {
  const role = (name: string) =>
    ({ id: name, name, color: null, hoist: false, mentionable: false, permissions: 0, position: 1 }) as Role;
  const roles = [role('Cooks'), role('Guests')];
  let answer = () => {};
  const load = vi.spyOn(api, 'serverRoles').mockResolvedValue(roles);
  vi.spyOn(api, 'serverMembers').mockResolvedValue([]);
  const update = vi.spyOn(api, 'updateRole').mockResolvedValue(undefined as never);
  const props = { server: { id: 'boat' }, viewer: { id: 'ada' } } as ServerPageProps;
  render(<RolesPage {...props} />, { wrapper: WindowStoresProvider });
  const rename = (name: string) =>
    fireEvent.change(screen.getByLabelText('Role name'), { target: { value: name } });
  fireEvent.click(await screen.findByText('Cooks'));
  rename('Chefs');
  // A save loads the roles before it sends anything, so with this load held open it gets no
  // further.
  load.mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve(roles);
    }),
  );
  fireEvent.click(screen.getByRole('button', { name: /Save/ }));
  // Leaves Cooks while its save is waiting, then starts a draft for Guests.
  fireEvent.click(screen.getByLabelText('Back to the roles'));
  fireEvent.click(screen.getByText('Guests'));
  rename('Friends');
  await act(async () => answer());
  // Neither Chefs, which was dropped, nor Friends, which nobody has saved, may be sent.
  expect(update).not.toHaveBeenCalled();
  expect(screen.getByLabelText('Role name')).toHaveProperty('value', 'Friends');
});

test('a role that somebody else renames meanwhile gets the other name only by a second press', async () => {
  const role = (name: string) =>
    ({
      id: 'cooks',
      name,
      color: null,
      hoist: false,
      mentionable: false,
      permissions: 0,
      position: 1,
    }) as Role;
  const load = vi.spyOn(api, 'serverRoles').mockResolvedValue([role('Cooks')]);
  vi.spyOn(api, 'serverMembers').mockResolvedValue([]);
  // Clears what earlier tests may have left on the spy, because its calls are counted below.
  const update = vi
    .spyOn(api, 'updateRole')
    .mockReset()
    .mockResolvedValue(undefined as never);
  const props = { server: { id: 'barn' }, viewer: { id: 'ada' } } as ServerPageProps;
  render(<RolesPage {...props} />, { wrapper: WindowStoresProvider });
  fireEvent.click(await screen.findByText('Cooks'));
  const rename = (name: string) =>
    fireEvent.change(screen.getByLabelText('Role name'), { target: { value: name } });
  // The draft begins while the saved name is still Cooks.
  rename('Che');
  load.mockResolvedValue([role('Bakers')]);
  // Brings in the name given by somebody else while the draft is open.
  await act(() => serverRoles.load('barn'));
  // Typing on after Bakers has arrived must not pass for having agreed to replace it.
  rename('Chefs');
  // The async act lets the loading and the changes of state finish before the next check.
  const save = () => act(async () => fireEvent.click(screen.getByRole('button', { name: 'Save Changes' })));
  await save();
  // The first press only warns, and nothing is sent.
  expect(screen.getByRole('alert').textContent).toContain('changed elsewhere');
  expect(update).not.toHaveBeenCalled();
  // The user has now been told, so the same press goes through.
  await save();
  expect(update).toHaveBeenCalledOnce();
});

test('a right that is only tried, or taken back, while a role is being saved is not given', async () => {
  // An observer that reports nothing, with just the two methods given here.
  const observer = class {
    observe() {}
    disconnect() {}
  };
  vi.stubGlobal('IntersectionObserver', observer);
  const look = { color: null, hoist: false, mentionable: false, permissions: 0 };
  const role = { id: 'cooks', name: 'Cooks', ...look } as Role;
  const load = vi.spyOn(api, 'serverRoles').mockResolvedValue([role]);
  vi.spyOn(api, 'serverMembers').mockResolvedValue([]);
  const update = vi
    .spyOn(api, 'updateRole')
    .mockReset()
    .mockResolvedValue(undefined as never);
  const props = { server: { id: 'tent' }, viewer: { id: 'ada' } } as ServerPageProps;
  render(<RolesPage {...props} />, { wrapper: WindowStoresProvider });
  fireEvent.click(await screen.findByText('Cooks'));
  fireEvent.change(screen.getByLabelText('Role name'), { target: { value: 'Chefs' } });
  // Turns the right around and returns to Display, since one tab is drawn at a time. The first
  // call gives the right and the second takes it back.
  const turnRight = () => {
    fireEvent.click(screen.getByText('Permissions'));
    fireEvent.click(screen.getByRole('switch', { name: 'Manage Roles' }));
    fireEvent.click(screen.getByText('Display'));
  };
  turnRight();
  let answer = () => {};
  // Holds only the next load, the one that the save waits for. Later loads get the value that is
  // set below.
  load.mockReturnValueOnce(new Promise((resolve) => (answer = () => resolve([role]))));
  fireEvent.click(screen.getByRole('button', { name: 'Save Changes' }));
  // Both changes here come after the press on save: the right is taken back, and mentions are
  // switched on.
  turnRight();
  const mentions = screen.getByRole('switch', { name: /@mention/ });
  fireEvent.click(mentions);
  // What the reload after the save will find.
  load.mockResolvedValue([{ ...role, name: 'Chefs' }]);
  await act(async () => answer());
  // A change is sent if it was there at the press and still is at sending. The name was; the right
  // was there only at the press, and mentions only later, so both go out as they were saved.
  expect(update).toHaveBeenCalledWith(
    'tent',
    'cooks',
    expect.objectContaining({ name: 'Chefs', mentionable: false, permissions: 0 }),
  );
  // What was switched on too late for this save stays in the draft, so the bar is still there to
  // save it.
  expect(mentions.getAttribute('aria-checked')).toBe('true');
  expect(screen.getByRole('button', { name: 'Save Changes' })).toBeTruthy();
});

test('a role that two managers give somebody in the same moment is not taken away again', async () => {
  const role = { id: 'cooks' } as Role;
  const unassign = vi.spyOn(api, 'unassignRole').mockResolvedValue(undefined);
  // The same row with other roles, so rendering it again changes the button in place.
  const list = (roles: Role[]) => {
    const members = [{ id: 'ben', displayName: 'Ben', userName: 'ben', roles } as unknown as ServerMember];
    return <RoleHolders serverId="home" role={role} members={members} refresh={async () => undefined} />;
  };
  const later = performance.now() + 10_000;
  // The clock stands still from here and moves only when the test sets it.
  const now = vi.spyOn(performance, 'now').mockReturnValue(later);
  const { rerender } = render(list([]));
  // The other manager was quicker: the button turns from Add to Assigned with no press here.
  rerender(list([role]));
  await act(async () => undefined);
  const press = () => fireEvent.click(screen.getByRole('button', { name: 'Assigned: Ben' }));
  // Meant for Add, this press meets Assigned at the very moment of the turn and must do nothing.
  press();
  expect(unassign).not.toHaveBeenCalled();
  // After 600 ms the button has settled, and a press takes the role away.
  now.mockReturnValue(later + 600);
  await act(async () => press());
  expect(unassign).toHaveBeenCalledOnce();
  now.mockRestore();
});

test('a role that stays after all is told of to whoever has closed the settings', async () => {
  const role = { id: 'cooks', name: 'Cooks', color: null, permissions: 0, position: 1 } as Role;
  vi.spyOn(api, 'serverRoles').mockResolvedValue([role]);
  vi.spyOn(api, 'serverMembers').mockResolvedValue([]);
  let refuse = (_reason: Error) => {};
  vi.spyOn(api, 'deleteRole').mockReturnValue(new Promise((_, reject) => (refuse = reject)));
  const props = { server: { id: 'pier' }, viewer: { id: 'ada' } } as ServerPageProps;
  const page = render(<RolesPage {...props} />, { wrapper: WindowStoresProvider });
  fireEvent.click(await screen.findByText('Cooks'));
  for (const _ of ['asks', 'deletes'])
    fireEvent.click(screen.getByText('Delete role', { selector: 'button' }));
  // The page is gone before the answer comes, so it cannot show the error itself.
  page.unmount();
  await act(async () => refuse(new Error('Not now.')));
  // Notices are kept in a store outside the page and can be read after it is gone.
  const [notice] = usePageNotices.getState().notices;
  expect(notice).toMatchObject({ title: 'The role “Cooks” was not deleted', body: 'Not now.' });
});
