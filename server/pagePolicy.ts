/**
 * What the page may load and run, and that no other site may frame it: a second lock, should somebody's text
 * ever be taken for code.
 */
import { SPOTIFY_URL, YOUTUBE_EMBED_URL } from '@/core/config';

const originOf = (address: string) => new URL(address).origin;

const POLICY = {
  'default-src': ["'self'"],
  // Decoders of 3D models are compiled in the page. Worklets have to be files (`?url&no-inline`), not blobs.
  'script-src': ["'self'", "'wasm-unsafe-eval'"],
  'worker-src': ["'self'", 'blob:'],
  // Menus and dialogs write a style element to hold the page still behind them.
  'style-src': ["'self'", "'unsafe-inline'"],
  'font-src': ["'self'", 'data:'],
  // Messages show pictures and films from anywhere once their reader asks for them, and can save them.
  'img-src': ["'self'", 'https:', 'data:', 'blob:'],
  'media-src': ["'self'", 'https:', 'data:', 'blob:'],
  'connect-src': ["'self'", 'https:', 'wss:', 'data:', 'blob:'],
  'frame-src': ["'self'", originOf(SPOTIFY_URL), originOf(YOUTUBE_EMBED_URL)],
  'object-src': ["'none'"],
  'base-uri': ["'none'"],
  'form-action': ["'self'"],
  'frame-ancestors': ["'none'"],
};

export const PAGE_HEADERS = {
  'Content-Security-Policy': Object.entries(POLICY)
    .map(([what, sources]) => `${what} ${sources.join(' ')}`)
    .join('; '),
  // For browsers that don't know the last rule above.
  'X-Frame-Options': 'DENY',
  'X-Content-Type-Options': 'nosniff',
  'Referrer-Policy': 'strict-origin-when-cross-origin',
};
