/*
 * Checks the rules by which messages are grouped, dated, drawn, filtered and measured, mostly by
 * calling functions with tables of input and expected output. Only the tests of message text
 * render anything, since they compare what a reader sees with the mentions and links in the DOM.
 * In the height test one `RowHeights` carries its state from line to line, so the order of its
 * steps matters.
 */
import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { MessageRecord } from '@/core/wire/messages';
import type { ServerMember } from '@/core/wire/servers';
import { formatBytes } from '../composer/formatBytes';
import { extractUrls } from '../text/links';
import { peopleByName } from './chatPerson';
import { countDeals, dealTabs, passesFilter } from './dealKinds';
import { daySeparatorLabel, shouldGroupMessages } from './grouping';
import { RowHeights } from './list/rowHeights';
import { linkifyText, linkText } from './messageText';
import { reactionTooltip } from './reactionTooltip';
import { repliedWords } from './repliedWords';

const member = (id: string, displayName: string) =>
  ({ id, userName: id, displayName, avatarUrl: null, accentColor: null }) as ServerMember;
const people = new Map(
  ['Ann', 'Bob', 'Cid', 'Dot', 'Eve'].map((name) => [name.toLowerCase(), member(name.toLowerCase(), name)]),
);

test.each([
  ['300 s apart', {}, 300, true],
  ['301 s apart', {}, 301, false],
  ['earlier than the one before', {}, -1, false],
  ['by another', { authorId: 'bob' }, 5, false],
  ['a reply', { replyToId: 4 }, 5, false],
  ['told by the system', { systemType: 'pin' }, 5, false],
])('a message %s is grouped: %s', (_name, change, seconds, grouped) => {
  const first = { authorId: 'ann', createdAt: '2026-12-24T10:00:00Z', systemType: null, replyToId: null };
  // At 300 seconds the second message is stamped 10:05:00 and still joins the first; one second
  // more parts them.
  const createdAt = new Date(Date.parse(first.createdAt) + seconds * 1000).toISOString();
  // `change` is spread last, so that it can override the author and the other fields taken from
  // `first`.
  expect(shouldGroupMessages(first, { ...first, createdAt, ...change }, false)).toBe(grouped);
  expect(shouldGroupMessages(first, { ...first, createdAt, ...change }, true)).toBe(false);
});

test('days are named, also over a change of the clocks', () => {
  // Months count from 0, so this is 30 March. Where clocks go forward on 29 March, that day's
  // midnight and the next are 23 hours apart, and dividing by 24 hours would give no whole day
  // between them.
  const now = new Date(2026, 2, 30, 0, 5);
  expect(daySeparatorLabel(new Date(2026, 2, 30, 0, 1), now)).toBe('Today');
  expect(daySeparatorLabel(new Date(2026, 2, 29, 0, 1), now)).toBe('Yesterday');
  expect(daySeparatorLabel(new Date(2026, 2, 28, 23, 59), now)).toContain('2026');
});

// Ids missing from `people` are counted but not named: 'gone' and 'bob' give one name and 1 other.
// At most three are named, the reader's own id as 'You'.
test.each([
  [[], ''],
  [['ann'], 'You'],
  [['gone', 'bob'], 'Bob and 1 other'],
  [['gone', 'left'], '2 people'],
  [['ann', 'bob', 'cid'], 'You, Bob and Cid'],
  [['ann', 'bob', 'cid', 'dot'], 'You, Bob, Cid and 1 other'],
  [['ann', 'bob', 'cid', 'dot', 'eve'], 'You, Bob, Cid and 2 others'],
])('%j reacted: %s', (ids, text) => {
  expect(reactionTooltip(ids, people, 'ann')).toBe(text);
});

// Units go by 1024: 1_572_864 / 1024 / 1024 is 1.5. There is no step to gigabytes, so 2 ** 30
// stays in MB.
test.each([
  [1023, '1023 B'],
  [1024, '1 KB'],
  [1_572_864, '1.5 MB'],
  [2 ** 30, '1024.0 MB'],
])('%i bytes are %s', (bytes, text) => {
  expect(formatBytes(bytes)).toBe(text);
});

