import { GIPHY_API_KEY, GIPHY_API_URL, GIPHY_FALLBACK_API_KEY } from '@/core/config';
import { askForGifs, type GifResult, gifFailure } from './gifResult';

type Rendition = { url?: string } | undefined;

interface Item {
  id: string;
  title?: string;
  images?: { fixed_width?: Rendition; downsized_medium?: Rendition; original?: Rendition };
}

export async function searchGiphy(query: string, count: number): Promise<GifResult[]> {
  const ask = (key: string) =>
    askForGifs(GIPHY_API_URL, query, { api_key: key, limit: String(count), rating: 'pg-13' });
  let answer = await ask(GIPHY_API_KEY);
  if (!answer.ok) {
    const first = answer.status;
    answer = await ask(GIPHY_FALLBACK_API_KEY);
    if (!answer.ok) throw gifFailure(first, answer.status);
  }
  const { data } = (await answer.json()) as { data?: Item[] };
  return (data ?? []).flatMap(({ id, title, images = {} }) => {
    const url = images.downsized_medium?.url || images.original?.url;
    const preview = images.fixed_width?.url || url;
    return url && preview
      ? [{ id, title: title || 'GIF', preview, url, mimeType: 'image/gif' as const }]
      : [];
  });
}
