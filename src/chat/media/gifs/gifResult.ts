export interface GifResult {
  id: string;
  title: string;
  /** A small image for the grid. */
  preview: string;
  /** The image that is sent. */
  url: string;
  mimeType: 'image/gif' | 'image/webp';
}

export type GifFailure = 'rate-limited' | 'provider-unavailable';

/** What both providers ask for: a search, or what is trending when there is nothing to search for. */
export function gifAddress(base: string, query: string, params: Record<string, string>): string {
  const search = new URLSearchParams(query ? { ...params, q: query } : params);
  return `${base}/${query ? 'search' : 'trending'}?${search}`;
}

export function gifFailure(...statuses: number[]): Error {
  const reason: GifFailure = statuses.includes(429) ? 'rate-limited' : 'provider-unavailable';
  return new Error(reason);
}
