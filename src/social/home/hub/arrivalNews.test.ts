/*
 * Checks arrivalNews by laying one change at a time over a shared starting state and comparing the
 * text that comes back, or null for no news.
 */
import { expect, test } from 'vitest';
import type { PersonSummary } from '@/core/wire/people';
import type { Conversation } from '@/core/wire/social';
import { arrivalNews, type Surroundings } from './arrivalNews';

const person = (id: string) => ({ id, displayName: id }) as PersonSummary;
/**
 * lastAt stays '1' unless a row changes it, which is how a row says that no new message came.
 */
const conversation = (id: string, change: Partial<Conversation> = {}) =>
  ({ id, user: person(id), lastAt: '1', ...change }) as Conversation;
/**
 * Ben's count rises from none to 1 and his lastAt moves from '1' to '2'; the news needs both.
 * Ada's 2 were there before.
 */
const bensNew = (change: Partial<Conversation> = {}) => ({
  unread: { Ada: 2, Ben: 1 },
  conversations: [conversation('Ada'), conversation('Ben', { lastAt: '2', ...change })],
});

/**
 * Cleo is online but no friend, and Ben is a friend but not online, so a row can change one of the
 * two alone.
 */
const before: Surroundings = {
  friends: [person('Ada'), person('Ben')],
  conversations: [conversation('Ada'), conversation('Ben')],
  unread: { Ada: 2 },
  online: new Set(['Ada', 'Cleo']),
};

test.each<[string, Partial<Surroundings>, string | null]>([
  ['nothing', {}, null],
  ['a message, though an older one of somebody else waits', bensNew(), '💬 Ben sent you a message'],
  ['a missed call', bensNew({ lastIsMissedCall: true }), '📞 You missed a call from Ben'],
  ['an old message marked unread on another device', { unread: { Ada: 2, Ben: 1 } }, null],
  ['messages that were read', { unread: {} }, null],
  ['a friend who comes', { online: new Set(['Ada', 'Ben']) }, '👋 Ben is online'],
  ['a stranger who comes', { online: new Set(['Ada', 'Cleo', 'Dan']) }, null],
  ['somebody around who becomes a friend', { friends: [...before.friends, person('Cleo')] }, null],
])('greets after %s', (_, change, news) => {
  expect(arrivalNews(before, { ...before, ...change })?.text ?? null).toBe(news);
});
