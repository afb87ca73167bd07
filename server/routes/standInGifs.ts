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

type Disc = [x: number, y: number, radius: number, colour: number];

/** What moves around the face, for each title. `time` runs from 0 to 1 and `swing` to and fro. */
const MOTIFS: readonly ((time: number, swing: number) => Disc[])[] = [
  (_, swing) => face(60 + 16 * swing, 46 - 8 * Math.abs(swing)),
  (_, swing) => [...face(60, 40), ...[-1, 1].map((side): Disc => [60 + side * (18 + 8 * swing), 70, 9, 4])],
  (_, swing) => [...face(52, 48), [94 + 8 * swing, 30, 9, 4]],
  (time) => [...burst(time), ...face(60, 52)],
  (time) => [
    [44, 32, 9, 2],
    [76, 32, 9, 2],
    ...face(60, 52, 1.5),
    ...[0, 1, 2].map((n): Disc => [88 + 7 * n, 44 - 12 * n - 8 * time, 2 + n, 5]),
  ],
  (time) => [
    ...face(60, 46),
    ...Array.from(
      { length: 16 },
      (_, n): Disc => [(n * 37) % WIDTH, (n * 23 + time * HEIGHT) % HEIGHT, 3, 4 + (n % 2)],
    ),
  ],
];

const face = (x: number, y: number, eye = 3): Disc[] => [
  [x, y, 24, 2],
  [x - 9, y - 5, eye, 3],
  [x + 9, y - 5, eye, 3],
  // A smile is what the second disc leaves of the first.
  [x, y + 6, 9, 3],
  [x, y + 2, 9, 2],
];

const burst = (time: number): Disc[] =>
  Array.from({ length: 9 }, (_, n) => {
    const angle = Math.PI * (1 + n / 8);
    const distance = 22 + 36 * time;
    return [60 + distance * Math.cos(angle), 44 + distance * Math.sin(angle), 5 - 3 * time, 4 + (n % 2)];
  });

/** Background, its lighter middle, skin, ink and two colours for the rest, for each service. */
const PALETTES = [
  [0x3b2a6b, 0x5a3d8a, 0xffc98a, 0x241348, 0xff9d68, 0x7fd8be],
  [0x27566b, 0x357a8a, 0xffe3b0, 0x12303f, 0xff8a7a, 0xffd66b],
] as const;

/** A face that does what the title says. */
function drawGif(variant: number): Buffer {
  const word = (value: number) => [value & 255, value >> 8];
  const colours = PALETTES[Math.floor(variant / TITLES.length) % PALETTES.length] ?? PALETTES[0];
  const palette = Array.from({ length: COLOURS }, (_, index) => {
    const colour = colours[index] ?? 0;
    return [colour >> 16, (colour >> 8) & 255, colour & 255];
  }).flat();
  const bytes = [...Buffer.from('GIF89a'), ...word(WIDTH), ...word(HEIGHT), 0xf6, 0, 0, ...palette];
  bytes.push(0x21, 0xff, 11, ...Buffer.from('NETSCAPE2.0'), 3, 1, 0, 0, 0);
  for (let frame = 0; frame < FRAMES; frame++) {
    bytes.push(0x21, 0xf9, 4, 0, ...word(8), 0, 0, 0x2c, 0, 0, 0, 0, ...word(WIDTH), ...word(HEIGHT), 0, 7);
    const time = frame / FRAMES;
    const moving = MOTIFS[variant % MOTIFS.length]?.(time, Math.sin(time * 2 * Math.PI)) ?? [];
    const discs: Disc[] = [[60, 45, 40, 1], ...moving];
    const pixels = Array.from({ length: WIDTH * HEIGHT }, (_, at) => {
      const [x, y] = [at % WIDTH, Math.floor(at / WIDTH)];
      return discs.findLast(([cx, cy, radius]) => Math.hypot(x - cx, y - cy) <= radius)?.[3] ?? 0;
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
