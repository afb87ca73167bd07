/** Answers in the form of both GIF services, for builds that have no keys for them. */
import type { FastifyRequest } from 'fastify';
import type { Area } from '../area';

const BASE = '/api/stand-in';
const TITLES = ['Happy dance', 'Slow clap', 'Waving hello', 'Mind blown', 'Sleepy cat', 'Party time'];
const WIDTH = 120;
const HEIGHT = 90;
const FRAMES = 8;
const COLOURS = 128;

const mediaPath = (index: number) => `${BASE}/media/${index}.gif`;

function found({ query, params }: FastifyRequest): { title: string; index: number }[] {
  const wanted = String((query as { q?: unknown }).q ?? '').toLowerCase();
  const isSearch = (params as { kind: string }).kind === 'search';
  return TITLES.map((title, index) => ({ title, index })).filter(
    ({ title }) => !isSearch || title.toLowerCase().includes(wanted),
  );
}

export function standInGifRoutes({ app }: Area): void {
  app.get(`${BASE}/giphy/v1/gifs/:kind`, (request) => ({
    data: found(request).map(({ title, index }) => ({
      id: `first-${index}`,
      title,
      images: { fixed_width: { url: mediaPath(index) }, original: { url: mediaPath(index) } },
    })),
  }));

  // The key's place in the address is empty.
  app.get(`${BASE}/klipy/api/v1//gifs/:kind`, (request) => ({
    data: {
      data: found(request).map(({ title, index }) => ({
        id: index,
        title,
        file: { md: { gif: { url: mediaPath(index + TITLES.length) } } },
      })),
    },
  }));

  app.get(`${BASE}/media/:file`, (request, reply) =>
    reply
      .type('image/gif')
      .send(drawGif(Number.parseInt((request.params as { file: string }).file, 10) || 0)),
  );
}

/** Coloured rings that move outwards. */
function drawGif(variant: number): Buffer {
  const word = (value: number) => [value & 255, value >> 8];
  const palette = Array.from({ length: COLOURS }, (_, index) => {
    const wave = (shift: number) =>
      Math.round(150 + 90 * Math.sin(((index + shift) / COLOURS) * 2 * Math.PI + variant));
    return [wave(0), wave(30), wave(70)];
  }).flat();
  const bytes = [...Buffer.from('GIF89a'), ...word(WIDTH), ...word(HEIGHT), 0xf6, 0, 0, ...palette];
  bytes.push(0x21, 0xff, 11, ...Buffer.from('NETSCAPE2.0'), 3, 1, 0, 0, 0);
  for (let frame = 0; frame < FRAMES; frame++) {
    bytes.push(0x21, 0xf9, 4, 0, ...word(8), 0, 0, 0x2c, 0, 0, 0, 0, ...word(WIDTH), ...word(HEIGHT), 0, 7);
    const pixels = Array.from({ length: WIDTH * HEIGHT }, (_, at) => {
      const distance = Math.hypot((at % WIDTH) - WIDTH / 2, Math.floor(at / WIDTH) - HEIGHT / 2);
      return Math.round(distance * 2 + COLOURS * (1 - frame / FRAMES)) % COLOURS;
    });
    // Clearing the decoder's table before it grows keeps every code at one byte, so no compressor is needed.
    for (let at = 0; at < pixels.length; at += 120) {
      const block = pixels.slice(at, at + 120);
      bytes.push(block.length + 1, 0x80, ...block);
    }
    bytes.push(1, 0x81, 0);
  }
  bytes.push(0x3b);
  return Buffer.from(bytes);
}
