// @vitest-environment node
import { afterAll, expect, test } from 'vitest';
import type { ScheduledMessage } from '@/core/wire/messages';
import type { Conversation } from '@/core/wire/social';
import { firstChannel, next, startServer } from './testServer';

const { app, signIn } = await startServer(afterAll);

test('scheduled messages are posted at their time, and a refused one gives its text back', async () => {
  const [ada, ben] = [await signIn('ada'), await signIn('ben')];
  const [adaHub, benHub] = [await ada.openHub(), await ben.openHub()];
  const { channel, server } = await firstChannel(ada);
  const { id: conversationId } = await ada.call<Conversation>('POST', '/api/dms', { userId: ben.user.id });
  // A function, so that each message counts its 300 ms from its own request. That leaves time to
  // list the message and try to delete it before it is due.
  const soon = () => new Date(Date.now() + 300).toISOString();
  const list = (query: string) => ben.call<ScheduledMessage[]>('GET', `/api/me/scheduled?${query}`);

  // Listening starts before the message is scheduled, so neither event can slip by unheard.
  const posted = next(adaHub, 'DirectMessageReceived');
  const sent = next(benHub, 'ScheduledSent');
  await ben.call('POST', '/api/me/scheduled', { conversationId, content: 'Later!', sendAt: soon() });
  const [waiting] = await list(`conversationId=${conversationId}`);
  expect(waiting).toMatchObject({ content: 'Later!' });
  // To Ada, Ben's waiting message does not exist: she is not told that it belongs to someone else.
  await expect(ada.call('DELETE', `/api/me/scheduled/${waiting?.id}`)).rejects.toThrow('does not exist');
  expect([await posted, await sent]).toMatchObject([
    { content: 'Later!', authorId: ben.user.id },
    { id: waiting?.id },
  ]);
  // Once sent, a message is no longer on the list.
  expect(await list(`conversationId=${conversationId}`)).toEqual([]);

  const failed = next(benHub, 'ScheduledFailed');
  await ben.call('POST', '/api/me/scheduled', { channelId: channel.id, content: 'Never', sendAt: soon() });
  // Takes the right to send away after the message was accepted, which shows that rights are
  // checked again when it is due.
  for (const role of app.world.roles.values()) if (role.serverId === server.id) role.permissions = 1;
  expect(await failed).toMatchObject({ error: 'You can’t send messages here.' });
  // A message that failed stays on the list with its text and the reason.
  expect(await list(`channelId=${channel.id}`)).toMatchObject([
    { content: 'Never', error: expect.any(String) },
  ]);

  // A time in the past is refused at once, not posted late.
  await expect(
    ben.call('POST', '/api/me/scheduled', { conversationId, content: 'Past', sendAt: '2020-01-01T00:00Z' }),
  ).rejects.toThrow('still to come');
});
