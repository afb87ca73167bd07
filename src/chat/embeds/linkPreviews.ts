import { useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import type { LinkPreview } from '@/core/wire/messages';

/** By address; null for a page that has no preview. */
const previews = new Map<string, LinkPreview | null>();
const fetching = new Map<string, Promise<LinkPreview | null>>();

/**
 * Pages write their own previews, so whatever is no text is left out. The schema library would say the same, and
 * weigh on the first channel.
 */
const textsOf = (preview: LinkPreview): LinkPreview =>
  Object.fromEntries(Object.entries(preview).filter(([, value]) => typeof value === 'string'));

/** The preview of a link, asked for once however many messages show it. */
export function fetchLinkPreview(url: string): Promise<LinkPreview | null> {
  const known = previews.get(url);
  if (known !== undefined) return Promise.resolve(known);
  const running = fetching.get(url);
  if (running) return running;

  const fetched = api
    .unfurl(url)
    .then(textsOf)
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

const always = () => true;

/**
 * The preview of a link once it is there.
 *
 * @param mayShow asked when it arrives late; otherwise it waits until the view is made anew
 */
export function useLinkPreview(url: string, mayShow: () => boolean = always): LinkPreview | null {
  const [preview, setPreview] = useState(() => cachedLinkPreview(url));
  // What may be shown is only asked on arrival.
  useEffect(() => {
    let gone = false;
    void fetchLinkPreview(url).then((fetched) => {
      if (!gone && mayShow()) setPreview(fetched);
    });
    return () => {
      gone = true;
    };
  }, [url]);
  return preview;
}

/** Whether there is more to show than the link itself says. */
export function isUsefulPreview(preview: LinkPreview | null | undefined): preview is LinkPreview {
  return !!(preview?.title || preview?.description || preview?.image);
}
