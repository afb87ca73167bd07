// @vitest-environment node
import { expect, test } from 'vitest';
import type { ServerLayout } from '@/core/servers/serverLists';
import type { Channel, ChannelCategory } from '@/core/wire/servers';
import {
  orderedCategories,
  orderedChannels,
  withCategoryMoved,
  withChannelInGroup,
  withChannelMoved,
} from './channelOrder';

/** `t` begins a text channel's id and `v` a voice channel's; the lists are not in order, as the server's may be. */
const channel = (id: string, categoryId: string | null, position: number) =>
  ({ id, categoryId, position, type: id.startsWith('t') ? 'Text' : 'Voice' }) as Channel;

/**
 * Text channels come before voice channels in each group, so `v1` stands after `t1` and `t2`
 * despite its position 0. The category of `t-orphan` is not in the list, which puts it among the
 * channels in none, behind positions 3 and 5.
 */
const LAYOUT: ServerLayout = {
  categories: [
    { id: 'late', position: 7 },
    { id: 'early', position: 2 },
  ] as ChannelCategory[],
  channels: [
    channel('v-early', 'early', 1),
    channel('t2', null, 5),
    channel('v1', null, 0),
    channel('t1', null, 3),
    channel('t-late', 'late', 2),
    channel('t-early', 'early', 9),
    channel('t-orphan', 'deleted', 8),
  ],
};

// A channel put in another group lands last among its kind: `v1` comes after `v-early`, and
// `t-late` after `t-orphan`. Moving a category takes its channels along, although their own
// positions stay the same.
test.each([
  ['as it is', LAYOUT, 't1 t2 t-orphan v1 t-early v-early t-late'],
  ['up', withChannelMoved(LAYOUT, 't2', -1), 't2 t1 t-orphan v1 t-early v-early t-late'],
  ['down', withChannelMoved(LAYOUT, 't1', 1), 't2 t1 t-orphan v1 t-early v-early t-late'],
  ['to a category', withChannelInGroup(LAYOUT, 'v1', 'early'), 't1 t2 t-orphan t-early v-early v1 t-late'],
  ['to none', withChannelInGroup(LAYOUT, 't-late', null), 't1 t2 t-orphan t-late v1 t-early v-early'],
  ['a category up', withCategoryMoved(LAYOUT, 'late', -1), 't1 t2 t-orphan v1 t-late t-early v-early'],
])('orders the whole server: %s', (_, layout, expected) => {
  expect(
    orderedChannels(layout)
      .map(({ id }) => id)
      .join(' '),
  ).toBe(expected);
});

// Numbers run through the whole server and do not start again in each group, so seven channels get
// 0 to 6.
test('numbers what was moved from zero', () => {
  const moved = withChannelInGroup(LAYOUT, 'v1', 'early');
  expect(orderedChannels(moved).map(({ position }) => position)).toEqual([0, 1, 2, 3, 4, 5, 6]);
  const { categories } = withCategoryMoved(LAYOUT, 'early', 1);
  // Sorting once more shows that the new positions alone carry the order: 2 and 7 have become 1
  // and 0.
  expect(orderedCategories({ ...LAYOUT, categories }).map(({ id, position }) => [id, position])).toEqual([
    ['late', 0],
    ['early', 1],
  ]);
});
