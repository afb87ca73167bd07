import { gzipSync } from 'node:zlib';
import type { Page, Response } from '@playwright/test';

/** How much script each step into the program may have fetched, compressed. */
export const SCRIPT_LIMITS_KB = { signIn: 110, home: 195, channel: 260 };

/** Gathers the scripts that a page fetches; gives what they weigh compressed, in kB, whatever the server sends. */
export function weighScripts(page: Page): () => Promise<number> {
  /** By address: what comes from the browser's cache is no download. */
  const scripts = new Map<string, Response>();
  page.on('response', (response) => {
    if (response.headers()['content-type']?.includes('javascript')) scripts.set(response.url(), response);
  });
  return async () => {
    const bodies = await Promise.all([...scripts.values()].map((script) => script.body()));
    return bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) / 1000;
  };
}
