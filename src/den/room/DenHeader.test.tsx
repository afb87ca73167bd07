/*
 * Presses the header's like button and its invitations again while the calls behind them are still
 * open, and counts what gets through to `onLike` and `api.openDm`. The promises are held by the
 * test itself, so a slow line needs no timers.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { DenHeader } from './DenHeader';

afterEach(cleanup);

test('what is pressed again on a slow line neither takes the like back nor invites twice', async () => {
  const friends = ['Ben', 'Cem'].map((name) => ({ id: name, displayName: name }) as PersonSummary);
  useSocialStore.setState({ friends });
  // Never settles, so the invitation to Ben is still under way at the second press.
  const openDm = vi.spyOn(api, 'openDm').mockReturnValue(new Promise(() => {}));
  // Each call of `onLike` puts its own `resolve` here, so `answer()` settles the latest one.
  let answer = () => {};
  const onLike = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)));
  const nothing = () => {};
  render(
    <DenHeader
      {...{ ownerId: 'ada', ownerName: 'Ada', isOwner: false, usersById: new Map(), onLike }}
      {...{ isPlaying: false, isDecorating: false, stats: { likes: 1, visits: 1, liked: false } }}
      {...{ onNotice: nothing, onOpen: nothing, onDecorate: nothing }}
    />,
  );
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

  press('Like this room');
  press('Like this room');
  expect(onLike).toHaveBeenCalledOnce();
  // `act` lets the settled promise reach React, so that the button is free again before the next
  // press.
  await act(async () => answer());
  press('Like this room');
  expect(onLike).toHaveBeenCalledTimes(2);

  for (const friend of ['Ben', 'Ben', 'Cem']) {
    press('Invite');
    press(friend);
  }
  // Ben once and Cem once: an open invitation holds back the same friend but not another.
  expect(openDm.mock.calls).toEqual([['Ben'], ['Cem']]);
});
