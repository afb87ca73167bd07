// @vitest-environment node
import { expect, test } from 'vitest';
import type { Suggestion } from '@/core/wire/suggestions';
import { unseenCount } from './suggestionsSeen';

test('counts others’ new ideas and changes to one’s own as unseen', () => {
  const idea = (authorId: string, createdAt: string, updatedAt = createdAt) =>
    ({
      authorId,
      createdAt: `2026-03-05T${createdAt}Z`,
      updatedAt: `2026-03-05T${updatedAt}Z`,
    }) as Suggestion;
  const items = [
    idea('ben', '12:00:01'),
    idea('ben', '11:00:00', '12:30:00'),
    idea('ada', '12:00:01.000', '12:00:01.800'),
    idea('ada', '11:00:00', '12:30:00'),
  ];
  const count = (alerts: 'all' | 'mine' | 'off', seenAt: string | null = '2026-03-05T12:00:00Z') =>
    unseenCount(items, { userId: 'ada', seenAt, alerts });
  // With 'all', ben's idea of 12:00:01 and ada's own, changed at 12:30, make 2. Ben's idea of
  // 11:00 is older than the last look, so its change counts for nothing, and ada's other was
  // touched 800 ms after posting, within the 1000 allowed.
  expect([count('all'), count('mine'), count('off'), count('all', null)]).toEqual([2, 1, 0, 0]);
});
