/*
 * Checks which list wins in `presenceOf`, handing it the lists directly so that the store's own
 * contents play no part.
 */
import { expect, test } from 'vitest';
import { presenceOf } from './presenceStore';

test.each([
  ['offline whatever else is known', [], ['ada'], ['ada'], 'offline'],
  ['busy rather than away', ['ada'], ['ada'], ['ada'], 'dnd'],
  ['away', ['ada'], ['ada'], [], 'idle'],
  ['online', ['ada'], ['ben'], ['ben'], 'online'],
])('shows a person as %s', (_name, online, away, dnd, shown) => {
  expect(presenceOf('ada', { online, away, dnd })).toBe(shown);
});
