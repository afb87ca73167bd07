import { mkdir, readFile } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { chromium } from '@playwright/test';
import { build } from 'esbuild';
import { firstColour } from '@/characters/appearance/firstColours';
import {
  ACCESSORIES_BY_SLOT,
  AURAS,
  HELD_ITEMS,
  MOVE_STYLES,
  PETS,
  TRAILS,
} from '@/core/characters/extraOptions';
import { PART_OPTION_LABELS, STYLIZED_LOOKS } from '@/core/characters/figureOptions';
import type { Appearance } from '@/core/wire/characters';
import type { Shot, Subject } from './figureStage';

type Look = Partial<Appearance>;

const AT_REST: Shot[] = [
  { turn: 0 },
  { turn: 40 },
  { turn: 90 },
  { turn: 180 },
  { turn: 12, close: true },
  { turn: 50, mode: 'walk', at: 0.85 },
  { turn: 90, mode: 'walk', at: 1.2 },
  { turn: 40, mode: 'sit' },
  { turn: 10, emote: 'wave', at: 0.7 },
];
/** Rooms show people from behind most of the time. */
const MOVING: Shot[] = [
  { turn: 180 },
  ...[0.66, 0.74, 0.82, 0.9].map((at): Shot => ({ mode: 'walk', turn: 150, at })),
  { mode: 'walk', turn: 90, at: 0.74 },
  { mode: 'walk', turn: 20, at: 0.74 },
  ...[20, 90, 160].map((turn): Shot => ({ mode: 'sit', turn })),
  ...[20, 160].map((turn): Shot => ({ mode: 'sit', turn, wear: { sitStyle: 1 } })),
  { mode: 'sit', turn: 110, wear: { sitStyle: 3 } },
  { emote: 'crouch', at: 0.5, turn: 150 },
];
const EMOTES: Shot[] = [
  { emote: 'wave', at: 0.6 },
  { emote: 'yes', at: 0.4 },
  { emote: 'no', at: 0.4 },
  { emote: 'jump', at: 0.4 },
  { emote: 'crouch', at: 0.5 },
  { emote: 'crouch', at: 0.5, turn: 80 },
  { emote: 'cheer', at: 0.6 },
  { emote: 'dance', at: 0.9 },
  { emote: 'dance', at: 1.3 },
  { emote: 'spin', at: 0.6 },
];
const WEARING: Shot[] = [
  { turn: 0, close: true },
  { turn: 40, close: true },
  { turn: 90, close: true },
  { turn: 180, close: true },
];
const CARRYING: Shot[] = [
  { turn: 0 },
  { turn: 45 },
  { turn: -60 },
  { turn: 180 },
  { turn: 30, mode: 'walk', at: 0.85 },
  { turn: 30, mode: 'sit' },
  { turn: -30, emote: 'wave', at: 0.7 },
  { turn: -30, emote: 'cheer', at: 0.7 },
];

const FEMININE: Look = { body: 'feminine', hairColor: '#a4532f', topColor: '#d9788f' };
const MODELS: Look[] = [
  {},
  FEMININE,
  { family: 'studio' },
  { ...FEMININE, family: 'studio', head: 1 },
  { family: 'cute', look: 4 },
  { family: 'anime', look: 3 },
];

const each = <Each>(options: readonly unknown[], look: (choice: number) => Each, start = 1) =>
  options.slice(start).map((_, index) => look(index + start));
const rows = (looks: Look[], shots: Shot[]): Subject[] => looks.map((look) => ({ look, shots }));

/** In the colour in which people first see it. */
const worn = (slot: Parameters<typeof firstColour>[0], item: number): Look => ({
  [`${slot}Item`]: item,
  [`${slot}Color`]: firstColour(slot, item),
});

/** One place in each part of the three models at once, then mixed. */
const MIXES = [
  [0, 0, 0, 0],
  [1, 1, 1, 1],
  [2, 2, 2, 2],
  [1, 0, 2, 1],
  [2, 1, 0, 2],
  [0, 2, 1, 0],
].map(([head, top, bottom, shoes]) => ({ head, top, bottom, shoes }));

