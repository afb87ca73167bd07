// @vitest-environment node
import { setTimeout } from 'node:timers/promises';
import { expect, test } from 'vitest';
import type { Reminder } from '@/core/wire/messages';
import { createApp } from './app';
import { client, firstChannel, next, PASSWORD, temporaryFolder } from './testServer';

test('a reminder that came due while the server was down waits until its person is there', async () => {
  // Both servers use this folder, so the second one finds what the first has stored.
  const dataFolder = temporaryFolder();
  const start = async () => {
    const app = await createApp({ dataFolder, demoPassword: PASSWORD });
    return { app, ...client(await app.server.listen({ host: '127.0.0.1', port: 0 })) };
  };
  const first = await start();
  const ada = await first.signIn('ada');
  const { channel } = await firstChannel(ada);
  const [message] = await ada.call<{ id: number }[]>('GET', `/api/channels/${channel.id}/messages`);
  await ada.call('POST', '/api/me/reminders', { messageId: message?.id, minutes: 60 });
  await ada.call('POST', '/api/me/reminders', { messageId: message?.id, minutes: 1 });
  // Created with the later one first, but listed by when they are due.
  const [soon, later] = await ada.call<Reminder[]>('GET', '/api/me/reminders');
  expect([soon, later]).toMatchObject([{ message: { id: message?.id } }, { message: { id: message?.id } }]);
  const ben = await first.signIn('ben');
  // To Ben, Ada's reminder looks like one that isn't there, so he doesn't learn that it exists.
  await expect(ben.call('DELETE', `/api/me/reminders/${soon?.id}`)).rejects.toThrow('does not exist');
  const record = first.app.world.reminders.get(soon?.id ?? '');
  // Moves the time into the past instead of waiting a minute. Ada has no hub open yet, so it can't
  // reach her before the server closes.
  if (record) record.remindAt = new Date(0).toISOString();
  await first.app.server.close();

  const second = await start();
  const back = await second.signIn('ada');
  let due: Promise<unknown> | undefined;
  // The listener is attached while the hub is still opening, because the reminder may come as soon
  // as the line stands.
  const hub = await back.openHub((opening) => {
    due = next(opening, 'ReminderDue');
  });
  expect(await due).toMatchObject({ message: { id: message?.id } });
  // What was delivered is off the list, and the other one still waits.
  expect(await back.call<Reminder[]>('GET', '/api/me/reminders')).toMatchObject([{ id: later?.id }]);

  // Nothing comes from this page any more, as if its line were broken.
  const last = second.app.world.reminders.get(later?.id ?? '');
  if (last) last.remindAt = new Date().toISOString();
  // Real time, so that the server can notice the reminder and send it to the page that no longer
  // answers.
  await setTimeout(1500);
  await hub.stop();
  await back.openHub((opening) => {
    due = next(opening, 'ReminderDue');
  });
  // Waiting is the check: had the reminder been crossed off merely because it was sent, the new
  // page would never get it.
  await due;
  await second.app.server.close();
});
