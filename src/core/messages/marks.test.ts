// @vitest-environment node
import { expect, it } from 'vitest';
import { PUBLIC_WEB_URL } from '../config';
import { plainWords } from './marks';

/**
 * An address on the app's own web host, which `plainWords` takes for a room invitation card.
 */
const ROOM = `${PUBLIC_WEB_URL}/?room=z_8LI`;

// A spoiler without its closing marks is covered only where the text ends in `…`, and a card's
// address is dropped at the end of a text but stays in mid-sentence.
it.each([
  ['**Bold**, _slanted_ and ~~gone~~', 'Bold, slanted and gone'],
  ['It was ||the butler||!', 'It was ▇▇▇▇!'],
  ['||He|| says it was ||the but…', '▇▇▇▇ says it was ▇▇▇▇'],
  ['||`the butler`|| in `a*b*c`', '▇▇▇▇ in a*b*c'],
  ['> He said\nsnake_case_name, 2 * 3 * 4', 'He said\nsnake_case_name, 2 * 3 * 4'],
  [`Come over ${ROOM}`, 'Come over'],
  [`Is ${ROOM} yours?`, `Is ${ROOM} yours?`],
  [ROOM, 'Room invitation'],
  [`||The butler, see ${ROOM}||`, '▇▇▇▇'],
])('%j in plain words', (text, expected) => {
  expect(plainWords(text)).toBe(expected);
});
