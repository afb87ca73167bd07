/** The page that plays videos inside messages. */
import { createHash } from 'node:crypto';
import { YOUTUBE_EMBED_URL } from '@/core/config';
import type { Area } from '../area';

/**
 * Reads `#v={video id}&t={start second}`, and pauses when the chat around it says "pause". It has an address on the web,
 * which the player asks of its surroundings.
 */
const EMBED_SCRIPT = `
const given = new URLSearchParams(location.hash.slice(1));
const id = given.get('v') ?? '';
if (/^[\\w-]{11}$/.test(id)) {
  const player = document.createElement('iframe');
  player.src = ${JSON.stringify(YOUTUBE_EMBED_URL)} + '/embed/' + id + '?autoplay=1&enablejsapi=1&start=' + (parseInt(given.get('t')) || 0);
  player.title = 'Video player';
  player.allow = 'autoplay; encrypted-media; picture-in-picture; fullscreen';
  player.allowFullscreen = true;
  player.referrerPolicy = 'strict-origin-when-cross-origin';
  document.body.replaceChildren(player);
  addEventListener('message', ({ source, data }) => {
    if (source === parent && data === 'pause')
      player.contentWindow.postMessage('{"event":"command","func":"pauseVideo","args":[]}', new URL(player.src).origin);
  });
}
`;
/**
 * Kept apart from the page because its hash goes into the policy, and so must match the text in
 * the page exactly.
 */
const EMBED_STYLE =
  'html,body,iframe{width:100%;height:100%;margin:0;border:0;background:#000;color:#fff;font-family:sans-serif}iframe{display:block}';
/**
 * Script and style fill their tags with nothing around them: a browser hashes all the text between
 * the tags, so even one added space would block them. The sentence in the body stays visible
 * unless the script finds a valid id and replaces it with the player.
 */
const EMBED_PAGE = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<title>Video</title>
<style>${EMBED_STYLE}</style>
<body>This video can’t be shown.<script>${EMBED_SCRIPT}</script>
`;
/**
 * The single quotes belong to the policy's syntax; without them the hash would not count as one.
 */
const hashOf = (content: string) => `'sha256-${createHash('sha256').update(content).digest('base64')}'`;
/**
 * Everything not listed is blocked, so the page can run its own script and frame only the player's
 * origin.
 */
const EMBED_POLICY = [
  "default-src 'none'",
  `script-src ${hashOf(EMBED_SCRIPT)}`,
  `style-src ${hashOf(EMBED_STYLE)}`,
  `frame-src ${new URL(YOUTUBE_EMBED_URL).origin}`,
].join('; ');

export function videoEmbedRoutes({ app }: Area): void {
  // Browsers keep the part after `#` to themselves, so the server never sees the video's id and
  // gives everyone the same page.
  app.get('/lounge/embed', (_request, reply) =>
    reply.type('text/html').header('Content-Security-Policy', EMBED_POLICY).send(EMBED_PAGE),
  );
}
