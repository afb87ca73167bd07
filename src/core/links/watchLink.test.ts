// @vitest-environment node
import { expect, test } from 'vitest';
import { PUBLIC_WEB_URL } from '@/core/config';
import { parseWatchLink } from './watchLink';

/**
 * The capital F shows that the pattern ignores case and that the token comes back as written.
 */
const LIST_ID = '0F8fad5b-d9cb-469f-a165-70867728950e';

// The largest id is 2 ** 31 - 1 = 2147483647; one more still fits the ten-digit pattern but gives
// null. 0603 fails earlier, as the first digit must be 1 to 9.
test.each([
  [`${PUBLIC_WEB_URL}/?watch=title/movie/603`, { type: 'title', kind: 'movie', id: 603 }],
  [`${PUBLIC_WEB_URL}/?watch=title%2Ftv%2F2147483647`, { type: 'title', kind: 'tv', id: 2147483647 }],
  [`${PUBLIC_WEB_URL}/?watch=list/${LIST_ID}`, { type: 'list', token: LIST_ID }],
  [`${PUBLIC_WEB_URL}/?watch=title/tv/2147483648`, null],
  [`${PUBLIC_WEB_URL}/?watch=title/movie/0603`, null],
  [`${PUBLIC_WEB_URL}/?watch=title/person/5`, null],
  [`${PUBLIC_WEB_URL}/watch?watch=title/movie/603`, null],
  ['https://elsewhere.example/?watch=title/movie/603', null],
  ['not a link', null],
])('%s', (link, target) => {
  expect(parseWatchLink(link)).toEqual(target);
});
