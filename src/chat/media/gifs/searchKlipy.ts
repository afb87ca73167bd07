import { KLIPY_API_KEY, KLIPY_API_URL } from '@/core/config';
import { askForGifs, type GifResult, gifFailure } from './gifResult';

type Renditions = { gif?: { url?: string }; webp?: { url?: string } } | undefined;

interface Item {
  id: string | number;
  title?: string;
  content_description?: string;
  file?: { tiny?: Renditions; md?: Renditions; hd?: Renditions; original?: Renditions };
}

export async function searchKlipy(query: string, count: number): Promise<GifResult[]> {
  const base = `${KLIPY_API_URL}/api/v1/${encodeURIComponent(KLIPY_API_KEY)}/gifs`;
  const answer = await askForGifs(base, query, {
    per_page: String(count),
    page: '1',
    customer_id: 'velmora',
  });
  if (!answer.ok) throw gifFailure(answer.status);
  const { data } = (await answer.json()) as { data?: Item[] | { data?: Item[] } };
  const items = (Array.isArray(data) ? data : data?.data) ?? [];
  return items.flatMap((item) => gifResult(item) ?? []);
}

function gifResult({ id, title, content_description, file = {} }: Item): GifResult | null {
  const { tiny, md, hd, original } = file;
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
