// @vitest-environment node
import { expect, it } from 'vitest';
import { plainWords } from './marks';

it.each([
  ['**Bold**, _slanted_ and ~~gone~~', 'Bold, slanted and gone'],
  ['It was ||the butler||!', 'It was ▇▇▇▇!'],
  ['||`the butler`|| in `a*b*c`', '▇▇▇▇ in a*b*c'],
  ['> He said\nsnake_case_name, 2 * 3 * 4', 'He said\nsnake_case_name, 2 * 3 * 4'],
])('%j in plain words', (text, expected) => {
  expect(plainWords(text)).toBe(expected);
});
