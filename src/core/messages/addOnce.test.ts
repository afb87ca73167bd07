/*
 * Checks how `addOnce` settles after a failed add: with the entry found in the reloaded list, or
 * with the original error.
 */
import { expect, it, vi } from 'vitest';
import { ApiError } from '@/core/api/apiError';
import { addOnce } from './addOnce';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

const LOST = new TypeError('Failed to fetch');
const [older, other, mine] = [
  { id: 1, text: 'Pizza' },
  { id: 2, text: 'Sushi' },
  { id: 3, text: 'Pizza' },
];

// In the first row id 1 is known and id 2 says something else, which leaves id 3. In the second
// only id 1 matches, and it is old. The last row rethrows before the list is loaded, although it
// holds a match.
it.each([
  ['has arrived although its answer was lost', LOST, [older, other, mine], mine],
  ['never arrived, though the same was said before', LOST, [older, other], LOST],
  ['was refused', new ApiError(400, 'Too many.'), [older, mine], new ApiError(400, 'Too many.')],
])('tells, also while the hub is away, of what %s', async (_what, failure, found, outcome) => {
  const adding = addOnce(() => Promise.reject(failure), {
    known: [older],
    load: async () => found,
    isThis: ({ text }) => text === 'Pizza',
  });
  expect(await adding.catch((reason) => reason)).toEqual(outcome);
});

it('does not keep people waiting for a server that was away before', async () => {
  const adding = addOnce(() => Promise.reject(LOST), {
    known: [older],
    load: () => Promise.reject(LOST),
    isThis: () => true,
  });
  await expect(adding).rejects.toBe(LOST);
});
