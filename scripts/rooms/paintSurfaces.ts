/*
 * Has a browser page paint the surfaces named on the command line, then decodes the data addresses
 * that come back into files below the lounge folder.
 */
import { mkdir, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { openPage } from '../pictures/openPage';
import type { pictures } from './surfaces/surfaces';

/**
 * The closing slash matters, because paths such as `detail/rug.webp` are joined on as plain text.
 */
const LOUNGE = fileURLToPath(new URL('../../public/lounge/', import.meta.url));

/** npx tsx scripts/rooms/paintSurfaces.ts [name...]: paints the surfaces and writes the pictures that the rooms load. */
const page = await openPage(fileURLToPath(new URL('./surfaces/surfaces.ts', import.meta.url)));
try {
  const made = await page.ask<typeof pictures>('pictures', process.argv.slice(2));
  for (const [path, data] of Object.entries(made)) {
    await mkdir(dirname(LOUNGE + path), { recursive: true });
    // What stands before the first comma is the address's header, not picture data.
    await writeFile(LOUNGE + path, Buffer.from(data.slice(data.indexOf(',') + 1), 'base64'));
  }
} finally {
  await page.close();
}
