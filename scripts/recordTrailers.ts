/**
 * Films the pictures of some invented games, so that the local server has trailers to play: `npx tsx scripts/recordTrailers.ts`.
 * The browser records in real time, which takes a minute.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { chromium } from '@playwright/test';
import { HEIGHT, paint, WIDTH } from '../server/games/ink';
import { gameNamed } from '../server/games/storeFront';
import { findChromium } from './chromium.mjs';

/**
 * Each name must be one that `gameNamed` finds, since an unknown one stops the run at that game.
 */
const NAMES = ['Starfall Couriers', 'Harbour Lights', 'Mossward', 'Kart Kitchen', 'Deepline'];

const folder = fileURLToPath(new URL('../server/games/trailers/', import.meta.url));
mkdirSync(folder, { recursive: true });
const browser = await chromium.launch({ executablePath: findChromium(), chromiumSandbox: false });
const page = await browser.newPage();
// The tool that runs this script marks functions with it.
await page.evaluate('globalThis.__name = (named) => named');
// The games take turns on one page, so the next film starts when the last one is written.
for (const name of NAMES) {
  const game = gameNamed(name);
  if (!game) throw new Error(`No game is called ${name}`);
  // The picture travels inside the address as base64, so the page has nothing to fetch.
  const address = (bare: boolean) =>
    `data:image/svg+xml;base64,${Buffer.from(paint(game.draw, { bare })).toString('base64')}`;
  // Playwright sends `record` to the page as source text. It can therefore use its argument and
  // the browser's globals, but no import or constant of this module, which is why the sizes are
  // handed over.
  const film = await page.evaluate(record, {
    scene: address(true),
    title: address(false),
    width: WIDTH,
    height: HEIGHT,
  });
  writeFileSync(`${folder}${game.name.toLowerCase().replace(/\W+/g, '-')}.mp4`, Buffer.from(film, 'base64'));
  // Four base64 characters hold three bytes: 80,000 characters make 60 kB.
  console.log(name, Math.round((film.length * 3) / 4000), 'kB');
}
await browser.close();

interface Pictures {
  scene: string;
  title: string;
  width: number;
  height: number;
}

/** Runs in the page: three slow looks across the scene, then its title. */
async function record({ scene, title, width, height }: Pictures): Promise<string> {
  // Each row is fromX, fromY, toX, toY: where the top left corner of the cut-out starts and ends,
  // as shares of the picture.
  const SHOTS = [
    [0, 0.3, 0.12, 0.2],
    [0.5, 0.32, 0.34, 0.45],
    [0.2, 0.45, 0.1, 0.1],
  ] as const;
  const SHOT_MS = 1600;
  const TITLE_MS = 1800;
  const load = async (address: string) => {
    const image = new Image();
    image.src = address;
    // `createImageBitmap` refuses an image that has not loaded, so decoding has to finish first.
    await image.decode();
    return createImageBitmap(image);
  };
  const [wide, named] = await Promise.all([load(scene), load(title)]);
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 300 });
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('There is no canvas to draw on');
  const recorder = new MediaRecorder(canvas.captureStream(20), {
    mimeType: 'video/mp4;codecs=avc1.42E01E',
    videoBitsPerSecond: 160_000,
  });
  const parts: Blob[] = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  // The handler is set before `stop()` is called. The last data arrives before the stop event, so
  // `parts` is complete once this promise resolves.
  const ended = new Promise((done) => {
    recorder.onstop = done;
  });
  recorder.start();
  const startedAt = performance.now();
  await new Promise<void>((done) => {
    const draw = () => {
      const time = performance.now() - startedAt;
      const index = Math.floor(time / SHOT_MS);
      const shot = SHOTS[index];
      // How far the present shot has come, from 0 to 1. At 2000 ms the index is 1 and the share
      // 0.25; at 5700 ms no shot is left and the title is at 900 / 1800 = 0.5.
      const share = shot ? (time % SHOT_MS) / SHOT_MS : (time - SHOTS.length * SHOT_MS) / TITLE_MS;
      if (share >= 1 && !shot) return done();
      const [fromX, fromY, toX, toY] = shot ?? [0, 0, 0, 0];
      const zoom = shot ? 0.55 : 1 - share * 0.06;
      const [x, y] = shot
        ? [fromX + (toX - fromX) * share, fromY + (toY - fromY) * share]
        : [share * 0.03, share * 0.03];
      pen.drawImage(
        shot ? wide : named,
        x * width * 2,
        y * height * 2,
        width * 2 * zoom,
        height * 2 * zoom,
        0,
        0,
        canvas.width,
        canvas.height,
      );
      // A breath of black between the looks.
      pen.fillStyle = `rgb(0 0 0 / ${Math.max(0, 1 - share * 8)})`;
      pen.fillRect(0, 0, canvas.width, canvas.height);
      requestAnimationFrame(draw);
    };
    draw();
  });
  recorder.stop();
  await ended;
  const bytes = new Uint8Array(await new Blob(parts).arrayBuffer());
  // `btoa` wants one character of code 0 to 255 for each byte. `Array.from` does the mapping
  // because a Uint8Array's own `map` would turn the characters back into numbers.
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}
