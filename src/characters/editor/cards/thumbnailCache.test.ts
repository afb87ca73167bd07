// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest';
import { finishedThumbnail, isMissing, thumbnailCache, wantThumbnail } from './thumbnailCache';

// Clears the pictures only. Requests are private to the module, so each test must leave its own
// finished or given up, or the next would join an old one under the same key.
afterEach(() => {
  thumbnailCache.clear();
  vi.useRealTimers();
});

test('cards that show the same share a picture, which is given up once no card wants it', async () => {
  const draw = vi.fn((signal: AbortSignal) => Promise.resolve(signal.aborted ? 'late' : 'picture'));
  const [first, second] = [vi.fn(), vi.fn()];
  const stopFirst = wantThumbnail('a', draw, first);
  wantThumbnail('a', draw, second);
  // Wanted and given up at once: drawing has already begun, so its signal is aborted afterwards.
  wantThumbnail('b', draw, vi.fn())();
  stopFirst();
  await vi.waitFor(() => expect(second).toHaveBeenCalled());

  // Three wants make two draws, as both cards for 'a' share one. The signals are read only now, so
  // they show how each request ended.
  expect(draw.mock.calls.map(([signal]) => signal.aborted)).toEqual([false, true]);
  expect(first).not.toHaveBeenCalled();
  expect([finishedThumbnail('a'), thumbnailCache.has('b')]).toEqual(['picture', false]);
});

test('a picture that failed is tried again while a card wants it', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
  const draw = vi.fn().mockRejectedValueOnce(new Error('no model')).mockResolvedValue('picture');
  const onDrawn = vi.fn();
  wantThumbnail('a', draw, onDrawn);
  // Advancing by nothing still lets the rejection be handled, which empties the cache entry and
  // sets the retry timer.
  await vi.advanceTimersByTimeAsync(0);
  expect(thumbnailCache.has('a')).toBe(false);
  // Goes past the 3000 ms retry delay. The card is told once, since this kind of failure tells it
  // nothing.
  await vi.advanceTimersByTimeAsync(5000);
  expect([onDrawn.mock.calls.length, finishedThumbnail('a')]).toEqual([1, 'picture']);
});

test('a missing model is told once, and asked for again by the next card', async () => {
  const draw = vi
    .fn()
    .mockRejectedValueOnce(new DOMException('', 'NotFoundError'))
    .mockResolvedValue('picture');
  const onDrawn = vi.fn();
  const stop = wantThumbnail('a', draw, onDrawn);
  await vi.waitFor(() => expect(onDrawn).toHaveBeenCalled());
  expect(isMissing('a')).toBe(true);
  // Dropping the last card removes the request with its missing mark. Otherwise the next card
  // would join it and nothing would be drawn again.
  stop();
  wantThumbnail('a', draw, onDrawn);
  await vi.waitFor(() => expect(finishedThumbnail('a')).toBe('picture'));
  expect(isMissing('a')).toBe(false);
});
