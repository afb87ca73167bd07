// @vitest-environment node
import { expect, test, vi } from 'vitest';
import { searchAllGifProviders } from './searchGifs';

// Vitest lifts this above the imports, so the searches see these values. The two hosts and keys
// let an answer be chosen by address, and the slash in the last key shows whether it gets encoded.
vi.mock('@/core/config', () => ({
  GIPHY_API_URL: 'https://first.example/v1/gifs',
  GIPHY_API_KEY: 'one',
  GIPHY_FALLBACK_API_KEY: 'two',
  KLIPY_API_URL: 'https://second.example',
  KLIPY_API_KEY: 'k/1',
}));

type Answers = Record<string, number | object>;

/** Answers by the part of the address that a key names: a status, a body, or no answer at all. */
function serve(answers: Answers) {
  // Returned while still empty and filled by later calls, so read it only after the search has
  // finished.
  const asked: string[] = [];
  vi.stubGlobal('fetch', async (address: string) => {
    asked.push(address);
    // The first entry whose key occurs in the address wins, so the order of entries counts when
    // several match.
    const answer = Object.entries(answers).find(([part]) => address.includes(part))?.[1];
    // A rejected fetch stands for a server that cannot be reached, and its message ends up as the
    // provider's error.
    if (answer === undefined) throw new TypeError('Failed to fetch');
    return typeof answer === 'number' ? new Response('', { status: answer }) : Response.json(answer);
  });
  return asked;
}

/**
 * With no downsized_medium the original is what gets sent, and the empty title turns into "GIF".
 */
const gif = { id: 'g', title: '', images: { fixed_width: { url: 's.gif' }, original: { url: 'o.gif' } } };

// The last two columns are the errors expected from giphy and klipy, null meaning none. The first
// row has no entry for the second host, hence "Failed to fetch" there.
test.each<[string, Answers, string | null, string | null]>([
  ['a limited key has a second one', { 'key=one': 429, 'key=two': { data: [gif] } }, null, 'Failed to fetch'],
  ['limited, then broken', { 'key=one': 429, 'key=two': 500, second: 429 }, 'rate-limited', 'rate-limited'],
  ['broken, then limited', { 'key=one': 500, 'key=two': 429, second: {} }, 'rate-limited', null],
  ['broken twice', { first: 500, second: 500 }, 'provider-unavailable', 'provider-unavailable'],
])('each provider fails by itself: %s', async (_, answers, giphy, klipy) => {
  serve(answers);
  const results = await searchAllGifProviders('cat', 12);
  expect([results.giphy.error, results.klipy.error]).toEqual([giphy, klipy]);
  if (!giphy) {
    const found = { id: 'g', title: 'GIF', preview: 's.gif', url: 'o.gif', mimeType: 'image/gif' };
    expect(results.giphy.gifs).toEqual([found]);
  }
});

test('the second provider’s renditions, nested or not, and the addresses asked', async () => {
  // The first has one webp, which serves as both image and preview. The second has only a tiny
  // one, which is never sent, so it is left out. The third sends its md gif and previews the tiny
  // webp.
  const items = [
    { id: 1, content_description: 'Cat', file: { hd: { webp: { url: 'b.webp?x' } } } },
    { id: 2, title: 'None', file: { tiny: { webp: { url: 'only-small.webp' } } } },
    { id: 3, title: 'Dog', file: { md: { gif: { url: 'd.gif' } }, tiny: { webp: { url: 'd.webp' } } } },
  ];
  const expected = [
    { id: '1', title: 'Cat', preview: 'b.webp?x', url: 'b.webp?x', mimeType: 'image/webp' },
    { id: '3', title: 'Dog', preview: 'd.webp', url: 'd.gif', mimeType: 'image/gif' },
  ];
  // Both shapes of the list must give the same GIFs. The blank query is trimmed to nothing, so the
  // trending addresses are asked, without a q.
  for (const data of [items, { data: items }]) {
    const asked = serve({ first: {}, second: { data } });
    expect((await searchAllGifProviders('  ', 12)).klipy.gifs).toEqual(expected);
    expect(asked).toEqual([
      'https://first.example/v1/gifs/trending?api_key=one&limit=12&rating=pg-13',
      'https://second.example/api/v1/k%2F1/gifs/trending?per_page=12&page=1&customer_id=velmora',
    ]);
  }
});
