/*
 * Pastes into a textarea with a limit of ten or none, and counts the notices on the page.
 */
import { expect, test } from 'vitest';
import { usePageNotices } from '@/core/notifications/pageNotices';
import './tellCutPaste';

test.each([
  ['fits', 10, 'soup today', false],
  ['ends in blanks', 10, 'soup today \r\n', false],
  ['has lines', 10, 'soup\r\ntoday', false],
  ['is too long', 10, 'soup today!', true],
  ['has no limit', -1, 'soup today!', false],
])('a pasted text that %s', (_name, maxLength, text, isTold) => {
  // The store outlives each case, so a notice from one would count in the next.
  usePageNotices.setState({ notices: [] });
  const field = document.createElement('textarea');
  if (maxLength >= 0) field.maxLength = maxLength;
  field.value = 'old words';
  document.body.append(field);
  // Selected words make room: 10 - 9 + 9 = 10. Unselected, they would leave 1.
  field.select();
  const clipboardData = { getData: () => text };
  field.dispatchEvent(Object.assign(new Event('paste', { bubbles: true }), { clipboardData }));
  expect(usePageNotices.getState().notices).toHaveLength(isTold ? 1 : 0);
});