/** Everybody who can wear something, since hats and bags must sit on all of them. */
const EVERYBODY: Look[] = [
  ...[0, 1, 2].map((part) => ({ head: part, top: part, bottom: part, shoes: part })),
  ...[0, 1, 2].map((part) => ({ ...FEMININE, head: part, top: part, bottom: part, shoes: part })),
  ...each<Look>(STYLIZED_LOOKS.cute, (look) => ({ family: 'cute', look }), 0),
  ...each<Look>(STYLIZED_LOOKS.anime, (look) => ({ family: 'anime', look }), 0),
  ...[{}, FEMININE].flatMap((body) =>
    each<Look>(PART_OPTION_LABELS.head, (head) => ({ ...body, family: 'studio', head, top: head % 3 }), 0),
  ),
];
const SLIM: Look = { height: 155, build: -30, chest: -30, hips: -25, glutes: -25 };
const BROAD: Look = { height: 195, build: 30, chest: 40, hips: 30, glutes: 30 };

const SHEETS: Record<string, Subject[]> = {
  classic: rows([...MIXES, ...MIXES.map((mix) => ({ ...FEMININE, ...mix }))], AT_REST),
  cute: rows(
    each(STYLIZED_LOOKS.cute, (look) => ({ family: 'cute', look }), 0),
    AT_REST,
  ),
  anime: rows(
    each(STYLIZED_LOOKS.anime, (look) => ({ family: 'anime', look }), 0),
    AT_REST,
  ),
  studio: rows(
    [{}, FEMININE].flatMap((body) =>
      each(
        PART_OPTION_LABELS.head,
        (head) => ({
          ...body,
          family: 'studio',
          head,
          top: head % 3,
          bottom: (head + 1) % 3,
          shoes: head % 3,
        }),
        0,
      ),
    ),
    AT_REST,
  ),
  moving: rows(EVERYBODY, MOVING),
  emotes: rows(MODELS, EMOTES),
  sitting: rows(
    MODELS.flatMap((model) => each(MOVE_STYLES.sitStyle, (sitStyle) => ({ ...model, sitStyle }), 0)),
    [0, 45, 90, 180].map((turn) => ({ mode: 'sit', turn })),
  ),
  walking: rows(
    MODELS.flatMap((model) => each(MOVE_STYLES.walkStyle, (walkStyle) => ({ ...model, walkStyle }), 0)),
    [0.6, 0.65, 0.7, 0.75, 0.8, 0.85, 0.9].map((at) => ({ mode: 'walk', turn: 80, at })),
  ),
  head: rows(
    each(ACCESSORIES_BY_SLOT.head, (item) => worn('head', item)),
    WEARING,
  ),
  face: rows(
    each(ACCESSORIES_BY_SLOT.face, (item) => worn('face', item)),
    WEARING,
  ),
  back: rows(
    each(ACCESSORIES_BY_SLOT.back, (item) => worn('back', item)),
    CARRYING,
  ),
  held: rows(
    each(HELD_ITEMS, (item) => worn('held', item)),
    CARRYING,
  ),
  hats: rows(
    EVERYBODY,
    each(ACCESSORIES_BY_SLOT.head, (headItem) => ({ close: true, turn: 25, wear: worn('head', headItem) })),
  ),
  faces: rows(
    EVERYBODY,
    each(ACCESSORIES_BY_SLOT.face, (faceItem) => faceItem).flatMap((faceItem) =>
      [0, 60].map((turn) => ({ close: true, turn, wear: worn('face', faceItem) })),
    ),
  ),
  backs: rows(
    EVERYBODY,
    each(ACCESSORIES_BY_SLOT.back, (backItem) => ({
      turn: backItem < 3 ? 20 : 150,
      wear: worn('back', backItem),
    })),
  ),
  capes: rows(
    EVERYBODY,
    [
      { turn: 160 },
      { turn: 90 },
      { turn: 150, mode: 'walk', at: 0.8 },
      { turn: 160, mode: 'sit' },
      { turn: 90, mode: 'sit' },
      { turn: 130, mode: 'sit', wear: { sitStyle: 1 } },
    ].map((shot) => ({ ...shot, wear: { ...worn('back', 7), ...shot.wear } }) as Shot),
  ),
  hands: rows(
    EVERYBODY,
    each(HELD_ITEMS, (heldItem) => ({ turn: 20, wear: worn('held', heldItem) })),
  ),
  shapes: rows(
    [{}, FEMININE].flatMap((body) =>
      [SLIM, BROAD].flatMap((shape) =>
        [0, 1, 2].map((part) => ({
          ...body,
          ...shape,
          family: 'studio',
          head: part + 1,
          top: part,
          bottom: part,
          shoes: part,
        })),
      ),
    ),
    AT_REST,
  ),
  tablet: rows(MODELS, CARRYING).map((subject) => ({ ...subject, tablet: true })),
  pets: rows(
    each(PETS, (pet) => ({ pet })),
    [{ turn: 0 }, { turn: 60 }, { turn: 180 }, { turn: 60, mode: 'walk', at: 2 }],
  ),
  effects: rows(
    [...each(AURAS, (aura) => ({ aura })), ...each(TRAILS, (trail) => ({ trail }))],
    [{ turn: 0 }, { turn: 60, mode: 'walk' }],
  ),
};

