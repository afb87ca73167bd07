import type { MeshLab } from '../support/meshLab';
import { openLab } from '../support/openLab';
import { test } from '../support/test';
import { report } from './report';

declare const lab: MeshLab;

/** Browsers allow a page 500 connections, and count closed ones for a while. */
const ROUNDS = 5;

test('connecting a newcomer to everyone in a voice channel', async ({ page }) => {
  for (const others of [1, 3, 7]) {
    await openLab(page, 'meshLab.ts');
    // The first connection of a page also starts the browser's own machinery.
    await page.evaluate(() => lab.connectBare(1));
    // Those who talk already take their share of the machine from both.
    await page.evaluate((count) => lab.gather(count), others);
    const bare: number[] = [];
    const meshes: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      bare.push(await page.evaluate((count) => lab.connectBare(count), others));
      meshes.push(await page.evaluate(() => lab.connectNewcomer()));
    }
    report({ name: `A newcomer connected to ${others}: bare connections`, samples: bare, unit: 'ms' });
    report({ name: `A newcomer connected to ${others}: meshes`, samples: meshes, unit: 'ms', limit: 1500 });
  }
});