test.each([
  ['hi @BOB :)', 'hi @Bob 🙂', ['@Bob'], []],
  [
    '@ann and @everyone, not @nobody',
    '@Ann and @everyone, not @nobody',
    ['@Ann', '@everyone', '@nobody'],
    [],
  ],
  ['@night choir and @night, sing', '@night choir and @night, sing', ['@night choir', '@night'], []],
  ['see https://x.example/a_b_c.', 'see https://x.example/a_b_c.', [], ['https://x.example/a_b_c']],
  [
    '**https://x.example/*a*_(b)** _and https://x.example/c_(d)_',
    'https://x.example/*a*_(b) and https://x.example/c_(d)',
    [],
    ['https://x.example/*a*_(b)', 'https://x.example/c_(d)'],
  ],
  ['`curl https://x.example`', 'curl https://x.example', [], []],
  [
    '<img src=x onerror=alert(1)> javascript:alert(1)',
    '<img src=x onerror=alert(1)> javascript:alert(1)',
    [],
    [],
  ],
])('draws %s', (text, shown, mentions, links) => {
  const roles = [{ name: 'Night choir', userIds: [] }];
  const { container } = render(<div>{linkifyText(text, ['ann'], peopleByName(people), roles)}</div>);
  expect(container.textContent).toBe(shown);
  expect([...container.querySelectorAll('[class*="mention"]')].map((one) => one.textContent)).toEqual(
    mentions,
  );
  // Underscores, asterisks and paired brackets belong to an address; the full stop or closing mark
  // after it does not.
  expect([...container.querySelectorAll('a')].map((one) => one.getAttribute('href'))).toEqual(links);
  expect(container.querySelector('img')).toBeNull();
});

test('a spoiler covers its links with its words, and nothing tells of them', () => {
  const text = '||the butler did it https://x.example/x||, see https://x.example/y||https://x.example/z||';
  const { container } = render(<div>{linkText(text)}</div>);
  // What is covered carries `inert`, so the text left after removing it is what can be read before
  // a spoiler is opened.
  for (const hidden of container.querySelectorAll('[inert]')) hidden.remove();
  expect(container.textContent).toBe(', see https://x.example/y');
  expect(extractUrls(text)).toEqual(['https://x.example/y']);
});

test('deals are sorted into tabs, and people are heard in all of them', () => {
  const messages = [
    { embed: null },
    ...['loot', 'game', 'game', 'news'].map((category) => ({ embed: { category } })),
  ];
  // 'news' is counted among the messages but gets no tab.
  expect(dealTabs(countDeals(messages)).map(({ key, count }) => [key, count])).toEqual([
    ['game', 2],
    ['loot', 1],
  ]);
  // The two games, and the message without an embed.
  expect(messages.filter((message) => passesFilter(message, 'game'))).toHaveLength(3);
});

test('a reply follows what becomes of the message that it answers', () => {
  const original = { id: 5, content: 'Old', editedAt: null } as MessageRecord;
  const reply = { id: 9, replyToId: 5, replyToAuthor: 'Ada', replyToContent: 'Old' } as MessageRecord;
  const earlier = { id: 3 } as MessageRecord;
  const edited = { ...original, content: 'New', editedAt: '2026-01-01T00:00:00Z' };
  // Message 5 is loaded, so its own words count. Below, message 3 shows that the list reaches back
  // past 5, so its absence means that it was deleted.
  expect(repliedWords(reply, [original, reply], false)).toBe('Old');
  expect(repliedWords(reply, [edited, reply], false)).toBe('New');
  expect(repliedWords(reply, [earlier, reply], false)).toBeNull();
  expect(repliedWords(reply, [reply], true)).toBeNull();
  // With the reply alone loaded and older messages still to come, 5 may yet exist, so the words
  // kept in the reply are used.
  expect(repliedWords(reply, [reply], false)).toBe('Old');
});

test('rows fill the space around a place by their measured heights', () => {
  const rows = Array.from({ length: 1000 }, (_, id) => ({ id }));
  const heights = new RowHeights();
  for (const { id } of rows) heights.set(id, 10);
  // Ten rows of 10 cover the 95 above, so 500 - 10 = 490. Eleven cover the 101 below, and `end` is
  // exclusive, so 511.
  expect(heights.around(rows, 500, 95, 101)).toEqual({ start: 490, end: 511 });
  expect(heights.around(rows, 3, 95, 0)).toEqual({ start: 0, end: 3 });
  // 55 down from the top of row 100 lies in the sixth row, 105.
  expect(heights.at(rows, { start: 100, end: 200 }, 55)).toBe(105);

  // Sums are carried on from one to the next, over every kind of change.
  const sum = (end: number, of = rows) => heights.sum(of, { start: 0, end });
  expect([sum(500), sum(510), sum(490), sum(499)]).toEqual([5000, 5100, 4900, 4990]);
  // Row 3 grows by 15, so 4990 becomes 5005. Both lists below lack that row, and 499 rows of 10
  // give 4990 again.
  heights.set(3, 25);
  expect(sum(499)).toBe(5005);
  expect(sum(499, rows.toSpliced(3, 1))).toBe(4990);
  expect(sum(499, rows.slice(100))).toBe(4990);
});
