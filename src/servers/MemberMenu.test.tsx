import { act, cleanup, render } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { MemberMenu } from './MemberMenu';

afterEach(cleanup);

it('closes once two people are friends, before a second press of "Accept" would call', async () => {
  const person = { id: 'june', userName: 'june', displayName: 'June' } as PersonSummary;
  useSocialStore.setState({ friends: [], pending: [{ user: person, direction: 'incoming' } as never] });
  const onClose = vi.fn();
  const nothing = () => undefined;
  const menu = render(
    <MemberMenu person={person} x={0} y={0} onClose={onClose} onProfile={nothing} onMessage={nothing} />,
  );
  await menu.findByRole('menuitem', { name: 'Accept friend request' });
  expect(onClose).not.toHaveBeenCalled();
  act(() => useSocialStore.setState({ friends: [person as never], pending: [] }));
  expect(onClose).toHaveBeenCalled();
});
