// @vitest-environment node
import { expect, test } from 'vitest';
import type { Channel, Server } from '@/core/wire/servers';
import { activeVoiceRooms } from './activeVoiceRooms';

const server = (id: string) => ({ id }) as Server;
/**
 * The name equals the id, so the expected order by name can be read from the ids.
 */
const channel = (id: string, type: Channel['type'] = 'Voice') => ({ id, name: id, type }) as Channel;

test('lists the rooms with people in them, the liveliest first, then by name', () => {
  // Tent has four ids, but 'dj' is a bot, which leaves three and a tie with Attic that the name
  // decides. Pier leads with four. The text channel, the empty one and the server without channels
  // drop out.
  const rooms = activeVoiceRooms(
    {
      Tent: ['a', 'b', 'c', 'dj'],
      Attic: ['d', 'e', 'f'],
      Pier: ['g', 'h', 'i', 'j'],
      general: ['k'],
      Empty: [],
    },
    {
      one: [channel('Tent'), channel('general', 'Text'), channel('Empty')],
      two: [channel('Pier'), channel('Attic')],
    },
    [server('one'), server('two'), server('unknown')],
    { Pier: new Set(['g', 'h']) },
    [{ id: 'dj' }],
  );
  expect(rooms.map((room) => [room.channel.id, room.server.id, room.in3d])).toEqual([
    ['Pier', 'two', 2],
    ['Attic', 'two', 0],
    ['Tent', 'one', 0],
  ]);
});
