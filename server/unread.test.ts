// @vitest-environment node
import { randomUUID } from 'node:crypto';
import { afterAll, expect, test } from 'vitest';
import type { UnreadCounts } from '@/core/wire/account';
import type { Conversation } from '@/core/wire/social';
import { firstChannel, next, startServer } from './testServer';

const { signIn } = await startServer(afterAll);
const [ada, ben] = [await signIn('ada'), await signIn('ben')];

test('lists, counts and all devices follow a direct message that is read, marked unread, edited or deleted', async () => {
  const { id } = await ben.call<Conversation>('POST', '/api/dms', { userId: ada.user.id });
  const read = (messageId: number) => ada.call('POST', `/api/dms/${id}/read`, { messageId });
  const row = async () => (await ada.call<Conversation[]>('GET', '/api/dms')).find((one) => one.id === id);
  await read(0);
  const before = await row();
  const [bens, phone, laptop] = [await ben.openHub(), await ada.openHub(), await ada.openHub()];
  const shows = (lastMessage?: string) =>
    next(laptop, 'ConversationUpdated', (change) => change.lastMessage === lastMessage);
  const counts = (count: number) => next(laptop, 'DirectUnreadChanged', (change) => change.count === count);

  const arrived = next(phone, 'DirectMessageReceived');
  const shown = shows('oops my password');
  await bens.invoke('SendDirectMessage', id, 'oops my password', null, null);
  await shown;
  const { id: messageId } = await arrived;

  const isRead = counts(0);
  await read(messageId);
  await isRead;
  const isUnread = counts(1);
  await ada.call('POST', `/api/dms/${id}/unread`, { messageId });
  await isUnread;

  const isEdited = shows('never mind');
  await bens.invoke('EditDirectMessage', messageId, 'never mind');
  await isEdited;
  const isGone = Promise.all([shows(before?.lastMessage), counts(0)]);
  await bens.invoke('DeleteDirectMessage', id, messageId);
  await isGone;
  expect(await row()).toEqual(before);
});

test('a channel message that is read or deleted leaves no badge on any device, joined or not', async () => {
  const { channel } = await firstChannel(ben);
  const { id: channelId } = channel;
  await ada.call('POST', `/api/channels/${channelId}/read`, { messageId: 0 });
  const [bens, adas] = [await ben.openHub(), await ada.openHub()];
  const say = async (text: string) => {
    const heard = next(adas, 'ServerActivity');
    await bens.invoke('SendMessage', channelId, text, null, null);
    return (await heard).messageId;
  };
  const counts = (count: number) => next(adas, 'ChannelUnreadChanged', (change) => change.count === count);

  const first = await say('one');
  const second = await say('two');
  const oneLeft = counts(1);
  await bens.invoke('DeleteMessage', channelId, second);
  await oneLeft;
  const noneLeft = counts(0);
  await ada.call('POST', `/api/channels/${channelId}/read`, { messageId: first });
  await noneLeft;
  const { channels } = await ada.call<UnreadCounts>('GET', '/api/me/unread');
  expect(channels?.[channelId]).toBeUndefined();
});

test('a table’s new entry waits for everybody else until they look, whatever becomes of their line', async () => {
  const { channel } = await firstChannel(ben);
  const path = `/api/channels/${channel.id}`;
  const count = async (person: typeof ada) =>
    (await person.call<UnreadCounts>('GET', '/api/me/unread')).channels?.[channel.id] ?? 0;
  const look = () => ben.call('POST', `${path}/read`, { messageId: 0 });
  const columns = [{ id: randomUUID(), name: 'Title', type: 'text', options: [] }];
  await ada.call('PUT', `${path}/table/`, { enabled: true, maxRows: 5, columns });
  await look();
  const before = await count(ada);

  await ada.call('POST', `${path}/table/rows`, { schemaRevision: 1, cells: {} });
  expect([await count(ada), await count(ben)]).toEqual([before, 1]);
  await look();
  expect(await count(ben)).toBe(0);
});
