// @vitest-environment node
import { expect, test } from 'vitest';
import { drawGoogleState, googleCodeFrom } from './googleReturn';

// 32 bytes at two hex digits each make 64 characters; a byte below 16 needs its leading zero to
// keep that length.
test('each round trip gets its own state', () => {
  const state = drawGoogleState();
  expect(state).toMatch(/^[\da-f]{64}$/);
  expect(drawGoogleState()).not.toBe(state);
});

// Each row is read against the state `abc`; an empty code counts as none.
test.each([
  ['its own', 'velmora://google?state=abc&code=123456', '123456'],
  ['a path after the host', 'velmora://google/done?state=abc&code=1', '1'],
  ['another round trip', 'velmora://google?state=xyz&code=1', null],
  ['another host', 'velmora://invite?state=abc&code=1', null],
  ['no code', 'velmora://google?state=abc&code=', null],
  ['no address', 'google', null],
])('a deep link with %s', (_name, link, code) => {
  expect(googleCodeFrom(link, 'abc')).toBe(code);
});
