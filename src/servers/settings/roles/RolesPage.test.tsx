import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import type { Role } from '@/core/wire/servers';
import type { ServerPageProps } from '../serverPages';
import { RolesPage } from './RolesPage';

test('a role that is deleted late takes nothing along that was typed for another one meanwhile', async () => {
  const role = (name: string) =>
    ({ id: name, name, color: null, hoist: false, mentionable: false, permissions: 0, position: 1 }) as Role;
  let roles = [role('Cooks'), role('Guests')];
  vi.spyOn(api, 'serverRoles').mockImplementation(async () => roles);
  vi.spyOn(api, 'serverMembers').mockResolvedValue([]);
  let answer = () => {};
  vi.spyOn(api, 'deleteRole').mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve(undefined);
    }),
  );
  const props = { server: { id: 'home' }, viewer: { id: 'ada' } } as ServerPageProps;
  render(<RolesPage {...props} />, { wrapper: WindowStoresProvider });
  fireEvent.click(await screen.findByText('Cooks'));
  for (const _ of ['asks', 'deletes'])
    fireEvent.click(screen.getByText('Delete role', { selector: 'button' }));
  fireEvent.click(screen.getByLabelText('Back to the roles'));
  fireEvent.click(screen.getByText('Guests'));
  fireEvent.change(screen.getByLabelText('Role name'), { target: { value: 'Friends' } });
  roles = [role('Guests')];
  await act(async () => answer());
  expect(screen.getByLabelText('Role name')).toHaveProperty('value', 'Friends');
});
