// @vitest-environment node
import { expect, test } from 'vitest';
import { refuseOvertaken } from './refuseOvertaken';

const before = { name: 'Tea', tags: ['a'], date: '1 May' };

test.each<[string, Partial<typeof before>, Partial<typeof before>, boolean]>([
  ['another field', { name: 'Cake' }, { date: '2 May' }, false],
  ['the same field', { name: 'Cake' }, { name: 'Coffee' }, true],
  ['the same field to the same', { tags: [] }, { tags: [] }, false],
])('changes are refused once somebody else has changed %s: %j, %j, %s', (_, mine, theirs, isRefused) => {
  const refusing = () => refuseOvertaken(mine, before, { ...before, ...theirs });
  if (isRefused) expect(refusing).toThrow('changed elsewhere');
  else expect(refusing).not.toThrow();
});
