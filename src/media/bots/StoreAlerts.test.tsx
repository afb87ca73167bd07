/*
 * Checks that two fast presses on one store end with the second choice at the server, using
 * requests that stay open until the test answers them.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { BotServerOption } from '@/core/wire/media';
import { StoreAlerts } from './StoreAlerts';

test('on a slow line, the last choice of a store holds', async () => {
  vi.spyOn(api, 'botAlertRoles').mockResolvedValue([
    { source: 'steam', name: 'Steam', color: '', subscribed: false },
  ]);
  // Holds the resolver of the newest request.
  let answer = () => {};
  const send = vi
    .spyOn(api, 'setBotAlertRole')
    .mockImplementation(() => new Promise<undefined>((resolve) => (answer = () => resolve(undefined))));
  render(<StoreAlerts server={{ id: 's', name: 'Owls' } as BotServerOption} />);
  const box = await screen.findByRole('checkbox');

  fireEvent.click(box);
  fireEvent.click(box);
  expect(box).toHaveProperty('checked', false);
  // The second press only changed the wish, which the running loop reads after its answer.
  expect(send).toHaveBeenCalledOnce();
  answer();
  await waitFor(() => expect(send).toHaveBeenLastCalledWith('s', 'steam', false));
});
