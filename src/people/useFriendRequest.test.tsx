import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { FriendRequestButton } from './profile/FriendRequestButton';

afterEach(cleanup);

it('takes no press for what the button said a moment ago: a request is neither taken back nor sent again', async () => {
  const person = { id: 'kit', userName: 'kit', displayName: 'Kit' } as PersonSummary;
  const decline = vi.fn(async () => undefined);
  const sendRequest = vi.fn(async () => {
    useSocialStore.setState({ pending: [{ user: person, direction: 'outgoing' } as never] });
    return null;
  });
  useSocialStore.setState({ sendRequest, decline: decline as never });
  render(<FriendRequestButton person={person} />);
  const press = (detail: number) =>
    act(async () => void fireEvent.click(screen.getByRole('button'), { detail }));
  await press(1);
  expect(screen.getByRole('button').textContent).toContain('Cancel');
  await press(2);
  expect(decline).not.toHaveBeenCalled();

  // The other one declines just before it would be taken back.
  act(() => useSocialStore.setState({ pending: [] }));
  await press(1);
  expect(sendRequest).toHaveBeenCalledOnce();
});

it('asks nobody who ends the friendship just before they would be called', async () => {
  const person = { id: 'kit', userName: 'kit', displayName: 'Kit' } as PersonSummary;
  const sendRequest = vi.fn(async () => null);
  useSocialStore.setState({ friends: [person], pending: [], sendRequest });
  render(<FriendRequestButton person={person} />);
  act(() => useSocialStore.setState({ friends: [] }));
  await act(async () => void fireEvent.click(screen.getByRole('button')));
  expect(sendRequest).not.toHaveBeenCalled();
});

it('no longer says that a request could not be taken back once it is gone', async () => {
  const person = { id: 'kit', userName: 'kit', displayName: 'Kit' } as PersonSummary;
  const decline = () => Promise.reject(new TypeError('Failed to fetch'));
  useSocialStore.setState({ friends: [], pending: [{ user: person, direction: 'outgoing' }], decline });
  render(<FriendRequestButton person={person} />);
  await act(async () => void fireEvent.click(screen.getByRole('button')));
  screen.getByRole('alert');
  act(() => useSocialStore.setState({ pending: [] }));
  expect(screen.queryByRole('alert')).toBeNull();
});
