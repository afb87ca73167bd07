// @vitest-environment node
import { expect, test } from 'vitest';
import { ownChanges } from './ownChanges';

/**
 * The rows below edit single fields of this, so a field they leave out says the same on both
 * sides.
 */
const before = { name: 'Tea', tags: ['a'], date: '1 May', time: '16:00' };

test.each<[string, Partial<typeof before>, Partial<typeof before>]>([
  ['nothing, also not a list that says the same', { tags: ['a'] }, {}],
  ['what was changed', { name: 'Cake', tags: [] }, { name: 'Cake', tags: [] }],
  ['what only means something with it', { time: '17:00' }, { date: '1 May', time: '17:00' }],
])('one’s own changes are %s', (_, edits, changes) => {
  // The group makes an edited time bring the unedited date along: 17:00 comes back with 1 May.
  expect(ownChanges({ ...before, ...edits }, before, ['date', 'time'])).toEqual(changes);
});
