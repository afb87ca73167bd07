/*
 * Measures how smoothly a piece follows the pointer on the floor plan, and how a bare rectangle
 * does on an empty page. Both tests let the page settle, start watchFrames, lead the pointer along
 * the same kind of path with wander, and then have reportFrames fetch what was noted on window.
 * The order matters, as only what happens after watchFrames is recorded.
 */
import type { Page } from '@playwright/test';
import { openLab } from '../support/openLab';
import { expect, test } from '../support/test';
import { report } from './report';

const FRAME_MS = 17;
const LONG_TASK_MS = 50;
const SETTLED_AFTER_MS = 1500;

interface Watched {
  frames: number[];
  tasks: number[];
}

/** Notes how long every frame and every long task takes from now on. */
const watchFrames = (page: Page) =>
  page.evaluate(() => {
    const watched: Watched = { frames: [], tasks: [] };
    // Browsers report a task here only if it takes longer than 50 ms, so the list often stays
    // empty.
    new PerformanceObserver((list) => {
      watched.tasks.push(...list.getEntries().map(({ duration }) => duration));
    }).observe({ type: 'longtask' });
    let last = performance.now();
    requestAnimationFrame(function next(now) {
      watched.frames.push(now - last);
      last = now;
      requestAnimationFrame(next);
    });
    Object.assign(window, { watched });
  });

/** Moves the pointer over the middle of an area, across a hundred cells of the plan's grid. */
async function wander(
  page: Page,
  { x, y, width, height }: { [side in 'x' | 'y' | 'width' | 'height']: number },
) {
  for (let step = 0; step < 240; step++) {
    // Swings between 0 and 1, so x sweeps from 10% to 90% of the width and back while y sinks
    // steadily from 10% to almost 90% of the height.
    const along = Math.abs(Math.sin(step / 40));
    await page.mouse.move(x + width * (0.1 + 0.8 * along), y + height * (0.1 + step / 300));
  }
}

async function reportFrames(page: Page, name: string) {
  const { frames, tasks } = await page.evaluate(() => (window as unknown as { watched: Watched }).watched);
  const sorted = frames.sort((a, b) => a - b);
  // Of 200 sorted frames this is the one at index 190. Without any frame it is NaN.
  const p95 = sorted[Math.floor(sorted.length * 0.95)] ?? Number.NaN;
  report({ name: `${name}: frame, 95th percentile`, samples: [p95], unit: 'ms', limit: FRAME_MS });
  // The 0 gives a sample even when no long task was noted.
  report({ name: `${name}: longest task`, samples: [0, ...tasks], unit: 'ms', limit: LONG_TASK_MS });
}

test('a piece is dragged among 300 others and 80 walls', async ({ page }) => {
  await openLab(page, 'floorPlanLab.tsx');
  const plan = page.getByRole('application', { name: 'Den floor plan' });
  await plan.waitFor();
  const box = await plan.boundingBox();
  const piece = plan.locator('[data-piece="item"][data-index="0"]');
  const sofa = await piece.locator('> rect').boundingBox();
  if (!box || !sofa) throw new Error('The plan is not shown.');
  await page.mouse.move(sofa.x + sofa.width / 4, sofa.y + sofa.height / 2);
  await page.mouse.down();
  await page.mouse.move(box.x + box.width / 2, box.y + box.height / 2);
  // It has left the others for a layer of its own.
  await expect(piece).toHaveCount(0);
  // The work of picking the piece up is over before watching begins. The button stays pressed, so
  // wander drags it.
  await page.waitForTimeout(SETTLED_AFTER_MS);
  await watchFrames(page);
  await wander(page, box);
  await reportFrames(page, 'A piece among 300');
});

// No code of the app runs here: the figures show what the browser alone needs for such a drag.
test('a bare rectangle is dragged', async ({ page }) => {
  await page.setContent('<svg width="700" height="700"><rect width="60" height="30"/></svg>');
  await page.evaluate(() => {
    const rect = document.querySelector('rect');
    addEventListener('pointermove', ({ x, y }) => rect?.setAttribute('transform', `translate(${x} ${y})`));
  });
  await page.waitForTimeout(SETTLED_AFTER_MS);
  await watchFrames(page);
  await wander(page, { x: 0, y: 0, width: 700, height: 700 });
  await reportFrames(page, 'A bare rectangle');
});
