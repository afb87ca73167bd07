// @vitest-environment node
import { expect, test } from 'vitest';
import { heroBubbleLines } from './heroBubbleLines';
import { greetingFor, orbAngle, timeOfDay } from './timeOfDay';

// The hours sit on or near the edges of the ranges. At 5 the angle would be (5 - 12) * 15 = -105
// and is held at -80; at 22 the moon counts as hour 34 % 24 = 10, which gives -30.
test.each([
  [4, 'Good night', 'night', 60],
  [5, 'Good morning', 'dawn', -80],
  [13, 'Good afternoon', 'day', 15],
  [17, 'Good evening', 'dusk', 75],
  [22, 'Good night', 'night', -30],
  [23, 'Good night', 'night', -15],
])('at %i o’clock', (hour, greeting, time, angle) => {
  expect([greetingFor(hour), timeOfDay(hour), orbAngle(hour)]).toEqual([greeting, time, angle]);
});

test('the character tells first what concerns the person most, and always has something to say', () => {
  // Tip 5 picks message 5 % 4 = 1, the surprise, and hour 18 gives the evening greeting expected
  // below.
  const moment = { hour: 18, displayName: 'Ada', tip: 5 };
  const full = heroBubbleLines(
    {
      onlineFriends: 1,
      dm: { from: 'Ben', count: 2, isMissedCall: false },
      room: { server: 'Trail Mix', channel: 'Base camp', theme: null, count: 1 },
      visitors: { name: 'Cleo', count: 3 },
      highlight: { name: 'Dan', kind: 'room' },
    },
    moment,
  );
  expect(full.map(({ text }) => text)).toEqual([
    'Ben sent you 2 messages 💬',
    'Trail Mix has 1 person in Base camp. Join them?',
    'Cleo and 2 more are in your room 🏡',
    'Dan just redecorated their room 🛋️',
    'Good evening, Ada!',
    '1 friend is online 🟢',
    'Click me for a surprise 🎉',
  ]);
  // With nothing personal to tell, the greeting moves up to index 0 and the friends line to index
  // 1.
  expect(heroBubbleLines({ onlineFriends: 0 }, moment)[1]?.text).toBe(
    'No friends online yet. Invite someone? 💌',
  );
});
