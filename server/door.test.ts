// @vitest-environment node
import { expect, test } from 'vitest';
import { bodies, chatCalls, queries } from '@/core/wire/input';
import { admitArguments, admitTo } from './door';

const file = { url: '/api/uploads/a.png', name: 'a.png', type: 'image/png', size: 1 };
const column = { id: '00000000-0000-4000-8000-000000000000', name: 'Title', type: 'text', options: [] };
const table = { enabled: true, maxRows: 5, columns: [column] };
/** As it comes out of JSON: with a field of that name, not with another prototype. */
const hostile = JSON.parse('{"__proto__": {"role": "Owner"}, "constructor": 1}');

/**
 * The last null is what `SendMessage` makes of a fourth argument that was not given, so the
 * expected lists need it too.
 */
const send = (attachment: unknown) => ['general', 'Hi', attachment, null];

// A string in the last column is part of the refusal; anything else is the value that has to come
// out. Unknown fields such as `role` vanish without a refusal, while a known field with a bad
// value refuses the whole input. An endpoint without a shape gives undefined, whatever was sent.
test.each<[string, unknown, unknown]>([
  ['updateProfile', { mood: 'x', role: 'Owner', id: 'me', displayName: ' Ada ' }, { displayName: 'Ada' }],
  ['updateProfile', hostile, {}],
  ['updateProfile', { displayName: { toString: 1 } }, 'Display name must be text.'],
  ['updateProfile', { avatarUrl: 'https://elsewhere.example/a.png' }, 'uploaded here'],
  ['updateProfile', { badgeIcon: 'https://elsewhere.example/a.png' }, 'uploaded here'],
  ['updateProfile', { email: 'none' }, 'valid e-mail address'],
  ['updateProfile', { email: ' ' }, { email: null }],
  ['login', { userName: 'ada' }, 'Password must be text.'],
  ['setMuted', { ids: { 0: 'a', length: 1 } }, 'must be a list'],
  ['setMuted', { ids: ['a', ['b']] }, 'must be text'],
  ['markChannelRead', { messageId: '7' }, 'whole number'],
  ['markChannelRead', { messageId: Number.POSITIVE_INFINITY }, 'whole number'],
  ['configureChannelTable', { ...table, columns: [[]] }, 'Column id must be text.'],
  ['configureChannelTable', { ...table, columns: [null] }, 'can’t be read'],
  ['configureChannelTable', { ...table, columns: [column, column] }, 'the same id'],
  ['configureChannelTable', { ...table, columns: [{ ...column, more: { deep: 1 } }], rows: [1] }, table],
  ['configureChannelTable', { ...table, columns: [{ ...column, type: 'select' }] }, '“Title” needs at least'],
  ['addTableRow', { cells: { ...hostile, a: 'b' } }, { cells: { a: 'b' } }],
  ['updateWatchEntry', { watchedEpisodes: [{ season: 1, episode: -1 }] }, 'Episode must be a whole number'],
  ['startEvent', { anything: 1 }, undefined],
])('%s takes %j for what it is', (endpoint, given, expected) => {
  // It stays a function because `toThrow` has to make the call itself; a refusal thrown earlier
  // would end the test.
  const admitted = () => admitTo(bodies, endpoint, given);
  if (typeof expected === 'string') expect(admitted).toThrow(expected);
  else expect(admitted()).toEqual(expected);
});

// Arguments are matched to shapes by position: 'more' at the end is dropped, and missing ones are
// still checked, which turns them into null here. Dropping also works inside lists and objects, as
// with `voterIds`. Artwork from elsewhere is left out and the song still passes, unlike an avatar
// from elsewhere, which is refused.
test.each<[string, unknown[], unknown]>([
  [
    'SendMessage',
    [...send({ ...file, spoiler: true, owner: { id: 1 } }), 'more'],
    send({ ...file, spoiler: true }),
  ],
  ['SendMessage', ['general', 'Hi'], send(null)],
  ['SendMessage', send([file]), 'Attachment address must be text.'],
  ['SendMessage', send('a.png'), 'can’t be read'],
  ['SendMessage', send({ ...file, url: 'javascript:alert(1)' }), 'not a usable address'],
  ['SendMessage', send({ ...file, url: '//elsewhere.example' }), 'not a usable address'],
  ['SendMessage', send({ ...file, type: 'application/velmora.buzz' }), 'can’t be attached'],
  ['SendMessage', [{ id: 'general' }, 'Hi'], 'Place must be text.'],
  ['SendDirectMessage', ['ben', ['Hi']], 'The message must be text.'],
  [
    'EditPoll',
    ['poll', 'Soup?', true, [{ id: null, text: 'Yes', voterIds: ['ada'] }]],
    ['poll', 'Soup?', true, [{ id: null, text: 'Yes' }]],
  ],
  ['EditPoll', ['poll', 'Soup?', true, [null]], 'can’t be read'],
  [
    'SetSpotifyActivity',
    [{ title: 'Song', artist: '', artwork: 'https://elsewhere.example/a.png' }],
    [{ title: 'Song' }],
  ],
  ['SetActivitySharing', [[]], 'Sharing must be true or false.'],
  ['RequestPresence', ['more'], []],
])('the hub’s %s takes %j for what it is', (method, given, expected) => {
  const admitted = () => admitArguments(chatCalls, method, given);
  // `toThrow` looks for the string anywhere in the message, so the table can name just the telling
  // part.
  if (typeof expected === 'string') expect(admitted).toThrow(expected);
  else expect(admitted()).toEqual(expected);
});

test('an address carries text, and a number only where one is meant', () => {
  // The text '12' comes out as the number 12, and `after` is dropped because the shape for
  // `history` doesn't know it.
  expect(admitTo(queries, 'history', { before: '12', after: '3' })).toEqual({ before: 12 });
  // `Number` would read '1e3' as 1000 and '-1' as a negative number, so plain conversion would let
  // both through. The list stands for a parameter that is given twice in one address.
  for (const before of ['1e3', ['1', '2'], '-1']) {
    expect(() => admitTo(queries, 'history', { before })).toThrow('must be a number');
  }
});
