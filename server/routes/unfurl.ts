/** What links lead to: previews of public pages, and the page that plays videos inside messages. */
import { createHash } from 'node:crypto';
import { YOUTUBE_EMBED_URL } from '@/core/config';
import type { LinkPreview } from '@/core/wire/records';
import type { Area } from '../area';
import { text } from '../checks';
import { notFound } from '../refusal';
import { READY_PREVIEWS } from '../seed/readyPreviews';
import { type Network, openPublicPage } from '../unfurl/openPublicPage';
import { readPreview } from '../unfurl/readPreview';

const TIMEOUT_MS = 8000;

export function unfurlRoutes({ app, handle }: Area): void {
  handle('unfurl', async ({ query }) => {
    const link = text(query.url, 'Link', { min: 1, max: 2000 });
    const preview = READY_PREVIEWS[link] ?? (await unfurl(link).catch(() => null));
    // Why a page can't be read is not told: the answer would map out the network around the server.
    if (!preview) throw notFound('A preview of that page');
    return preview;
  });

  app.get('/lounge/embed', (_request, reply) =>
    reply.type('text/html').header('Content-Security-Policy', EMBED_POLICY).send(EMBED_PAGE),
  );
}

export async function unfurl(link: string, network?: Network): Promise<LinkPreview | null> {
  const signal = AbortSignal.timeout(TIMEOUT_MS);
  const timeUp = new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(signal.reason), { once: true });
  });
  // Looking up a name can't be called off, so its answer is not waited for either.
  return Promise.race([read(link, signal, network), timeUp]);
}

async function read(link: string, signal: AbortSignal, network?: Network): Promise<LinkPreview | null> {
  const { url, answer } = await openPublicPage(link, signal, network);
  const { 'content-type': type = '', 'content-encoding': encoding = 'identity' } = answer.headers;
  const isPage = answer.status === 200 && /^(text\/html|application\/xhtml\+xml)\b/i.test(type);
  if (isPage && encoding === 'identity') return readPreview(answer.body, type, url);
  answer.close();
  return null;
}

/** Reads `#v={video id}&t={start second}`. It has an address on the web, which the player asks of its surroundings. */
const EMBED_SCRIPT = `
const given = new URLSearchParams(location.hash.slice(1));
const id = given.get('v') ?? '';
if (/^[\\w-]{11}$/.test(id)) {
  const player = document.createElement('iframe');
  player.src = ${JSON.stringify(YOUTUBE_EMBED_URL)} + '/embed/' + id + '?autoplay=1&start=' + (parseInt(given.get('t')) || 0);
  player.title = 'Video player';
  player.allow = 'autoplay; encrypted-media; picture-in-picture; fullscreen';
  player.allowFullscreen = true;
  player.referrerPolicy = 'strict-origin-when-cross-origin';
  document.body.replaceChildren(player);
}
`;
const EMBED_STYLE =
  'html,body,iframe{width:100%;height:100%;margin:0;border:0;background:#000;color:#fff;font-family:sans-serif}iframe{display:block}';
const EMBED_PAGE = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<title>Video</title>
<style>${EMBED_STYLE}</style>
<body>This video can’t be shown.<script>${EMBED_SCRIPT}</script>
`;
const hashOf = (content: string) => `'sha256-${createHash('sha256').update(content).digest('base64')}'`;
const EMBED_POLICY = [
  "default-src 'none'",
  `script-src ${hashOf(EMBED_SCRIPT)}`,
  `style-src ${hashOf(EMBED_STYLE)}`,
  `frame-src ${new URL(YOUTUBE_EMBED_URL).origin}`,
].join('; ');