const PUBLIC = new URL('../../../public/', import.meta.url);
const TO = fileURLToPath(new URL('../sheets/app/', import.meta.url));

/**
 * npx tsx scripts/characters/check/figures.ts [sheet...] [--on='{"family":"cute"}'] [--rows=2-4,7]
 * Draws the app's figures with all they can wear, hold and do into `sheets/app/`. `--on` says who wears it; single rows are
 * drawn larger.
 */
const args = process.argv.slice(2);
const names = args.filter((arg) => !arg.startsWith('--'));
const option = (name: string) => args.find((arg) => arg.startsWith(`--${name}`))?.split('=')[1];
const on: Look = JSON.parse(option('on') ?? '{}');
/** Such as 2-4,7. */
const ranges = option('rows')
  ?.split(',')
  .map((range) => range.split('-').map(Number));
const isAsked = (row: number) => !ranges || ranges.some(([from = 0, to = from]) => row >= from && row <= to);
const [width, height] = option('rows') ? [280, 400] : [180, 260];

const code = await build({
  entryPoints: [fileURLToPath(new URL('./figureStage.ts', import.meta.url))],
  bundle: true,
  write: false,
  format: 'iife',
});
const browser = await chromium.launch({
  executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
  args: ['--no-sandbox', '--use-angle=swiftshader', '--enable-unsafe-swiftshader'],
});
try {
  await mkdir(TO, { recursive: true });
  for (const [name, whole] of Object.entries(SHEETS)) {
    if (names.length && !names.includes(name)) continue;
    const subjects = whole.filter((_, index) => isAsked(index + 1));
    const page = await browser.newPage({
      viewport: {
        width: Math.max(...subjects.map(({ shots }) => shots.length)) * width,
        height: subjects.length * height,
      },
    });
    page.on('console', (message) => console.log(message.text()));
    page.on('pageerror', (error) => console.log(error.message));
    await page.route('**/*', async (route) => {
      const { pathname } = new URL(route.request().url());
      if (pathname === '/')
        return route.fulfill({
          contentType: 'text/html',
          body: `<body style="margin:0;background:linear-gradient(#5a6185,#232638) 0 0/100% ${height}px">`,
        });
      const body = await readFile(new URL(`.${pathname}`, PUBLIC)).catch(() => null);
      return route.fulfill(body ? { body } : { status: 404 });
    });
    await page.goto('http://figures.test/');
    await page.addScriptTag({ content: code.outputFiles[0]?.text ?? '' });
    const dressed = subjects.map((subject) => ({ ...subject, look: { ...subject.look, ...on } }));
    await page.evaluate(
      ([dressed, width, height]) =>
        (globalThis as never as { drawFigures(...args: unknown[]): Promise<void> }).drawFigures(
          dressed,
          width,
          height,
        ),
      [dressed, width, height] as const,
    );
    await page.screenshot({ path: `${TO}${name}.png` });
    await page.close();
    console.log(`${TO}${name}.png`);
  }
} finally {
  await browser.close();
}
