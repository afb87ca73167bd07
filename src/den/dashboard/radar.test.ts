// @vitest-environment node
import { expect, it } from 'vitest';
import type { PersonSummary } from '@/core/wire/people';
import type { LiveRoom } from '@/voice/activeVoiceRooms';
import { friendsAround, radarBoardText } from './radar';

/**
 * The code under test reads no more than the id and the name, so the cast stands in for the
 * remaining fields.
 */
const friend = (id: string) => ({ id, displayName: id }) as PersonSummary;
const room = { channel: { name: 'Kitchen' }, userIds: ['ben'] } as unknown as LiveRoom;

// Ben is in all three status lists, so the result shows which one wins. Dan is in none and must be
// missing.
it('tells who is around, busy before away, with all they do in one line', () => {
  const people = friendsAround(
    [friend('ben'), friend('cleo'), friend('dan')],
    {
      online: ['ben'],
      away: ['cleo', 'ben'],
      dnd: ['ben'],
      denUsers: ['ben'],
      activities: { ben: 'Chess' },
      spotifyActivities: {},
    },
    [room],
  );
  // Ben has no music entry, and the line must not show a gap for it.
  expect(people.map(({ id, status, activity }) => [id, status, activity])).toEqual([
    ['ben', 'Do not disturb', 'In My Room / Playing Chess / In Kitchen'],
    ['cleo', 'Away', ''],
  ]);
  const facts = { isOwner: true, connected: true, people, roomCount: 1, error: '', loading: false };
  // Cleo has no activity, so her line falls back to her status.
  expect(radarBoardText(facts).split('\n')).toEqual([
    '2 friends online / 1 live room',
    'ben - In My Room / Playing Chess / In Kitchen',
    'cleo - Away',
    'Click screen to open your dashboard',
  ]);
  // The same facts, read by a visitor, must not give away a friend's name.
  expect(radarBoardText({ ...facts, isOwner: false })).not.toContain('ben');
});
