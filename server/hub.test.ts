// @vitest-environment node
import { setTimeout } from 'node:timers/promises';
import { afterAll, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import type { UnreadCounts } from '@/core/wire/account';
import type { ChatMessage } from '@/core/wire/messages';
import type { Conversation, DirectMessage } from '@/core/wire/social';
import { firstChannel, next, startServer } from './testServer';

/**
 * One server serves the whole file, so messages and accounts of one test are still there in the
 * next.
 */
const { base, request, signIn } = await startServer(afterAll);
const [ada, ben, dan] = [await signIn('ada'), await signIn('ben'), await signIn('dan')];

test('two people talk in a channel', async () => {
  const { channel, server } = await firstChannel(ada);
  const [adaHub, benHub] = [await ada.openHub(), await ben.openHub()];
  await adaHub.invoke('JoinChannel', channel.id);

  // The listeners have to be there before the message is sent, or the events could pass unheard.
  // Ben has not joined the channel and is told of activity, without the content.
  const [echo, elsewhere] = [next(adaHub, 'MessageReceived'), next(benHub, 'ServerActivity')];
  await adaHub.invoke('SendMessage', channel.id, 'Soup?', null, null);
  const message = await echo;
  expect(message).toMatchObject({ content: 'Soup?', authorId: ada.user.id, channelId: channel.id });
  expect(await elsewhere).toEqual({ serverId: server.id, channelId: channel.id, messageId: message.id });

  await benHub.invoke('JoinChannel', channel.id);
  // Now the message is Ben's answer, and the reaction is reported to Ada because she wrote what he
  // reacts to.
  const [reply, notice] = [next(adaHub, 'MessageReceived'), next(adaHub, 'MessageReactionNotification')];
  await benHub.invoke('SendMessage', channel.id, 'Yes!', null, message.id);
  expect(await reply).toMatchObject({ replyToId: message.id, replyToAuthor: 'Ada', replyToContent: 'Soup?' });
  await benHub.invoke('AddReaction', message.id, '🍲');
  expect(await notice).toMatchObject({ reactorName: 'Ben', emoji: '🍲', preview: 'Soup?' });

  const page = await ada.call<ChatMessage[]>('GET', `/api/channels/${channel.id}/messages`);
  // This test wrote two messages, so the full page also holds older ones. The newest stands last,
  // which puts the question at -2.
  expect(page).toHaveLength(50);
  expect(page.at(-2)).toMatchObject({ replyCount: 1, reactions: [{ emoji: '🍲', userIds: [ben.user.id] }] });

  // Ada's own message does not count as unread, Ben's reply does. Once the channel is read, its
  // entry is gone rather than 0.
  const unread = async () => (await ada.call<UnreadCounts>('GET', '/api/me/unread')).channels?.[channel.id];
  expect(await unread()).toBe(1);
  await ada.call('POST', `/api/channels/${channel.id}/read`, { messageId: 0 });
  expect(await unread()).toBeUndefined();

  // A refusal fails the call and is told as an event, for callers that do not wait.
  const refusal = next(benHub, 'MessageRejected');
  await expect(benHub.invoke('EditMessage', message.id, 'No')).rejects.toThrow('only your own');
  expect(await refusal).toMatchObject({ channelId: channel.id });
});

test('a direct message reaches both people and nobody else', async () => {
  const { id } = await ada.call<Conversation>('POST', '/api/dms', { userId: ben.user.id });
  // Whoever of the two opens the conversation gets the same one.
  expect(await ben.call('POST', '/api/dms', { userId: ada.user.id })).toMatchObject({ id });
  const hubs = [await ada.openHub(), await ben.openHub(), await dan.openHub()] as const;
  // Collects what Dan should never hear. It is looked at last, after both others have their
  // message and Dan's own calls have been answered.
  const overheard: DirectMessage[] = [];
  hubs[2].on('DirectMessageReceived', (message) => overheard.push(message));
  const both = [next(hubs[0], 'DirectMessageReceived'), next(hubs[1], 'DirectMessageReceived')];
  await hubs[0].invoke('SendDirectMessage', id, 'Psst', null, null);
  for (const message of await Promise.all(both)) {
    expect(message).toMatchObject({ content: 'Psst', conversationId: id });
  }
  // Dan is told what he would hear of a conversation that is not there, so the answer does not
  // give away that it exists.
  await expect(hubs[2].invoke('SendDirectMessage', id, 'Hi', null, null)).rejects.toThrow('does not exist');
  await expect(dan.call('GET', `/api/dms/${id}/messages`)).rejects.toThrow('does not exist');
  expect(overheard).toEqual([]);
});

test('presence follows connections, status and absence', async () => {
  const adaHub = await ada.openHub();
  // The events carry lists of ids, so each wait is for a list with Ben in it, or without him at
  // the end, and passes over changes of other people.
  const has = (ids: string[]) => ids.includes(ben.user.id);
  const arrives = next(adaHub, 'PresenceChanged', has);
  const benHub = await ben.openHub();
  await arrives;
  const away = next(adaHub, 'AwayChanged', has);
  await benHub.invoke('SetAway', true);
  await away;
  const busy = next(adaHub, 'DndChanged', has);
  await benHub.invoke('SetStatus', 'dnd');
  await busy;
  const leaves = next(adaHub, 'PresenceChanged', (ids) => !has(ids));
  await benHub.stop();
  await leaves;
});

// A row holds the title, the records to send and a part of the expected error. Where there are two
// records, the first is a valid handshake, so that the second is what fails.
test.each([
  ['a handshake for another protocol', ['{"protocol":"messagepack","version":1}'], 'Only the JSON protocol'],
  ['text that is not JSON', ['{"protocol":"json","version":1}', '{"type":'], 'not valid JSON'],
  ['an unknown kind of record', ['{"protocol":"json","version":1}', '{"type":99}'], 'unknown'],
  [
    'arguments that are no list',
    ['{"protocol":"json","version":1}', '{"type":1,"target":"Typing"}'],
    'incomplete',
  ],
])('a broken client is told why it is cut off: %s', async (_, records, error) => {
  const { connectionToken } = await ada.call<Negotiated>('POST', '/hubs/chat/negotiate');
  // A bare socket, since the records have to go out broken exactly as written.
  const socket = new WebSocket(hubAddress(ada, connectionToken));
  const heard: string[] = [];
  socket.on('message', (data) => heard.push(data.toString()));
  socket.on('open', () => {
    // The character 1E ends a record in this protocol; without it the server would go on waiting
    // for the rest.
    for (const record of records) socket.send(`${record}\u001e`);
  });
  await new Promise((resolve) => socket.on('close', resolve));
  // The reason has to be the last thing heard before the socket closes. The call after it shows
  // that the server still answers the same person.
  expect(heard.at(-1)).toContain(error);
  expect(await ada.call('GET', '/api/me')).toMatchObject({ userName: 'ada' });
});

interface Negotiated {
  connectionId: string;
  connectionToken: string;
}

/**
 * Replacing the first "http" turns http into ws and https into wss.
 */
const hubAddress = ({ accessToken }: { accessToken: string }, connectionToken: string) =>
  `${base.replace('http', 'ws')}/hubs/chat?id=${connectionToken}&access_token=${accessToken}`;

/**
 * Resolves in either case: with "open", or with the error message, which names the HTTP status
 * when the server refuses the upgrade.
 */
const opened = (address: string) =>
  new Promise<string>((resolve) => {
    const socket = new WebSocket(address);
    socket.on('error', ({ message }) => resolve(message));
    socket.on('open', () => {
      socket.close();
      resolve('open');
    });
  });

test('a record that comes letter by letter holds up nobody', async () => {
  const { connectionToken } = await ada.call<Negotiated>('POST', '/hubs/chat/negotiate');
  const socket = new WebSocket(hubAddress(ada, connectionToken));
  await new Promise((resolve) => socket.on('open', resolve));
  socket.send('{"protocol":"json","version":1}\u001e');
  // Begins a record of 900,000 letters and leaves it open; the loop adds 20,000 more, a message
  // for each.
  socket.send(`{"type":6,"x":"${'x'.repeat(900_000)}`);
  for (let n = 0; n < 20_000; n++) socket.send('x');
  const startedAt = performance.now();
  // Ben's request measures whether the server is still free for others while it takes in Ada's
  // letters.
  await ben.call('GET', '/api/me');
  // It was half a minute when every letter had the whole record searched.
  expect(performance.now() - startedAt).toBeLessThan(3000);
  // Closes the long record and adds a call. Its answer shows that the pieces were put together
  // properly and the connection survived.
  socket.send('"}\u001e{"type":1,"invocationId":"1","target":"GetActiveCall","arguments":[]}\u001e');
  const answer = await new Promise<string>((resolve) =>
    socket.on('message', (data) => data.toString().includes('"invocationId":"1"') && resolve('answered')),
  );
  expect(answer).toBe('answered');
  socket.close();
});

test('whoever writes like a machine has to pause, and others go on', async () => {
  const { channel } = await firstChannel(dan);
  const [danHub, benHub] = [await dan.openHub(), await ben.openHub()];
  // All 300 are sent without waiting for an answer, so they arrive as one burst.
  const posts = Array.from({ length: 300 }, () =>
    danHub.invoke('SendMessage', channel.id, 'Spam', null, null),
  );
  // Refusals are expected here, and Promise.all would stop at the first of them.
  const outcomes = await Promise.allSettled(posts);
  expect(outcomes.filter(({ status }) => status === 'fulfilled').length).toBeLessThan(130);
  expect(outcomes.at(-1)).toMatchObject({
    reason: { message: expect.stringContaining('Try again in a moment') },
  });
  await benHub.invoke('SendMessage', channel.id, 'Still here', null, null);
});

test('a forwarded message names whoever wrote it, and nobody for words that are not theirs', async () => {
  const { channel } = await firstChannel(ada);
  const { id: dm } = await ada.call<Conversation>('POST', '/api/dms', { userId: ben.user.id });
  const [adaHub, benHub, danHub] = [await ada.openHub(), await ben.openHub(), await dan.openHub()];
  const written = next(adaHub, 'DirectMessageReceived');
  await adaHub.invoke('SendDirectMessage', dm, 'I hate soup', null, null);
  const { id } = await written;
  // Ben claims that the words are Ada's and returns the name the server made of it. Without an
  // original the last argument is left out altogether.
  const forward = async (content: string, ...original: number[]) => {
    const copy = next(benHub, 'MessageReceived', (message) => message.content === content);
    await benHub.invoke('ForwardToChannel', channel.id, content, null, 'Ada', ...original);
    return (await copy).forwardedFromName;
  };
  // The name stays if the original is given and says the same. Other words, or no original to
  // compare with, lose it.
  expect(await forward('I hate soup', id)).toBe('Ada');
  expect(await forward('I love soup', id)).toBeNull();
  expect(await forward('I hate soup')).toBeNull();
  const asked = next(adaHub, 'DirectMessageReceived');
  // A poll is compared by its question.
  await adaHub.invoke('CreateDirectPoll', dm, 'Soup or stew?', ['Soup', 'Stew'], false, null);
  expect(await forward('Soup or stew?', (await asked).id)).toBe('Ada');
  // Who may not read the original can't find out whether it says so.
  await expect(danHub.invoke('ForwardToChannel', channel.id, 'I hate soup', null, 'Ada', id)).rejects.toThrow(
    'does not exist',
  );
});

test('the hub refuses people without a session', async () => {
  expect((await request('POST', '/hubs/chat/negotiate')).status).toBe(401);
  expect(await opened(hubAddress({ accessToken: 'x.1.y' }, 'z'))).toContain('401');
});

test('a negotiated connection opens once, with its secret, for the one who asked', async () => {
  const { connectionId, connectionToken } = await ada.call<Negotiated>('POST', '/hubs/chat/negotiate');
  // The id is not the secret, so it opens nothing.
  expect(await opened(hubAddress(ada, connectionId))).toContain('404');
  // Ben's attempt with Ada's token fails and does not use it up, as the next line still opens with
  // it. After that it is spent.
  expect(await opened(hubAddress(ben, connectionToken))).toContain('404');
  expect(await opened(hubAddress(ada, connectionToken))).toBe('open');
  expect(await opened(hubAddress(ada, connectionToken))).toContain('404');
});

test('whoever sends more than the slow line of others can take has to wait, and the others do not', async () => {
  const { channel } = await firstChannel(ada);
  const cleo = await signIn('cleo');
  const [adaHub, cleoHub] = [await ada.openHub(), await cleo.openHub()];
  // Five of these are about 2.45 million letters. The calls fail, but what was sent still counts
  // towards the limit.
  const sdp = 'x'.repeat(490_000);
  const signal = () => cleoHub.invoke('Signal', 'somebody', { description: { type: 'offer', sdp } });
  for (let n = 0; n < 4; n++) await expect(signal()).rejects.toThrow('not in that voice channel');
  // This one is still read, and what comes after it has to wait.
  await expect(signal()).rejects.toThrow('not in that voice channel');
  // The catch turns the late refusal into a value, so that it can win the race below and is not
  // left unhandled if it comes after the test.
  const answer = signal().catch(() => 'answered');
  // Half a second without an answer counts as waiting; Ada's message then goes through in the
  // meantime.
  await expect(Promise.race([answer, setTimeout(500, 'kept waiting')])).resolves.toBe('kept waiting');
  await adaHub.invoke('SendMessage', channel.id, 'Not waiting', null, null);
});
