/*
 * Checks what becomes of a message when the answer to scheduling it is lost or refused, and when
 * text or time moves on while the dialog is open. Each test replaces the API calls with spies,
 * presses "In 1 hour" and then looks at the arguments sent, the callback or what is told to the
 * user.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { usePageNotices } from '@/core/notifications/pageNotices';
import type { ScheduledMessage } from '@/core/wire/messages';
import { SendLaterDialog } from './SendLaterDialog';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

afterEach(cleanup);

test.each([
  ['had', true],
  ['had not', false],
])('a message whose answer was lost counts as scheduled if the server %s got it', async (_, hasArrived) => {
  await fakeHub.start();
  const waiting: ScheduledMessage[] = [];
  vi.spyOn(api, 'scheduled').mockImplementation(async () => waiting);
  vi.spyOn(api, 'schedule').mockImplementation(async (_target, content, sendAt) => {
    // Storing the message before failing imitates a lost answer: the dialog can then find it in
    // the list by its content and time, and reports success.
    if (hasArrived) waiting.push({ id: 's', content, sendAt });
    throw new TypeError('Failed to fetch');
  });
  const onScheduled = vi.fn();
  render(
    <SendLaterDialog
      target={{ channelId: 'c' }}
      scheduled={[]}
      text="Soup?"
      onScheduled={onScheduled}
      onClose={vi.fn()}
    />,
  );
  fireEvent.click(screen.getByText('In 1 hour'));
  if (hasArrived) await waitFor(() => expect(onScheduled).toHaveBeenCalledWith('Soup?'));
  else await screen.findByText('Cannot reach the Velmora server.');
});

test('words that come back to the field meanwhile are not scheduled as well', () => {
  // A promise that never settles keeps the dialog saving, so the test sees just the arguments of
  // the request.
  const schedule = vi.spyOn(api, 'schedule').mockReturnValue(new Promise(() => undefined));
  const dialog = (text: string) => (
    <SendLaterDialog
      target={{ channelId: 'c' }}
      scheduled={[]}
      text={text}
      onScheduled={vi.fn()}
      onClose={vi.fn()}
    />
  );
  const { rerender } = render(dialog('Soup?'));
  // The dialog keeps the text it was mounted with, so this longer one must not reach the request.
  rerender(dialog('The photos I promised\nSoup?'));
  fireEvent.click(screen.getByText('In 1 hour'));
  expect(schedule).toHaveBeenLastCalledWith(expect.anything(), 'Soup?', expect.anything());
});

test('an hour counts from the press on, also when the device slept meanwhile', () => {
  vi.useFakeTimers();
  const schedule = vi.spyOn(api, 'schedule').mockReturnValue(new Promise(() => undefined));
  render(
    <SendLaterDialog
      target={{ channelId: 'c' }}
      scheduled={[]}
      text="Soup?"
      onScheduled={vi.fn()}
      onClose={vi.fn()}
    />,
  );
  const morning = Date.now() + 8 * 3_600_000;
  // The clock jumps eight hours without firing timers, as in sleep. Advancing it afterwards lets
  // the dialog render again with new presets.
  vi.setSystemTime(morning);
  act(() => vi.advanceTimersByTime(5000));
  fireEvent.click(screen.getByText('In 1 hour'));
  const sendAt = Date.parse(schedule.mock.lastCall?.[2] ?? '');
  // A preset counted from the mounting would fall eight hours short. The few seconds advanced
  // above are why this is no exact match.
  expect(sendAt).toBeGreaterThanOrEqual(morning + 3_600_000);
  vi.useRealTimers();
});

test('a message that is not scheduled after all is told of once its chat has gone', async () => {
  let refuse = (_reason: Error) => {};
  vi.spyOn(api, 'schedule').mockReturnValue(new Promise((_, reject) => (refuse = reject)));
  vi.spyOn(api, 'scheduled').mockResolvedValue([]);
  const target = { conversationId: 'ben' };
  const dialog = render(
    <SendLaterDialog target={target} scheduled={[]} text="Soup?" onScheduled={vi.fn()} onClose={vi.fn()} />,
  );
  fireEvent.click(screen.getByText('In 1 hour'));
  // The order matters: while the dialog is mounted, a refusal appears inside it and no notice is
  // put on the page.
  dialog.unmount();
  refuse(new ApiError(400, 'Too late.'));
  await waitFor(() => expect(usePageNotices.getState().notices).toMatchObject([{ body: 'Too late.' }]));
});
