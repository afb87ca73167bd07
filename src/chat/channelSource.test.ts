import { beforeAll, expect, test, vi } from 'vitest';
import { useChatStore } from '@/core/chat/chatStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { channelSource } from './channelSource';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

beforeAll(() => fakeHub.start());

const { edit, remove, pollActions } = channelSource('plans');
test.each([
  ['a change to a message', () => edit(1, 'Soup')],
  ['a removal', () => remove(1)],
  ['a new option of a poll', () => pollActions.addOption('p', 'Soup')],
  ['a change to a poll', () => pollActions.edit?.('p', 'Soup?', false, [])],
])('%s that is refused by an event alone is no success', async (_, act) => {
  fakeHub.answer = () => {
    useChatStore.setState({ sendNotice: { channelId: 'plans', text: 'Slow down.', at: Date.now() } });
  };
  await expect(act()).rejects.toThrow('Slow down.');
});
