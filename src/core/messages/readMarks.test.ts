/*
 * Checks which failed posts of a read mark are sent again, with a fake server that throws one
 * prepared failure per call until none is left.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { ApiError } from '@/core/api/apiError';
import { createReadMarks } from './readMarks';

beforeEach(() => void vi.useFakeTimers());

const down = new ApiError(503, '');

it.each([
  ['a broken line, until it gets through', 7, [new Error('offline'), down], [7, 7, 7]],
  ['nothing that the server refuses', 7, [new ApiError(404, '')], [7]],
  ['no word for the newest, which may have changed', 0, [down], [0]],
])('repeats %s', async (_what, messageId, failures, posted) => {
  const tell = vi.fn(async (_id: string, _messageId: number) => {
    const failure = failures.shift();
    if (failure) throw failure;
  });
  const marks = createReadMarks(tell);
  marks.mark('news', messageId);
  // Two failures wait 1 s and then 2 s, so the third post goes out after 3 s, well within this
  // minute.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(tell.mock.calls.map(([, id]) => id)).toEqual(posted);
  expect(marks.isUnderway('news')).toBe(false);
});
