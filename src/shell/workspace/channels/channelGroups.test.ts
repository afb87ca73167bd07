// @vitest-environment node
import { expect, test } from 'vitest';
import type { Channel, ChannelCategory } from '@/core/wire/servers';
import { groupChannels } from './channelGroups';
import { namesInVoice } from './namesInVoice';

/**
 * The name serves as the id too, and a channel made without a category is a loose one.
 */
const channel = (name: string, type: 'Text' | 'Voice', position: number, categoryId: string | null = null) =>
  ({ id: name, name, type, position, categoryId }) as Channel;
const category = (name: string, position: number, isBots = false): ChannelCategory => ({
  id: `id of ${name}`,
  name,
  position,
  isBots,
});

/**
 * Positions and types are mixed, so the expected order can only come from sorting. The last
 * channel names a category that is not in the list below, so it belongs to no group and stays out
 * even when searched for by name.
 */
const channels = [
  channel('Den', 'Voice', 0),
  channel('plans', 'Text', 3),
  channel('general', 'Text', 1),
  channel('Table', 'Voice', 0, 'id of Games'),
  channel('co-op', 'Text', 5, 'id of Games'),
  channel('lost', 'Text', 0, 'a category that is not loaded'),
];
/**
 * Bots has the lowest position and is still expected last, because isBots outweighs position.
 */
const categories = [category('Bots', 0, true), category('Later', 2), category('Games', 1)];

// Without a search the empty groups Later and Bots remain; with one, only groups that hold a match
// do. " GEN " is trimmed and lowercased to "gen", which finds general alone.
test.each([
  ['', ['Conversations: general plans', 'Hang out: Den', 'Games: co-op Table', 'Later: ', 'Bots: ']],
  [' GEN ', ['Conversations: general']],
  ['e', ['Conversations: general', 'Hang out: Den', 'Games: Table']],
  ['lost', []],
])('groups the channels for the search "%s"', (search, expected) => {
  const groups = groupChannels(channels, categories, search);
  expect(
    groups.map((group) => `${group.label}: ${group.channels.map(({ name }) => name).join(' ')}`),
  ).toEqual(expected);
});

// Up to three names are written out. Of five, two are named and 5 - 2 = 3 are counted.
test.each([
  [['you'], 'You'],
  [['Ana', 'you'], 'Ana and you'],
  [['Ana', 'Bo', 'Cy'], 'Ana, Bo and Cy'],
  [['Ana', 'Bo', 'Cy', 'Di', 'Ed'], 'Ana, Bo and 3 others'],
])('names %j in voice', (names, text) => expect(namesInVoice(names)).toBe(text));
