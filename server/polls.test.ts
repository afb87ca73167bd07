// @vitest-environment node
import { afterAll, expect, test } from 'vitest';
import type { Conversation, ScheduledMessage, Sticker } from '@/core/wire/records';
import { firstChannel, next, startServer } from './testServer';

const { app, signIn } = await startServer(afterAll);
const [ada, ben] = [await signIn('ada'), await signIn('ben')];
const [adaId, benId] = [ada.user.id, ben.user.id];
const { channel, server } = await firstChannel(ada);

async function bothHubs() {
  const hubs = [await ada.openHub(), await ben.openHub()] as const;
  for (const hub of hubs) await hub.invoke('JoinChannel', channel.id);
  return hubs;
}

test('votes, added options and edits reach everybody, until the poll ends', async () => {
  const [adaHub, benHub] = await bothHubs();
  const posted = next(benHub, 'MessageReceived');
  await adaHub.invoke('CreatePoll', channel.id, ' Supper? ', ['Soup', 'Tacos', 'Pie'], true, 60);
  const { poll } = await posted;
  if (!poll) throw new Error('No poll');
  const [soup, tacos, pie] = poll.options.map(({ id }) => id);
  const act = async (hub: typeof adaHub, method: string, ...args: unknown[]) => {
    const change = next(benHub, 'PollUpdated');
    await hub.invoke(method, poll.id, ...args);
    return (await change).poll;
  };
  const votes = ({ options }: typeof poll) => options.map(({ voterIds }) => voterIds);

  await act(benHub, 'VotePoll', soup);
  expect(votes(await act(adaHub, 'VotePoll', tacos))).toEqual([[benId], [adaId], []]);
  expect(votes(await act(benHub, 'VotePoll', tacos))).toEqual([[], [adaId, benId], []]);
  expect(await act(benHub, 'VotePoll', tacos)).toMatchObject({ totalVotes: 1 });

  await act(benHub, 'AddPollOption', 'Bread');
  // Ada's editor was open before Ben's option arrived, so leaving it out does not mean to remove it.
  const edited = await act(adaHub, 'EditPoll', 'Dinner?', false, [
    { id: pie, text: 'Pie' },
    { id: tacos, text: 'Tacos!' },
    { id: null, text: 'Ramen' },
  ]);
  expect(edited.question).toBe('Dinner?');
  expect(edited.options.map(({ text }) => text)).toEqual(['Pie', 'Tacos!', 'Ramen', 'Bread']);
  expect(votes(edited)).toEqual([[], [adaId], [], []]);

  await expect(benHub.invoke('AddPollOption', poll.id, 'Rice')).rejects.toThrow('Nobody can add');
  await expect(benHub.invoke('EndPoll', poll.id)).rejects.toThrow('Only its creator');
  await expect(benHub.invoke('VoteDirectPoll', poll.id, pie)).rejects.toThrow('does not exist');

  // Its time comes: the server says so by itself.
  const ending = next(benHub, 'PollUpdated', (change) => change.poll.closed);
  const kept = app.world.messages.in(channel.id).find((entry) => entry.poll?.id === poll.id)?.poll;
  if (kept) kept.closesAt = new Date().toISOString();
  await ending;
  await expect(benHub.invoke('VotePoll', poll.id, pie)).rejects.toThrow('has ended');
  await expect(benHub.invoke('CreatePoll', channel.id, 'One?', ['Yes'], false, null)).rejects.toThrow(
    'least 2',
  );
});

test('scheduled messages are posted at their time, and a refused one gives its text back', async () => {
  const [adaHub, benHub] = await bothHubs();
  const { id: conversationId } = await ada.call<Conversation>('POST', '/api/dms', { userId: benId });
  const soon = () => new Date(Date.now() + 300).toISOString();
  const list = (query: string) => ben.call<ScheduledMessage[]>('GET', `/api/me/scheduled?${query}`);

  const posted = next(adaHub, 'DirectMessageReceived');
  const sent = next(benHub, 'ScheduledSent');
  await ben.call('POST', '/api/me/scheduled', { conversationId, content: 'Later!', sendAt: soon() });
  const [waiting] = await list(`conversationId=${conversationId}`);
  expect(waiting).toMatchObject({ content: 'Later!' });
  await expect(ada.call('DELETE', `/api/me/scheduled/${waiting?.id}`)).rejects.toThrow('does not exist');
  expect([await posted, await sent]).toMatchObject([
    { content: 'Later!', authorId: benId },
    { id: waiting?.id },
  ]);
  expect(await list(`conversationId=${conversationId}`)).toEqual([]);

  const failed = next(benHub, 'ScheduledFailed');
  await ben.call('POST', '/api/me/scheduled', { channelId: channel.id, content: 'Never', sendAt: soon() });
  for (const role of app.world.roles.values()) if (role.serverId === server.id) role.permissions = 1;
  expect(await failed).toMatchObject({ error: 'You can’t send messages here.' });
  expect(await list(`channelId=${channel.id}`)).toMatchObject([
    { content: 'Never', error: expect.any(String) },
  ]);

  await expect(
    ben.call('POST', '/api/me/scheduled', { conversationId, content: 'Past', sendAt: '2020-01-01T00:00Z' }),
  ).rejects.toThrow('still to come');
});

test('stickers need the right, and belong to whoever added them', async () => {
  const path = `/api/servers/${server.id}/stickers`;
  const [first, second] = await ben.call<Sticker[]>('GET', path);
  const copy = { name: 'Copy', url: first?.url, type: 'image/png' };
  await expect(ben.call('POST', path, copy)).rejects.toThrow('not allowed');
  await expect(ada.call('POST', path, { ...copy, url: 'https://elsewhere.example/x.png' })).rejects.toThrow(
    'uploaded image',
  );
  await ada.call('POST', path, copy);
  await expect(ben.call('DELETE', `/api/stickers/${second?.id}`)).rejects.toThrow('not allowed');
  await ben.call('DELETE', `/api/stickers/${first?.id}`);
  expect((await ada.call<Sticker[]>('GET', path)).at(-1)).toMatchObject({ name: 'Copy', createdById: adaId });
});
