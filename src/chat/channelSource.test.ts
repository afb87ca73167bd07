/*
 * Checks how the channel source treats a refusal that arrives as a `sendNotice` in the store while
 * the hub call itself resolves. Actions in the first table must reject with the text of the
 * notice. Those in the second run just before a message and must take the refusal upon themselves,
 * so that the message still goes through.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { useChatStore } from '@/core/chat/chatStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { channelSource } from './channelSource';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

beforeAll(() => fakeHub.start());

const { edit, remove, react, pin, deliver, pollActions } = channelSource('plans');
const refuse = () =>
  useChatStore.setState({ sendNotice: { channelId: 'plans', text: 'Slow down.', at: Date.now() } });

test.each([
  ['a change to a message', () => edit(1, 'Soup')],
  ['a removal', () => remove(1)],
  ['a new option of a poll', () => pollActions.addOption('p', 'Soup')],
  ['a change to a poll', () => pollActions.edit?.('p', 'Soup?', false, [])],
])('%s that is refused by an event alone is no success', async (_, act) => {
  fakeHub.answer = refuse;
  await expect(act()).rejects.toThrow('Slow down.');
});

test.each([
  ['vote', () => pollActions.vote('p', 'soup')],
  ['end of a poll', () => pollActions.end('p')],
  ['reaction', () => react(1, '🍲', false)],
  ['pin', () => pin(1, true)],
])('a message is sent once, though the %s before it is refused', async (_, act) => {
  const answers: (() => void)[] = [];
  fakeHub.answer = () => new Promise<void>((resolve) => answers.push(resolve));
  const before = Promise.resolve(act()).catch(() => undefined);
  const sending = deliver('Soup', null, null);
  // Both calls are under way by now. The notice goes to the oldest one for the channel, which is
  // the action and not the message.
  refuse();
  answers[0]?.();
  await before;
  // Just two calls get an answer: a message sent a second time would stay pending, and `sending`
  // would never settle.
  answers[1]?.();
  await sending;
});
