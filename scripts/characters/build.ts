import { createHash } from 'node:crypto';
import { existsSync } from 'node:fs';
import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises';
import { availableParallelism } from 'node:os';
import { fileURLToPath, pathToFileURL } from 'node:url';
import { Worker } from 'node:worker_threads';
import { gzipSync } from 'node:zlib';
import { build as bundle } from 'esbuild';
import type { AccessoryFit } from '@/characters/figure/accessories/accessoryFits';

export interface Built {
  /** Name of the script, and of the file that the app looks for. */
  name: string;
  file: string;
  height?: number;
  fit?: AccessoryFit;
  bytes: Uint8Array;
}

const ROOT = fileURLToPath(new URL('.', import.meta.url));
const PROJECT = `${ROOT}../../`;
const CACHE = `${PROJECT}node_modules/.cache/characters/`;
/** Where the app looks for models, by the family that a script's name starts with. */
const FOLDERS: Record<string, string> = {
  classic: 'public/lounge/characters',
  studio: 'public/lounge/characters/avatars',
  cute: 'public/lounge/characters/avatars',
  anime: 'public/lounge/characters/avatars',
  pet: 'public/lounge/pets',
};
const FITS = 'src/characters/figure/accessories/accessoryFits.json';
/** A new version of these may sculpt differently. */
const SCULPTORS = ['@gltf-transform/core', '@gltf-transform/extensions', 'meshoptimizer'];

export const modelNames = async () =>
  (await readdir(`${ROOT}models`)).map((file) => file.replace('.ts', '')).sort();

/** Sculpts models side by side. What its script and the toolkit have made before comes from the cache. */
export async function build(names: string[]): Promise<Built[]> {
  await mkdir(CACHE, { recursive: true });
  const built: Built[] = [];
  const waiting = [...names.entries()];
  const work = async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) built[next[0]] = await one(next[1]);
  };
  await Promise.all(Array.from({ length: availableParallelism() }, work));
  return built;
}

async function one(name: string): Promise<Built> {
  const script = await bundled(name);
  const hash = createHash('sha256').update(script);
  for (const used of SCULPTORS) hash.update(await readFile(`${PROJECT}node_modules/${used}/package.json`));
  const cached = `${CACHE}${hash.digest('hex').slice(0, 24)}`;
  if (!existsSync(`${cached}.json`)) {
    await writeFile(`${cached}.mjs`, script);
    const { bytes, ...about } = await sculpted(`${cached}.mjs`, name);
    await writeFile(`${cached}.glb`, bytes);
    // Written last: its presence says that the rest is whole.
    await writeFile(`${cached}.json`, JSON.stringify(about));
  }
  const about = JSON.parse(await readFile(`${cached}.json`, 'utf8'));
  return { name, ...about, bytes: await readFile(`${cached}.glb`) };
}

/** The script with the parts of the toolkit that it uses: only a change in these makes it a new model. */
async function bundled(name: string) {
  const { outputFiles } = await bundle({
    stdin: {
      contents: `
        import { parentPort } from 'node:worker_threads';
        import model from './models/${name}.ts';
        const { file, height, fit } = model;
        parentPort.postMessage({ file, height, fit, bytes: await model.glb() });`,
      resolveDir: ROOT,
    },
    bundle: true,
    packages: 'external',
    platform: 'node',
    format: 'esm',
    minifyWhitespace: true,
    write: false,
  });
  return outputFiles[0]?.text ?? '';
}

const sculpted = (script: string, name: string) =>
  new Promise<Omit<Built, 'name'>>((done, fail) => {
    const worker = new Worker(pathToFileURL(script), { execArgv: [] });
    worker.once('message', done);
    worker.once('error', (error) => fail(new Error(`${name}: ${error.message}`, { cause: error })));
  });

/**
 * npx tsx scripts/characters/build.ts [model...]
 * Writes the GLBs where the app loads them from; when all are built, also where hats and glasses sit on each.
 */
if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const only = process.argv.slice(2);
  const fits: Record<string, AccessoryFit> = {};
  for (const { name, file, fit, bytes } of await build(only.length ? only : await modelNames())) {
    const folder = `${PROJECT}${FOLDERS[name.split('-')[0] ?? '']}`;
    await mkdir(folder, { recursive: true });
    await writeFile(`${folder}/${file}.glb`, bytes);
    if (fit) fits[file] = fit;
    const kilobytes = (size: number) => `${Math.round(size / 1000)} kB`;
    console.log(`${name}: ${kilobytes(bytes.length)}, ${kilobytes(gzipSync(bytes).length)} compressed`);
  }
  if (!only.length) await writeFile(`${PROJECT}${FITS}`, `${JSON.stringify(fits, null, 2)}\n`);
}
