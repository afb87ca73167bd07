import { api } from '@/core/api/api';
import type { LinkPreview } from '@/core/wire/records';

/** By address; null for a page that has no preview. */
const previews = new Map<string, LinkPreview | null>();
const fetching = new Map<string, Promise<LinkPreview | null>>();

/** The preview of a link, asked for once however many messages show it. */
export function fetchLinkPreview(url: string): Promise<LinkPreview | null> {
  const known = previews.get(url);
  if (known !== undefined) return Promise.resolve(known);
  const running = fetching.get(url);
  if (running) return running;

  const fetched = api
    .unfurl(url)
    .catch(() => null)
    .then((preview) => {
      previews.set(url, preview);
      fetching.delete(url);
      return preview;
    });
  fetching.set(url, fetched);
  return fetched;
}

export function cachedLinkPreview(url: string): LinkPreview | null {
  return previews.get(url) ?? null;
}

export function clearUnfurlCache(): void {
  previews.clear();
}
