/** Reads what a page says about itself in its head, and nothing beyond. */
import { Parser } from 'htmlparser2';
import type { LinkPreview } from '@/core/wire/messages';

const MAX_HEAD_BYTES = 512 * 1024;
const MAX_LENGTHS = { siteName: 100, title: 300, authorName: 100, description: 600 };

export async function readPreview(
  body: AsyncIterable<Uint8Array>,
  contentType: string,
  url: URL,
): Promise<LinkPreview> {
  const said = new Map<string, string>();
  let title = '';
  let inTitle = false;
  let headIsOver = false;
  const parser = new Parser({
    onopentag(name, { property, name: key, content }) {
      if (name === 'body') headIsOver = true;
      if (headIsOver) return;
      inTitle = name === 'title';
      const subject = (property ?? key)?.toLowerCase();
      if (name === 'meta' && subject && content && !said.has(subject)) said.set(subject, content);
    },
    ontext(text) {
      if (inTitle && !headIsOver) title += text;
    },
    onclosetag(name) {
      inTitle = false;
      if (name === 'head') headIsOver = true;
    },
  });

  let decoder: TextDecoder | undefined;
  let bytes = 0;
  for await (const chunk of body) {
    decoder ??= decoderFor(contentType, chunk);
    parser.write(decoder.decode(chunk.subarray(0, MAX_HEAD_BYTES - bytes), { stream: true }));
    bytes += chunk.length;
    if (headIsOver || bytes >= MAX_HEAD_BYTES) break;
  }

  const first = (...names: string[]) => names.map((name) => said.get(name)).find(Boolean);
  const image = first('og:image:secure_url', 'og:image', 'twitter:image');
  const words = {
    siteName: first('og:site_name') ?? url.hostname.replace(/^www\./, ''),
    title: first('og:title', 'twitter:title') ?? title,
    authorName: first('author'),
    description: first('og:description', 'twitter:description', 'description'),
  };
  const preview: LinkPreview = { url: url.href };
  for (const [key, text = ''] of Object.entries(words)) {
    const max = MAX_LENGTHS[key as keyof typeof words];
    const tidy = text.replace(/\s+/g, ' ').trim();
    if (tidy) preview[key as keyof typeof words] = tidy.length > max ? `${tidy.slice(0, max - 1)}…` : tidy;
  }
  if (image && URL.canParse(image, url.href)) {
    const { protocol, href } = new URL(image, url);
    if (protocol === 'https:' || protocol === 'http:') preview.image = href;
  }
  if (first('og:type')?.startsWith('video')) preview.kind = 'video';
  return preview;
}

/** Pages name their encoding in the header, or within their first bytes. */
function decoderFor(contentType: string, start: Uint8Array): TextDecoder {
  const charset = /charset=["']?([\w-]+)/i;
  const beginning = Buffer.from(start.subarray(0, 1024)).toString('latin1');
  const label = (charset.exec(contentType) ?? charset.exec(beginning))?.[1];
  try {
    return new TextDecoder(label);
  } catch {
    return new TextDecoder();
  }
}
