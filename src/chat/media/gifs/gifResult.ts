export interface GifResult {
  id: string;
  title: string;
  /** A small image for the grid. */
  preview: string;
  /** The image that is sent. */
  url: string;
  mimeType: 'image/gif' | 'image/webp';
}

type GifFailure = 'rate-limited' | 'provider-unavailable';

/** One that never answers must not hold up the other. */
const GIVE_UP_AFTER_MS = 10_000;

/** Asks a provider for what matches, or for what is trending when there is nothing to search for. */
export function askForGifs(base: string, query: string, params: Record<string, string>): Promise<Response> {
  const search = new URLSearchParams(query ? { ...params, q: query } : params);
  const address = `${base}/${query ? 'search' : 'trending'}?${search}`;
  return fetch(address, { signal: AbortSignal.timeout(GIVE_UP_AFTER_MS) });
}

export function gifFailure(...statuses: number[]): Error {
  const reason: GifFailure = statuses.includes(429) ? 'rate-limited' : 'provider-unavailable';
  return new Error(reason);
}
