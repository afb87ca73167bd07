import { GIF_DOMAINS } from '@/core/config';

/** Whether an image moves, judged by its type, its name or the provider it comes from. */
export function isGifUrl(url: string, type?: string | null): boolean {
  if (type === 'image/gif' || /\.gif(?:[?#]|$)/i.test(url)) return true;
  try {
    const { hostname } = new URL(url, 'http://relative.invalid');
    return GIF_DOMAINS.some((domain) => hostname === domain || hostname.endsWith(`.${domain}`));
  } catch {
    return false;
  }
}
