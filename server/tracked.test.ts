// @vitest-environment node
import { expect, test, vi } from 'vitest';
import { tracked } from './tracked';

/**
 * Changes sample records through `tracked` and watches whether the callback hears of it. The
 * samples are made anew for each use, as changes reach the plain object underneath.
 */
const fresh = () => ({
  name: 'a',
  tags: ['x', 'y'],
  rows: [
    { id: 1, votes: [] as string[] },
    { id: 2, votes: ['z'] },
  ],
});
type Sample = ReturnType<typeof fresh> & { extra?: number };

test.each<[string, (record: Sample) => unknown]>([
  ['a field', (record) => Object.assign(record, { name: 'b' })],
  ['a removed field', (record) => Reflect.deleteProperty(record, 'name')],
  ['a part of a list', (record) => record.rows.find(({ id }) => id === 1)?.votes.push('me')],
  ['a cut list', (record) => record.tags.splice(0, 1)],
  ['a sorted list', (record) => record.tags.reverse()],
  [
    'a part of what was put in anew',
    (record) => {
      record.rows = record.rows.filter(({ id }) => id === 2);
      // Putting in the list was itself a change; forgetting it leaves `pop` to be noticed on its
      // own.
      changed.mockClear();
      record.rows[0]?.votes.pop();
    },
  ],
])('notices %s', (_, change) => {
  const plain = fresh();
  change(tracked(plain, changed));
  expect(changed).toHaveBeenCalled();
  expect(plain).not.toEqual(fresh());
});

test('a copy of a record tells for itself, and reading or repeating a value tells nothing', () => {
  const record = tracked(fresh(), vi.fn());
  const copy = tracked({ ...record }, changed);
  changed.mockClear();
  copy.name = 'a';
  // Finds the row only if reading it twice gives the same object.
  expect(copy.rows.indexOf(copy.rows[1] as Sample['rows'][0])).toBe(1);
  expect(changed).not.toHaveBeenCalled();
  // The row came from the first record, yet the copy's callback has to hear of it.
  copy.rows[0]?.votes.push('me');
  expect(changed).toHaveBeenCalled();
});

const changed = vi.fn();
