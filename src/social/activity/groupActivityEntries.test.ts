// @vitest-environment node
import { expect, test } from 'vitest';
import { formatMinutes } from '@/core/activity/activityFormats';
import type { WatchActivityRecord } from '@/core/wire/activity';
import { groupActivityEntries } from './groupActivityEntries';

/**
 * A fixed time, from which all ages below are counted, keeps the labels the same on every run.
 */
const NOW = Date.parse('2026-12-25T12:00:00Z');
const people = ['ada', 'ben', 'bot'].map((id) => ({ id }));
const ago = (minutes: number) => new Date(NOW - minutes * 60_000).toISOString();
const played = (userId: string, game: string, minutes: number, minutesAgo: number) => ({
  userId,
  game,
  minutes,
  lastPlayedAt: ago(minutesAgo),
});
/**
 * Episodes count up from S1E1, and zero gives a title without any. Only the fields that grouping
 * reads are filled in, hence the cast.
 */
const watched = (userId: string, title: string, episodes: number, minutesAgo: number) =>
  ({
    id: title,
    userId,
    title,
    episodes: Array.from({ length: episodes }, (_, index) => ({ season: 1, episode: index + 1 })),
    at: ago(minutesAgo),
  }) as WatchActivityRecord;

test('those who play come first and once, then the latest; launchers, bots and strangers never', () => {
  const games = [
    played('ada', 'Harbour Lights', 90, 300),
    played('ben', 'Tiny Orchard', 0, 0.5),
    played('ada', 'Steam', 500, 1),
    played('bot', 'Chess', 5, 1),
    played('stranger', 'Chess', 5, 1),
  ];
  // Broth names three of its five episodes and counts the other two. Loop was watched 3000 minutes
  // ago, which is 50 hours and reads as 2d.
  const titles = [
    watched('ada', 'Broth', 5, 1),
    watched('ben', 'Loop', 0, 3000),
    watched('bot', 'Rust', 0, 1),
  ];
  // Night Ferry is missing from the games, so it must be added as a live entry.
  const playing = { ada: 'Harbour Lights', ben: 'Night Ferry' };
  const entries = groupActivityEntries(people, { games, watched: titles }, playing, new Set(['bot']), NOW);
  // Games and titles share one order by time: Ben's orchard at half a minute comes before Ada's
  // Broth at one minute.
  expect(entries.map(({ member, game, timeLabel }) => [member.id, game, timeLabel])).toEqual([
    ['ada', 'Harbour Lights', 'Playing now · 2h played'],
    ['ben', 'Night Ferry', 'Playing now'],
    ['ben', 'Tiny Orchard', 'just now'],
    ['ada', 'Watched Broth · S1E1, S1E2, S1E3 +2 more', '1m ago'],
    ['ben', 'Watched Loop', '2d ago'],
  ]);
});

// Whole hours drop their minutes, and the rest are spelt out: 125 is 2h 5m, not rounded as in the
// list's labels.
test.each([
  [0, '<1m'],
  [59, '59m'],
  [120, '2h'],
  [125, '2h 5m'],
])('%i minutes read %s', (minutes, text) => {
  expect(formatMinutes(minutes)).toBe(text);
});
