/** Messages that people want to be shown again later. */
import { plainWords } from '@/core/messages/marks';
import type { Area } from '../area';
import { badRequest, notFound } from '../refusal';
import { safely } from '../safely';
import { newId, type ReminderRecord, type UserRecord } from '../state';
import { chatMessage, preview } from '../views';

const CLOCK_MS = 1000;
const MAX_WAITING = 100;
const MINUTE_MS = 60_000;

export function reminderRoutes({ handle, every, world, hub, chat, push }: Area): void {
  const waiting = (user: UserRecord): ReminderRecord[] =>
    [...world.reminders.values()]
      .filter(({ userId }) => userId === user.id)
      .sort((a, b) => a.remindAt.localeCompare(b.remindAt));

  /** Nothing when the message is gone, or stands where the person may no longer look. */
  function find(user: UserRecord, { messageId }: ReminderRecord) {
    try {
      return chat.find(user, false, messageId);
    } catch {
      return undefined;
    }
  }

  function remind(record: ReminderRecord): void {
    const user = world.users.get(record.userId);
    const found = user && find(user, record);
    if (!found) {
      world.reminders.delete(record.id);
      return;
    }
    const { entry, place } = found;
    if (!record.pushed && !place.direct) {
      record.pushed = true;
      push.notifyAbsent(user, {
        title: 'Reminder',
        body: plainWords(preview(entry)),
        urgent: false,
        data: { type: 'channel', serverId: place.channel.serverId, channelId: place.id },
      });
    }
    // It is told only once, so it waits for a page that is surely there: one that was heard since it came due.
    const dueForMs = Date.now() - Date.parse(record.remindAt);
    if (!hub.of(user.id).some(({ socket }) => socket.silentMs() < dueForMs)) return;
    hub.toUsers([user.id], 'ReminderDue', { message: chatMessage(world, entry) });
    world.reminders.delete(record.id);
  }

  /** Reading the clock, rather than setting a timer for each, also catches what came due while the server was down. */
  every(CLOCK_MS, () => {
    const now = Date.now();
    const due = [...world.reminders.values()].filter(({ remindAt }) => Date.parse(remindAt) <= now);
    for (const record of due) safely(() => remind(record));
  });

  handle('reminders', ({ user }) =>
    waiting(user).flatMap((record) => {
      const found = find(user, record);
      const { id, remindAt } = record;
      return found ? [{ id, remindAt, message: chatMessage(world, found.entry) }] : [];
    }),
  );

  handle('addReminder', ({ user, body }) => {
    const { entry } = chat.find(user, false, body.messageId);
    if (waiting(user).length >= MAX_WAITING) throw badRequest('You have enough reminders.');
    const remindAt = new Date(Date.now() + body.minutes * MINUTE_MS).toISOString();
    const id = newId();
    world.reminders.set(id, { id, userId: user.id, messageId: entry.id, remindAt });
  });

  handle('deleteReminder', ({ user, params }) => {
    const record = world.reminders.get(params.reminderId);
    if (record?.userId !== user.id) throw notFound('That reminder');
    world.reminders.delete(record.id);
  });
}
