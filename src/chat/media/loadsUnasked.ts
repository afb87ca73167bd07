import { API_BASE_URL, GIF_DOMAINS, VIDEO_STILL_URL } from '@/core/config';

const OWN_ORIGINS = [API_BASE_URL, VIDEO_STILL_URL].map((url) => new URL(url).origin);

/**
 * Whether a message may load a picture, film or sound by itself: everyone who reads it then calls that server.
 * Members choose these addresses, so only our own uploads and the hosts of our configuration are called unasked.
 */
export function loadsUnasked(url: string): boolean {
  if (!URL.canParse(url)) return false;
  const { protocol, origin, hostname } = new URL(url);
  if (protocol === 'data:' || protocol === 'blob:' || OWN_ORIGINS.includes(origin)) return true;
  return (
    protocol === 'https:' &&
    GIF_DOMAINS.some((domain) => hostname === domain || hostname.endsWith(`.${domain}`))
  );
}
