/*
 * Holds the scripts loaded by the sign-in screen, Home and a channel against fixed limits in
 * kilobytes. Two are weighed in a running page, where the weighing starts before the page is
 * opened and is read once the network is quiet; Home is judged by its static imports.
 */
import { openChannel } from './support/channels';
import { expect, test } from './support/test';
import { SCRIPT_LIMITS_KB, weighScripts } from './support/weighScripts';
import { weighStaticImports } from './support/weighStaticImports';

test('no screen fetches more than it needs', async ({ page, signIn, browser, baseURL }) => {
  const stranger = await browser.newPage({ baseURL });
  const signInScreen = weighScripts(stranger);
  await stranger.goto('/');
  await stranger.getByRole('button', { name: 'Sign in', exact: true }).waitFor();
  await stranger.waitForLoadState('networkidle');
  expect(await signInScreen()).toBeLessThanOrEqual(SCRIPT_LIMITS_KB.signIn);
  await stranger.close();

  expect(weighStaticImports('home')).toBeLessThanOrEqual(SCRIPT_LIMITS_KB.home);

  // Windows are fetched ahead some seconds later, which would count on a slow machine.
  await page.addInitScript(() => {
    const start = window.setTimeout;
    // Timers of five seconds or more are dropped: 4999 still runs, 5000 doesn't.
    window.setTimeout = ((task: () => void, ms = 0) => (ms < 5000 ? start(task, ms) : 0)) as typeof start;
  });
  const channel = weighScripts(page);
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await expect(page.locator('[data-mid]').first()).toBeVisible();
  await page.waitForLoadState('networkidle');
  expect(await channel()).toBeLessThanOrEqual(SCRIPT_LIMITS_KB.channel);
});
