/**
 * Every address and key that a build can set, read from `VITE_*` variables at build time, and by the local server
 * when it starts.
 * The defaults work on one machine: the page and its server share one address.
 */
const env: Record<string, unknown> = import.meta.env ?? globalThis.process?.env ?? {};

function setting(name: string, fallback = ''): string {
  return String(env[`VITE_${name}`] ?? '').replace(/\/+$/, '') || fallback;
}

const pageOrigin = typeof location === 'undefined' ? 'http://localhost:4600' : location.origin;

/** Origin of the server: REST paths, hub paths and media paths are appended to it. */
export const API_BASE_URL = setting('API_BASE_URL', pageOrigin);
/** Public address of the web app: share links start with it, and only its links open in place. */
export const PUBLIC_WEB_URL = setting('PUBLIC_WEB_URL', pageOrigin);
/** Serves `/android/latest.json`, which announces newer phone packages. */
export const UPDATE_SERVER_URL = setting('UPDATE_SERVER_URL', API_BASE_URL);

/** They tell calls how this device is reached from outside, until the server has sent its own list. */
export const STUN_URLS = [
  setting('STUN_URL', 'stun:stun.l.google.com:19302'),
  setting('SECOND_STUN_URL', 'stun:stun1.l.google.com:19302'),
];

/**
 * GIF providers. The base of the first ends in `/v1/gifs`. Without a key, the local server answers in a provider's
 * place with a few GIFs of its own; other servers don't, and the provider is shown as unavailable.
 */
export const GIPHY_API_KEY = setting('GIPHY_API_KEY');
export const GIPHY_API_URL = setting(
  'GIPHY_API_URL',
  GIPHY_API_KEY ? 'https://api.giphy.com/v1/gifs' : `${API_BASE_URL}/api/stand-in/giphy/v1/gifs`,
);
export const GIPHY_FALLBACK_API_KEY = setting('GIPHY_FALLBACK_API_KEY');
export const KLIPY_API_KEY = setting('KLIPY_API_KEY');
export const KLIPY_API_URL = setting(
  'KLIPY_API_URL',
  KLIPY_API_KEY ? 'https://api.klipy.com' : `${API_BASE_URL}/api/stand-in/klipy`,
);
/** Attachments from these domains and their subdomains count as GIFs. */
export const GIF_DOMAINS = [setting('GIPHY_DOMAIN', 'giphy.com'), setting('KLIPY_DOMAIN', 'klipy.com')];

/** Stills of videos (`/vi/{id}/hqdefault.jpg` is appended). */
export const VIDEO_STILL_URL = setting('VIDEO_STILL_URL', 'https://i.ytimg.com');
/** Store pages of games (`/app/{id}` is appended). */
export const GAME_STORE_URL = setting('GAME_STORE_URL', 'https://store.steampowered.com');
/** Their header pictures (`/steam/apps/{id}/header.jpg` is appended). */
export const GAME_IMAGE_URL = setting('GAME_IMAGE_URL', 'https://cdn.cloudflare.steamstatic.com');
/** Logos of games that the store does not have (`/wiki/Special:FilePath/{file}` is appended). */
export const LOGO_URL = setting('LOGO_URL', 'https://commons.wikimedia.org');

/** Pages of films and series (`/{movie or tv}/{id}` is appended), and the catalogue's logo, shown as it asks for. */
export const TMDB_URL = setting('TMDB_URL', 'https://www.themoviedb.org');
export const TMDB_LOGO_URL = setting(
  'TMDB_LOGO_URL',
  'https://www.themoviedb.org/assets/2/v4/logos/v2/blue_short-8e7b30f73a4020692ccca9c88bafe5dcb6f8a62a4c6bc55cd9ba82bb2cd95f6c.svg',
);
/** Credited for knowing where titles can be seen. */
export const JUSTWATCH_URL = setting('JUSTWATCH_URL', 'https://www.justwatch.com');
/** Pages of videos (`/watch?v={id}` is appended) and what is found (`/results?search_query={words}`). */
export const YOUTUBE_URL = setting('YOUTUBE_URL', 'https://www.youtube.com');

/** Theme songs on profiles: links are recognised by these addresses, and played through the embedding ones. */
export const SPOTIFY_URL = setting('SPOTIFY_URL', 'https://open.spotify.com');
/** Covers of albums come from its subdomains. */
export const SPOTIFY_IMAGE_DOMAIN = setting('SPOTIFY_IMAGE_DOMAIN', 'scdn.co');
export const YOUTUBE_DOMAIN = setting('YOUTUBE_DOMAIN', 'youtube.com');
export const YOUTUBE_SHORT_DOMAIN = setting('YOUTUBE_SHORT_DOMAIN', 'youtu.be');
export const YOUTUBE_EMBED_URL = setting('YOUTUBE_EMBED_URL', 'https://www.youtube-nocookie.com');
