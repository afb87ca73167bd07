/*
 * Checks order, filtering and time labels of the activity list against a fixed clock.
 */
import { expect, test } from 'vitest';
import { listActivity } from './activityEntries';

const NOW = Date.parse('2026-12-25T12:00:00Z');
const people = ['ada', 'ben', 'bot'].map((id) => ({ id }));
const played = (userId: string, game: string, minutes: number, minutesAgo: number) => ({
  userId,
  game,
  minutes,
  lastPlayedAt: new Date(NOW - minutesAgo * 60_000).toISOString(),
});

// Ada's running game is in the history and is marked there, while Ben's is not and gets an entry
// without minutes. Ada's 90 minutes are 1.5 hours, which round to 2h. Ben's orchard was half a
// minute ago, hence “just now”.
test('those who play come first and once, then the latest; launchers, bots and strangers never', () => {
  const history = [
    played('ada', 'Harbour Lights', 90, 300),
    played('ben', 'Tiny Orchard', 0, 0.5),
    played('ada', 'Steam', 500, 1),
    played('bot', 'Chess', 5, 1),
    played('stranger', 'Chess', 5, 1),
  ];
  const playing = { ada: 'Harbour Lights', ben: 'Night Ferry' };
  const entries = listActivity(people, history, playing, new Set(['bot']), NOW);
  expect(entries.map(({ member, game, timeLabel }) => [member.id, game, timeLabel])).toEqual([
    ['ada', 'Harbour Lights', 'Playing now · 2h played'],
    ['ben', 'Night Ferry', 'Playing now'],
    ['ben', 'Tiny Orchard', 'just now'],
  ]);
});
