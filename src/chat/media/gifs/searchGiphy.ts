/*
 * Asks GIPHY with one key and, if the status is a failure, once more with another, then checks the
 * answer and turns its entries into GifResults.
 */
import * as v from 'valibot';
import { usable } from '@/core/api/usable';
import { GIPHY_API_KEY, GIPHY_API_URL, GIPHY_FALLBACK_API_KEY } from '@/core/config';
import { anyOf, word } from '@/core/wire/answers/fields';
import { askForGifs, type GifResult, gifFailure } from './gifResult';

/**
 * A malformed rendition counts as absent, so the entry can still use its others.
 */
const rendition = v.fallback(v.optional(v.object({ url: word })), undefined);
const renditions = v.object({ fixed_width: rendition, downsized_medium: rendition, original: rendition });
const found = v.object({
  data: anyOf(v.object({ id: v.string(), title: word, images: v.fallback(renditions, {}) })),
});

export async function searchGiphy(query: string, count: number): Promise<GifResult[]> {
  const ask = (key: string) =>
    askForGifs(GIPHY_API_URL, query, { api_key: key, limit: String(count), rating: 'pg-13' });
  let answer = await ask(GIPHY_API_KEY);
  if (!answer.ok) {
    const first = answer.status;
    answer = await ask(GIPHY_FALLBACK_API_KEY);
    // Both statuses count: 429 followed by 500 still reads as rate-limited.
    if (!answer.ok) throw gifFailure(first, answer.status);
  }
  const { data } = await usable(found, answer.json());
  return data.flatMap(({ id, title, images }) => {
    // An empty address is passed over like a missing one, and an entry left without any is
    // dropped.
    const url = images.downsized_medium?.url || images.original?.url;
    const preview = images.fixed_width?.url || url;
    return url && preview
      ? [{ id, title: title || 'GIF', preview, url, mimeType: 'image/gif' as const }]
      : [];
  });
}
