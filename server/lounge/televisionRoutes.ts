/** The page that plays the room's video on its television. */
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { YOUTUBE_EMBED_URL } from '@/core/config';
import type { Area } from '../area';

/**
 * Read once when the module loads, so the page and its hash use the same text until the server
 * restarts.
 */
const SCRIPT = readFileSync(new URL('./televisionPage.js', import.meta.url), 'utf8');
const STYLE =
  'html,body,iframe{width:100%;height:100%;margin:0;border:0;background:#000;overflow:hidden}iframe{display:block}';
/**
 * The hashes cover exactly what stands between the tags. Even a space added there would make the
 * browser refuse the style or the script.
 */
const PAGE = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<title>Television</title>
<style>${STYLE}</style>
<body data-player="${YOUTUBE_EMBED_URL}"><script type="module">${SCRIPT}</script>
`;

const hashOf = (content: string) => `'sha256-${createHash('sha256').update(content).digest('base64')}'`;
/**
 * Whatever has no entry of its own here falls back to 'none' and is blocked.
 */
const POLICY = [
  "default-src 'none'",
  `script-src ${hashOf(SCRIPT)}`,
  `style-src ${hashOf(STYLE)}`,
  `frame-src ${new URL(YOUTUBE_EMBED_URL).origin}`,
].join('; ');

export function televisionRoutes({ app }: Area): void {
  app.get('/lounge/player', (_request, reply) =>
    reply.type('text/html').header('Content-Security-Policy', POLICY).send(PAGE),
  );
}
