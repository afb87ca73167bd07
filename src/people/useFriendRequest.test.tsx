import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { FriendRequestButton } from './profile/FriendRequestButton';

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
