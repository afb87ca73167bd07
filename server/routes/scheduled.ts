/** Messages that are posted later, in their author's name. */
import type { CheckedQueryOf } from '@/core/wire/endpoints';
import { Permission } from '@/core/wire/permissions';
import type { Area } from '../area';
import type { Place } from '../chat';
import { badRequest, forbidden, notFound, Refusal } from '../refusal';
import { newId, type ScheduledRecord, type UserRecord } from '../state';

/**
 * Holds messages until their time and then posts them as their author. A record is either waiting
 * or has failed, which its error tells. Each tick posts the due ones, earliest first: a sent
 * record is deleted, a failed one stays listed, and the author is told of either. The routes reach
 * a channel or conversation through place and a single record through own.
 */
const CLOCK_MS = 1000;
const MAX_WAITING = 100;
const MAX_DAYS_AHEAD = 366;
const DAY_MS = 24 * 60 * 60_000;

function futureTime(given: string): string {
  const time = Date.parse(given);
  // Written with a negation because text that is no date parses to NaN, and each comparison with
  // NaN is false. Asking for time <= Date.now() would let it through.
  if (!(time > Date.now())) throw badRequest('Pick a time that is still to come.');
  if (time > Date.now() + MAX_DAYS_AHEAD * DAY_MS) throw badRequest('Pick a time within a year.');
  // One format in UTC makes the order of the texts the order of the times, which the sorting by
  // localeCompare relies on. 2030-01-01T02:00:00+02:00 becomes 2030-01-01T00:00:00.000Z.
  return new Date(time).toISOString();
}

export function scheduledRoutes({ handle, every, world, hub, chat }: Area): void {
  const waiting = (user: UserRecord): ScheduledRecord[] =>
    [...world.scheduled.values()].filter(({ userId }) => userId === user.id);

  function place(user: UserRecord, target: CheckedQueryOf<'scheduled'>): Place {
    const { channelId, conversationId } = target;
    // The channel wins if both ids are given.
    if (channelId) return chat.place(user, false, channelId);
    if (conversationId) return chat.place(user, true, conversationId);
    throw badRequest('Place is missing.');
  }

  function own(user: UserRecord, id: string): ScheduledRecord {
    const record = world.scheduled.get(id);
    // Somebody else's record gets the same answer as one that does not exist.
    if (record?.userId !== user.id) throw notFound('That scheduled message');
    return record;
  }

  function post(record: ScheduledRecord): void {
    const { id, userId, direct, placeId, content } = record;
    const author = world.users.get(userId);
    if (!author) {
      world.scheduled.delete(id);
      return;
    }
    try {
      // The place is asked for again at the time of sending, since the author may have lost it
      // after scheduling. A refusal from either call ends in the catch, and the record is deleted
      // only after the post has gone through.
      chat.post(chat.place(author, direct, placeId), author, { content });
      world.scheduled.delete(id);
      hub.toUsers([userId], 'ScheduledSent', { id });
    } catch (error) {
      if (!(error instanceof Refusal)) console.error('A scheduled message failed', error);
      // It stays listed, so that its author gets the text back whenever they look.
      record.error = error instanceof Refusal ? error.message : 'Something went wrong on the server.';
      hub.toUsers([userId], 'ScheduledFailed', { id, error: record.error });
    }
  }

  /** What came due while the server was down is posted on its first tick. */
  every(CLOCK_MS, () => {
    // Records with an error are passed over, so a failed message is not tried again on every tick.
    const due = [...world.scheduled.values()]
      .filter(({ error, sendAt }) => !error && Date.parse(sendAt) <= Date.now())
      .sort((a, b) => a.sendAt.localeCompare(b.sendAt));
    for (const record of due) post(record);
  });

  handle('scheduled', ({ user, query }) => {
    const { id: placeId } = place(user, query);
    return waiting(user)
      .filter((record) => record.placeId === placeId)
      .sort((a, b) => a.sendAt.localeCompare(b.sendAt))
      .map(({ id, content, sendAt, error }) => ({ id, content, sendAt, error }));
  });

  handle('schedule', ({ user, body }) => {
    const target = place(user, body);
    if (!chat.may(user, target, Permission.SendMessages)) throw forbidden('You can’t send messages here.');
    const { content } = body;
    const sendAt = futureTime(body.sendAt);
    // Failed messages count as well until their author removes them.
    if (waiting(user).length >= MAX_WAITING) throw badRequest('You have enough scheduled messages.');
    const { id: placeId, direct } = target;
    const id = newId();
    world.scheduled.set(id, { id, userId: user.id, direct, placeId, content, sendAt });
  });

  handle('editScheduled', ({ user, params, body }) => {
    own(user, params.scheduledId).content = body.content;
  });

  handle('unschedule', ({ user, params }) => {
    world.scheduled.delete(own(user, params.scheduledId).id);
  });
}
