import type { GifResult } from './gifResult';
import { searchGiphy } from './searchGiphy';
import { searchKlipy } from './searchKlipy';

const SEARCHES = { giphy: searchGiphy, klipy: searchKlipy };

export type GifProvider = keyof typeof SEARCHES;

export interface ProviderResult {
  gifs: GifResult[];
  /** "rate-limited", "provider-unavailable", or the failure's own words. */
  error: string | null;
}

/** One provider's GIFs; an empty query asks for those that are trending. */
export function searchGifs(query: string, count: number, provider: GifProvider): Promise<GifResult[]> {
  return SEARCHES[provider](query.trim(), count);
}

/** Asks both providers at once and never fails: each brings its GIFs or its error. */
export async function searchAllGifProviders(
  query: string,
  count: number,
): Promise<Record<GifProvider, ProviderResult>> {
  const ask = async (provider: GifProvider): Promise<ProviderResult> => {
    try {
      return { gifs: await searchGifs(query, count, provider), error: null };
    } catch (error) {
      return { gifs: [], error: (error instanceof Error && error.message) || 'provider-unavailable' };
    }
  };
  const [giphy, klipy] = await Promise.all([ask('giphy'), ask('klipy')]);
  return { giphy, klipy };
}
