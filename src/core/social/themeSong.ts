/*
 * Turns a link into the address of an embedded player, and tells which service or host a link
 * belongs to. Text goes through `parse` first, which gives null instead of throwing, so a
 * malformed link ends as null or an empty host.
 */
import { SPOTIFY_URL, YOUTUBE_DOMAIN, YOUTUBE_EMBED_URL, YOUTUBE_SHORT_DOMAIN } from '@/core/config';

const SPOTIFY_PATH = /^\/(?:intl-[a-z]+\/)?(track|album|playlist|episode)\/([A-Za-z0-9]+)/;
const YOUTUBE_PATH = /^\/(?:shorts|embed)\/([\w-]+)/;
const YOUTUBE_ID = /^[\w-]{6,20}$/;

const parse = (link: string) => (URL.canParse(link) ? new URL(link) : null);
/**
 * The dot keeps out hosts that merely end in the same letters: for `a.com`, `m.a.com` passes and
 * `ba.com` does not.
 */
const isWithin = (host: string, domain: string) => host === domain || host.endsWith(`.${domain}`);

/** The address of a player for a Spotify or YouTube link; null for any other text. */
export function themeSongEmbedUrl(link: string): string | null {
  const url = parse(link);
  if (url?.protocol !== 'https:') return null;
  if (url.host === parse(SPOTIFY_URL)?.host) {
    const [, kind, id] = SPOTIFY_PATH.exec(url.pathname) ?? [];
    return id ? `${SPOTIFY_URL}/embed/${kind}/${id}` : null;
  }
  const id = youtubeId(url);
  return id && YOUTUBE_ID.test(id) ? `${YOUTUBE_EMBED_URL}/embed/${id}?autoplay=1` : null;
}

function youtubeId({ hostname, pathname, searchParams }: URL): string | null | undefined {
  if (hostname === YOUTUBE_SHORT_DOMAIN) return pathname.slice(1);
  if (!isWithin(hostname, YOUTUBE_DOMAIN)) return null;
  return searchParams.get('v') ?? YOUTUBE_PATH.exec(pathname)?.[1];
}

/**
 * Whatever is not on Spotify's host counts as YouTube, even text that is no link, so the answer
 * only means something for links that `themeSongEmbedUrl` accepts.
 */
export function themeSongProvider(link: string): 'Spotify' | 'YouTube' {
  return urlHost(link) === urlHost(SPOTIFY_URL) ? 'Spotify' : 'YouTube';
}

export function urlHost(link: string): string {
  return parse(link)?.hostname ?? '';
}
