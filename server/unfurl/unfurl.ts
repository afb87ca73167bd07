/** Reads what the public page behind a link says about itself. */
import type { LinkPreview } from '@/core/wire/messages';
import { type Network, openPublicPage } from './openPublicPage';
import { readPreview } from './readPreview';

const TIMEOUT_MS = 8000;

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
