/*
 * Asks KLIPY once, throws on a failed status, and otherwise checks the answer, unwraps its list
 * and turns the entries into GifResults, dropping those without a usable address.
 */
import * as v from 'valibot';
import { usable } from '@/core/api/usable';
import { KLIPY_API_KEY, KLIPY_API_URL } from '@/core/config';
import { listOf, word } from '@/core/wire/answers/fields';
import { askForGifs, type GifResult, gifFailure } from './gifResult';

const rendition = v.fallback(v.optional(v.object({ url: word })), undefined);
/**
 * The fallbacks work at each level, so one malformed size or format leaves the entry's others
 * usable.
 */
const size = v.fallback(v.optional(v.object({ gif: rendition, webp: rendition })), undefined);
const item = v.object({
  id: v.union([v.string(), v.number()]),
  title: word,
  content_description: word,
  file: v.fallback(v.object({ tiny: size, md: size, hd: size, original: size }), {}),
});
const items = listOf(item);
/** The list stands inside another answer, or by itself. */
const found = v.object({ data: v.fallback(v.union([items, v.object({ data: items })]), []) });

export async function searchKlipy(query: string, count: number): Promise<GifResult[]> {
  // The key is part of the path, so it is encoded: "k/1" becomes "k%2F1" and adds no segment.
  const base = `${KLIPY_API_URL}/api/v1/${encodeURIComponent(KLIPY_API_KEY)}/gifs`;
  const answer = await askForGifs(base, query, {
    per_page: String(count),
    page: '1',
    customer_id: 'velmora',
  });
  if (!answer.ok) throw gifFailure(answer.status);
  const { data } = await usable(found, answer.json());
  return (Array.isArray(data) ? data : data.data).flatMap((one) => gifResult(one) ?? []);
}

function gifResult({ id, title, content_description, file }: v.InferOutput<typeof item>): GifResult | null {
  const { tiny, md, hd, original } = file;
  // A gif of any listed size goes before a webp. Tiny is left out here and serves only as preview,
  // so an entry with nothing else gives null.
  const url = md?.gif?.url || hd?.gif?.url || original?.gif?.url || md?.webp?.url || hd?.webp?.url;
  const preview = tiny?.webp?.url || md?.webp?.url || url;
  if (!url || !preview) return null;
  return {
    id: String(id),
    title: title || content_description || 'GIF',
    preview,
    url,
    mimeType: /\.webp(?:[?#]|$)/i.test(url) ? 'image/webp' : 'image/gif',
  };
}
