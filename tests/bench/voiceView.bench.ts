/*
 * Measures a voice channel in a real page: how much the main thread works while seven others
 * switch between speaking and silent, and how many camera frames a tile shows. The first test lets
 * things settle, then takes the difference of two readings ten seconds apart, while an observer in
 * the page collects long tasks. The second plays one stream in two elements at once, so both
 * counts are taken under the same load.
 */
import { channelNamed, pressChannel } from '../support/channels';
import { expect, test } from '../support/test';
import { report } from './report';
import { workDone } from './workDone';

const MEASURED_MS = 10_000;
const LONG_TASK_MS = 50;
/** By then everyone was dialled, and the workspace has fetched what may be needed next. */
const SETTLED_AFTER_MS = 7000;

test('eight people speak in an open voice channel', async ({ page, server, signIn }) => {
  await signIn(page, 'ada');
  await pressChannel(page, 'Living room');
  const { id } = channelNamed(server, 'Living room');
  const [ada, ...others] = server.world.users.values();
  // Only a few of the demo people can sign in.
  for (const user of others) user.passwordHash = ada?.passwordHash ?? null;
  // Seven others and the page's own user make the eight figures that are waited for below.
  const hubs = await Promise.all(others.slice(0, 7).map(({ userName }) => server.openHub(userName)));
  for (const hub of hubs) await hub.invoke('JoinVoice', id);
  await expect(page.getByRole('figure')).toHaveCount(8);
  await page.waitForTimeout(SETTLED_AFTER_MS);

  await page.evaluate(() => {
    const tasks: number[] = [];
    new PerformanceObserver((list) => {
      tasks.push(...list.getEntries().map(({ duration }) => duration));
    }).observe({ type: 'longtask' });
    // The observer goes on filling this same array, so a later `evaluate` can read it from
    // `window`.
    Object.assign(window, { tasks });
  });
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable');
  // People pause several times a second, each at their own pace.
  const speech = hubs.map((hub, index) => {
    let speaking = false;
    // The intervals run from 150 ms for the first hub to 270 ms for the seventh, so the changes
    // don't all fall together.
    return setInterval(
      () => {
        speaking = !speaking;
        void hub.invoke('VoiceState', id, false, false, speaking);
      },
      150 + index * 20,
    );
  });
  const before = await workDone(devtools);
  await page.waitForTimeout(MEASURED_MS);
  const work = (await workDone(devtools)) - before;
  speech.forEach(clearInterval);
  const tasks = await page.evaluate(() => (window as unknown as { tasks: number[] }).tasks);
  // Without a long task the list would be empty and `report` would print NaN; the 0 stands for
  // that case.
  report({
    name: 'Eight people speaking: longest task',
    samples: [0, ...tasks],
    unit: 'ms',
    limit: LONG_TASK_MS,
  });
  // Scales the work down to one second: 1200 ms of work within 10,000 ms gives 120.
  report({
    name: 'Eight people speaking: work in a second',
    samples: [(work * 1000) / MEASURED_MS],
    unit: 'ms',
  });
});

test('a camera in its tile, beside a bare video element', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await pressChannel(page, 'Living room');
  await page.getByRole('button', { name: 'Start camera' }).first().click();
  await page.getByRole('figure').locator('video').waitFor();
  const share = await page.evaluate(async (ms) => {
    const tile = document.querySelector<HTMLVideoElement>('figure video');
    const bare = document.createElement('video');
    if (!tile) return 0;
    Object.assign(bare, { muted: true, srcObject: tile.srcObject });
    document.body.append(bare);
    await bare.play();
    const frames = () => [tile, bare].map((video) => video.getVideoPlaybackQuality().totalVideoFrames);
    const before = frames();
    await new Promise((resolve) => setTimeout(resolve, ms));
    // Frames shown before the measurement are subtracted. With 270 new ones in the tile and 300 in
    // the bare element, the share is 90 %.
    const [inTile = 0, inBare = 0] = frames().map((count, index) => count - (before[index] ?? 0));
    return (inTile / inBare) * 100;
  }, MEASURED_MS);
  report({ name: 'Frames shown by a tile, of those a bare element shows', samples: [share], unit: '%' });
});
