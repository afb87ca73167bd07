import { expect, test } from 'vitest';
import { presenceOf } from './presenceOf';

test.each([
  ['offline whatever else is known', [], ['ada'], ['ada'], 'offline'],
  ['busy rather than away', ['ada'], ['ada'], ['ada'], 'dnd'],
  ['away', ['ada'], ['ada'], [], 'idle'],
  ['online', ['ada'], ['ben'], ['ben'], 'online'],
])('shows a person as %s', (_name, online, away, busy, shown) => {
  expect(presenceOf('ada', new Set<string>(online), new Set<string>(away), new Set<string>(busy))).toBe(
    shown,
  );
});
