import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { chromium } from '@playwright/test';
import { build } from 'esbuild';

const FILES = fileURLToPath(new URL('../../public', import.meta.url));

const [width = 960, height = 540] = (process.env.SIZE ?? '960x540').split('x').map(Number);
/** What all picture commands take from outside: SIZE=1280x720, TO=<folder for pictures>. */
export const settings = {
  width,
  height,
  to: process.env.TO ?? 'out',
};

/** A browser page that has run the given script and may load the rooms' files. `ask` calls one of its functions. */
export async function openPage(entry: string, { width, height } = settings) {
  const code = await build({
    entryPoints: [entry],
    bundle: true,
    write: false,
    format: 'iife',
    define: { 'import.meta.env': '{}' },
  });
  const server = createServer(async ({ url = '/' }, answer) => {
    const path = decodeURIComponent(url);
    try {
      if (path === '/')
        answer.setHeader('content-type', 'text/html').end('<!doctype html><body style="margin:0">');
      else answer.end(await readFile(`${FILES}${path}`));
    } catch {
      answer.writeHead(404).end();
    }
  }).listen(0, '127.0.0.1');
  await new Promise((ready) => server.on('listening', ready));
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
    args: [
      '--no-sandbox',
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
      '--ignore-gpu-blocklist',
    ],
  });
  const page = await browser.newPage({ viewport: { width, height } });
  page.on('console', (message) => {
    if (!message.location().url.endsWith('favicon.ico')) console.log(message.text().slice(0, 900));
  });
  page.on('pageerror', (error) => console.log(error.message));
  await page.goto(`http://127.0.0.1:${(server.address() as AddressInfo).port}/`);
  await page.addScriptTag({ content: code.outputFiles[0]?.text ?? '' });
  return {
    /** Arguments and answer travel as JSON. */
    ask: <Ask extends (...words: never[]) => unknown>(name: string, ...words: Parameters<Ask>) =>
      page.evaluate(
        ([name, words]) =>
          (globalThis as never as Record<string, (...words: unknown[]) => unknown>)[name]?.(...words),
        [name, words as unknown[]] as const,
      ) as Promise<Awaited<ReturnType<Ask>>>,
    async close() {
      await browser.close();
      server.close();
    },
  };
}

/** Writes a picture that the page hands over as a data address, and says where it is. */
export async function savePicture(name: string, data: string) {
  await mkdir(settings.to, { recursive: true });
  const path = `${settings.to}/${name}.jpg`;
  await writeFile(path, Buffer.from(data.slice(data.indexOf(',') + 1), 'base64'));
  console.log(path);
}
