/*
 * Checks the words left by calls and buzzes from both sides, and that the day beside them moves on
 * at midnight. Each row of the table is one message, rendered once as one's own and once as the
 * other person's.
 */
import { act, render } from '@testing-library/react';
import { expect, it, onTestFinished, vi } from 'vitest';
import type { DirectMessage } from '@/core/wire/social';
import { dmLine } from './DmLine';

/**
 * The author comes last in the spread, so the argument decides whose message it is, while a row
 * may replace the id or the time. The first span holds the words; the time stands outside it.
 */
const wordsOf = (message: Partial<DirectMessage>, authorId: string) => {
  const whole = { id: 1, createdAt: '2026-01-01T10:00:00Z', ...message, authorId } as DirectMessage;
  const { container } = render(dmLine(whole, 'me', 'Ada', 'Ben'));
  return container.querySelector('span')?.textContent;
};

it.each<[Partial<DirectMessage>, mine: string, theirs: string]>([
  [
    { systemType: 'call', callDurationSeconds: 3661 },
    'Ada started a call that lasted 1 hour 1 minute 1 second.',
    'Ben started a call that lasted 1 hour 1 minute 1 second.',
  ],
  // Somebody answered, if only for a moment.
  [
    { systemType: 'call', callDurationSeconds: 0 },
    'Ada started a call that lasted a few seconds.',
    'Ben started a call that lasted a few seconds.',
  ],
  [{ systemType: 'call' }, 'Your call to Ben was not answered.', 'You missed a call from Ben.'],
  [
    { systemType: 'call-busy' },
    'Ben was already in another call.',
    'You were already in another call when Ben called.',
  ],
  [{ systemType: 'call-declined' }, 'Call from Ada was declined.', 'Call from Ben was declined.'],
  [{ attachmentType: 'application/velmora.buzz' }, 'You buzzed Ben', 'Ben buzzed you'],
])('tells of %o', (message, mine, theirs) => {
  expect(wordsOf(message, 'me')).toBe(mine);
  expect(wordsOf(message, 'ben')).toBe(theirs);
});

it('says on the next day that it was yesterday', () => {
  // One minute before midnight in local time, on 10 March, as months count from 0. The message
  // below takes its time from this clock.
  vi.useFakeTimers({ now: new Date(2026, 2, 10, 23, 59) });
  onTestFinished(() => void vi.useRealTimers());
  const message = { id: 1, systemType: 'call', createdAt: new Date().toISOString() } as DirectMessage;
  const { container } = render(dmLine(message, 'me', 'Ada', 'Ben'));
  expect(container.textContent).toContain('Today');
  // These 60 seconds reach midnight exactly. Nothing is rendered again by hand, so the line has to
  // notice the new day by itself.
  act(() => vi.advanceTimersByTime(60_000));
  expect(container.textContent).toContain('Yesterday');
});
