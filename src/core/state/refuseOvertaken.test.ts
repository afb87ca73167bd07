// @vitest-environment node
import { expect, test } from 'vitest';
import { refuseOvertaken } from './refuseOvertaken';

const before = { name: 'Tea', tags: ['a'], date: '1 May' };

// The flag that ends each row tells whether the save must be refused.
test.each<[string, Partial<typeof before>, Partial<typeof before>, boolean]>([
  ['another field', { name: 'Cake' }, { date: '2 May' }, false],
  ['the same field', { name: 'Cake' }, { name: 'Coffee' }, true],
  ['the same field to the same', { tags: [] }, { tags: [] }, false],
])('changes are refused once somebody else has changed %s: %j, %j, %s', (_, mine, theirs, isRefused) => {
  const refusing = () => refuseOvertaken(mine, before, { ...before, ...theirs });
  if (isRefused) expect(refusing).toThrow('changed elsewhere');
  else expect(refusing).not.toThrow();
});

test('what was saved from here is no change of somebody else’s, though its answer was lost', () => {
  // Passes, as nothing differs yet, and leaves `Cake` as what was last tried from here. The next
  // check relies on that.
  refuseOvertaken({ name: 'Cake' }, before, before);
  const now = { ...before, name: 'Cake' };
  expect(() => refuseOvertaken({ name: 'Cake and tea' }, before, now)).not.toThrow();
  // The call above made `Cake and tea` the last try, so `Coffee` counts as somebody else's and the
  // save is refused.
  expect(() => refuseOvertaken({ name: 'Cake' }, before, { ...now, name: 'Coffee' })).toThrow();
});
