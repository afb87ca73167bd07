/*
 * Reads a video id with its start position, or a playlist id, out of typed text. For a video the
 * address is checked first, then the id is taken by host and path, then the start time, and the
 * first step that fails throws. A wrapper turns such a failure into null for callers that have no
 * use for the reason. Playlist ids are read apart from this and answer null for whatever does not
 * fit.
 */
import { YOUTUBE_DOMAIN, YOUTUBE_EMBED_URL, YOUTUBE_SHORT_DOMAIN } from '@/core/config';

const MAX_START_SECONDS = 7 * 24 * 60 * 60;

const ID = /^[\w-]{11}$/;
const PLAYLIST_ID = /^[\w-]{10,64}$/;
/** Plain seconds, or hours, minutes and seconds with their letters. */
const START = /^(?:(\d+)|(?:(\d+)h)?(?:(\d+)m)?(?:(\d+)s)?)$/;

const MAIN_HOSTS = [YOUTUBE_DOMAIN, `www.${YOUTUBE_DOMAIN}`, `m.${YOUTUBE_DOMAIN}`];
const VIDEO_HOSTS = [...MAIN_HOSTS, new URL(YOUTUBE_EMBED_URL).hostname];
const PLAYLIST_HOSTS = [...MAIN_HOSTS, `music.${YOUTUBE_DOMAIN}`, YOUTUBE_SHORT_DOMAIN];

interface YouTubeLink {
  videoId: string;
  /** Where it starts, in seconds. */
  position: number;
}

/** Fails with words for the person who has typed the link. */
export function parseYouTubeLink(text: string): YouTubeLink {
  const url = new URL(text.trim());
  // URL drops the default port, so an address with :443 passes while :8443 does not.
  if (url.protocol !== 'https:' || url.username || url.password || url.port) {
    throw new Error('Enter an HTTPS YouTube video link.');
  }
  const videoId = videoIdOf(url);
  if (!videoId || !ID.test(videoId)) {
    throw new Error('Enter a YouTube watch, share, Shorts or live video link.');
  }
  return { videoId, position: startOf(url) };
}

/**
 * The id as the address has it, which the caller still tests against ID; null or undefined where
 * host or path has none.
 */
function videoIdOf({ hostname, pathname, searchParams }: URL): string | null | undefined {
  if (hostname === YOUTUBE_SHORT_DOMAIN) return pathname.slice(1);
  if (!VIDEO_HOSTS.includes(hostname)) return null;
  if (pathname === '/watch') return searchParams.get('v');
  return /^\/(?:shorts|embed|live)\/([^/]*)/.exec(pathname)?.[1];
}

/**
 * "t" wins over "start"; without either the empty text matches START and gives 0. "1h2m3s" gives
 * 3600 + 120 + 3 = 3723, and "90" fills the first group alone and gives 90.
 */
function startOf({ searchParams }: URL): number {
  const parts = START.exec(searchParams.get('t') ?? searchParams.get('start') ?? '');
  if (!parts) throw new Error('The video start time is not valid.');
  const [seconds = 0, hours = 0, minutes = 0, rest = 0] = parts.slice(1).map((part) => Number(part ?? 0));
  const start = seconds + hours * 3600 + minutes * 60 + rest;
  if (start > MAX_START_SECONDS) throw new Error('The video start time must be within seven days.');
  return start;
}

export function tryParseYouTubeLink(text: string): YouTubeLink | null {
  try {
    return parseYouTubeLink(text);
  } catch {
    return null;
  }
}

export function parseYouTubePlaylistId(text: string): string | null {
  if (!URL.canParse(text.trim())) return null;
  const { hostname, searchParams } = new URL(text.trim());
  const id = searchParams.get('list');
  return id && PLAYLIST_HOSTS.includes(hostname) && PLAYLIST_ID.test(id) ? id : null;
}
