// @vitest-environment node
import { expect, test } from 'vitest';
import { findPlaces, type Place } from './places';
import { quickSwitchScore } from './quickSwitchScore';

// The query is trimmed and lowercased to "gen". In "off-general" it sits at index 4 behind a "-",
// which gives 1, while in "regen" it follows an "e", which gives 2. "neg" has the letters, but
// after its "g" no "e" follows, so it gets null.
test.each([
  ['general', 0],
  ['General', 0],
  ['off-general', 1],
  ['#gen', 1],
  ['regen', 2],
  // Only the first place where it occurs counts.
  ['regen gen', 2],
  ['g-e-n', 3],
  ['neg', null],
])('scores %s for " Gen "', (text, score) => expect(quickSwitchScore(text, ' Gen ')).toBe(score));

test('puts a place’s own name before its server’s, then the most unread first, and shows 50', () => {
  const place = (label: string, detail = '', unread = 0) => ({ key: label, label, detail, unread }) as Place;
  const found = (places: Place[], query: string) => findPlaces(places, query).map(({ label }) => label);
  const places = [
    place('music', 'Gen Club', 9),
    place('general'),
    place('gender', '', 2),
    place('g-e-n'),
    place('art'),
  ];
  // "gender" and "general" both score 0, so 2 unread against 0 decides. "music" matches by its
  // detail alone and gets 4, so its 9 unread cannot lift it.
  expect(found(places, 'gen')).toEqual(['gender', 'general', 'g-e-n', 'music']);

  const many = Array.from({ length: 80 }, (_, index) => place(`${index}`, '', index));
  expect(found(many, '')).toEqual(Array.from({ length: 50 }, (_, index) => `${79 - index}`));
});
