/*
 * Checks that the end of one removal does not close a question that was opened about somebody else
 * in the meantime. The members come from a spied API call, and the removal stays pending until the
 * test resolves it.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { ServerMember } from '@/core/wire/servers';
import type { ServerPageProps } from '../serverPages';
import { MembersPage } from './MembersPage';

afterEach(cleanup);

test('a removal that is done late leaves the question about the next person open', async () => {
  const people = ['Ben', 'Cleo'].map((name) => ({ id: name, displayName: name, userName: name, roles: [] }));
  vi.spyOn(api, 'serverMembers').mockResolvedValue(people as unknown as ServerMember[]);
  let answer = () => {};
  const props = {
    server: { id: 'home' },
    viewer: { id: 'ada' },
    botIds: new Set<string>(),
    onRemoveMember: () =>
      new Promise<void>((resolve) => {
        answer = resolve;
      }),
  } as unknown as ServerPageProps;
  render(<MembersPage {...props} />);
  // Waits for the list, which arrives asynchronously.
  fireEvent.click(await screen.findByRole('button', { name: 'Remove Ben' }));
  fireEvent.click(screen.getByRole('button', { name: 'Remove' }));
  // Each row has its own busy state, so Cleo's button still works while Ben's removal is pending.
  // Pressing it moves the question from Ben to Cleo.
  fireEvent.click(screen.getByRole('button', { name: 'Remove Cleo' }));
  await act(async () => answer());
  expect(screen.getByText('Remove Cleo?')).toBeTruthy();
});
