import type { Page } from '@playwright/test';
import { fullDen } from '../support/fullDen';
import { expect as expectSoon, test } from '../support/test';
import { report } from './report';
import { taskTimes } from './taskTimes';

const LONG_TASK_MS = 50;
const EDIT_MS = 150;
const EDITS = 4;
/** The room follows when the hand rests for a moment. */
const REST_MS = 400;
const RESTS = 8;

// A busy machine takes its time to draw a full room without graphics hardware.
const expect = expectSoon.configure({ timeout: 240_000 });

test.use({ viewport: { width: 1200, height: 700 } });

/**
 * Leaves out what the graphics card does. Without one, the processor would be busy with it for seconds, which has nothing
 * to do with how long the page is held up.
 */
const drawNothing = (page: Page) =>
  page.addInitScript(() => {
    const skip = () => undefined;
    const calls = {
      drawElements: skip,
      drawArrays: skip,
      drawElementsInstanced: skip,
      drawArraysInstanced: skip,
    };
    Object.assign(WebGL2RenderingContext.prototype, calls);
  });

/** How often the 3D room was furnished anew. */
const builds = (page: Page) =>
  page.locator('canvas[data-den-builds]').getAttribute('data-den-builds').then(Number);

for (const [name, den] of [
  ['the first Den', undefined],
  ['300 pieces and 80 walls', fullDen()],
] as const)
  test(`a piece is dragged beside the 3D room, among ${name}`, async ({ page, server, signIn }) => {
    test.setTimeout(600_000);
    if (den) await server.call('ada', 'PUT', '/api/dens/me', den);
    await drawNothing(page);
    await signIn(page, 'ada', { roomQuality: 'low' });
    await page.getByRole('button', { name: 'My Room' }).first().click();
    const room = page.getByRole('dialog', { name: '3D Lounge in My Room' });
    await room.getByRole('button', { name: 'Decorate' }).click({ timeout: 240_000 });
    const plan = page.getByRole('application', { name: 'Den floor plan' });
    await expect(plan).toBeVisible();
    const box = await plan.boundingBox();
    const piece = await plan.locator('[data-piece="item"][data-index="0"] > rect').boundingBox();
    if (!box || !piece) throw new Error('The plan is not shown.');
    const devtools = await page.context().newCDPSession(page);
    const before = await builds(page);

    const tasks = await taskTimes(devtools, async () => {
      await page.mouse.move(piece.x + piece.width / 4, piece.y + piece.height / 2);
      await page.mouse.down();
      for (let rest = 0; rest < RESTS; rest++) {
        const turn = (rest / RESTS) * 2 * Math.PI;
        const x = box.x + box.width * (0.5 + 0.25 * Math.cos(turn));
        await page.mouse.move(x, box.y + box.height * (0.5 + 0.25 * Math.sin(turn)), { steps: 4 });
        await page.waitForTimeout(REST_MS);
      }
      await page.mouse.up();
      await expect.poll(() => builds(page)).toBeGreaterThan(before + RESTS / 2);
    });
    report({
      name: `A piece among ${name}, 3D: longest task`,
      samples: tasks,
      unit: 'ms',
      limit: LONG_TASK_MS,
    });

    // Looking them up among thousands of shapes would be the longest task of all.
    const found = await page.getByLabel(/^Colour #/).all();
    const boxes = await Promise.all(found.slice(1, 1 + EDITS).map((colour) => colour.boundingBox()));
    const colours = boxes.map((at) => ({ x: (at?.x ?? 0) + 8, y: (at?.y ?? 0) + 8 }));
    const edits = await taskTimes(devtools, async () => {
      for (const { x, y } of colours) {
        const furnished = await builds(page);
        await page.mouse.click(x, y);
        await expect.poll(() => builds(page)).toBeGreaterThan(furnished);
      }
    });
    report({
      name: `Another colour for it among ${name}, 3D: longest task`,
      samples: edits,
      unit: 'ms',
      limit: EDIT_MS,
    });
  });
