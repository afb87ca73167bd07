/*
 * Runs knockAtDen against a fake hub through two visits in a row. The listener writes down what it
 * is told as text, and the calls recorded by the hub show in which order they went out.
 */
import { expect, test, vi } from 'vitest';
import { fakeHub } from '@/core/hub/fakeSignalR';
import type { DenEntryRequest, DenEntryStatus } from '@/core/wire/dens';
import { knockAtDen } from './knockAtDen';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

const request = (id: string, status: DenEntryStatus = 'pending'): DenEntryRequest => ({
  ...{ id, status, ownerId: 'ada', visitorId: 'ben', visitorName: 'Ben' },
  expiresAt: new Date(Date.now() + 60_000).toISOString(),
});
const asked = () => fakeHub.calls.map(([method, id]) => `${method} ${id}`);

test('hears a quick yes, takes a request back before the next, and learns that a visit is over', async () => {
  const states: string[] = [];
  const listener = {
    onChange: ({ id, status }: DenEntryRequest) => states.push(`${id} ${status}`),
    onFail: (text: string) => states.push(text),
  };
  let count = 0;
  fakeHub.answer = (method) => {
    if (method !== 'RequestDenEntry') return null;
    const id = `visit ${++count}`;
    // The owner is faster than the answer.
    if (count === 1) fakeHub.push('DenEntryChanged', request(id, 'approved'));
    // This reply still says pending. The approval pushed before it has to win, so "visit 1
    // pending" must not show up among the states.
    return request(id);
  };

  const leave = knockAtDen('ada', listener);
  await vi.waitFor(() => expect(states).toEqual(['visit 1 approved']));
  // Nothing is awaited between leaving and knocking again: the order of the calls checked below
  // comes from knockAtDen's own queue.
  leave();
  const leaveAgain = knockAtDen('ada', listener);
  await vi.waitFor(() => expect(states.at(-1)).toBe('visit 2 pending'));
  expect(asked()).toEqual(['RequestDenEntry ada', 'CancelDenEntry visit 1', 'RequestDenEntry ada']);

  // On coming back the visit is asked about by its id. The fake hub answers null, which is told as
  // cancelled.
  fakeHub.lose();
  fakeHub.comeBack();
  await vi.waitFor(() => expect(states.at(-1)).toBe('visit 2 cancelled'));
  leaveAgain();
});
