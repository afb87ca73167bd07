import { chromium } from '@playwright/test';
import { build } from 'esbuild';
import type { Size, Subject } from './stage';

/** Renders subjects in a real browser, one row each; returns what the checks found. */
export async function picture(
  models: Map<string, Uint8Array>,
  subjects: Subject[],
  to: string,
  [width, height]: Size,
) {
  const code = await build({
    entryPoints: [new URL('./stage.ts', import.meta.url).pathname],
    bundle: true,
    write: false,
    format: 'iife',
  });
  const files = Object.fromEntries(
    [...models].map(([name, bytes]) => [name, Buffer.from(bytes).toString('base64')]),
  );
  const columns = Math.max(...subjects.map((s) => s.shots.length));
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
    args: ['--no-sandbox', '--use-angle=swiftshader', '--enable-unsafe-swiftshader'],
  });
  try {
    const page = await browser.newPage({
      viewport: { width: columns * width, height: subjects.length * height },
    });
    page.on('console', (message) => console.log(message.text()));
    page.on('pageerror', (error) => console.log(error.message));
    const back = `linear-gradient(#5a6185,#232638) 0 0/100% ${height}px`;
    await page.setContent(`<body style="margin:0;background:${back}">`);
    await page.addScriptTag({ content: code.outputFiles[0]?.text ?? '' });
    const log = await page.evaluate(
      ([files, subjects, size]) =>
        (globalThis as never as { draw: typeof import('./stage').draw }).draw(files, subjects, size),
      [files, subjects, [width, height] as Size] as const,
    );
    await page.screenshot({ path: to });
    return log;
  } finally {
    await browser.close();
  }
}
