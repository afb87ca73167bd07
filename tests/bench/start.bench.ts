/*
 * Measures what a visitor waits for: first the weight of the scripts fetched up to three points,
 * then the time until the workspace can be used. The weights are compared with the limits in
 * `SCRIPT_LIMITS_KB`, while the times are reported without one. Each timed round opens a new page
 * and yields one sample for a reload and one for signing in.
 */
import type { Page } from '@playwright/test';
import { openChannel } from '../support/channels';
import { expect, test } from '../support/test';
import { SCRIPT_LIMITS_KB, weighScripts } from '../support/weighScripts';
import { weighStaticImports } from '../support/weighStaticImports';
import { report } from './report';

const ROUNDS = 5;

test('what is fetched before it can be used', async ({ page, signIn, browser, baseURL }) => {
  const stranger = await browser.newPage({ baseURL });
  // Weighing is set up before the first navigation, and its result is asked for once the network
  // has gone quiet.
  const signInScreen = weighScripts(stranger);
  await stranger.goto('/');
  await stranger.getByRole('button', { name: 'Sign in', exact: true }).waitFor();
  await stranger.waitForLoadState('networkidle');
  report({
    name: 'Scripts of the sign-in screen',
    samples: [await signInScreen()],
    unit: 'kB',
    limit: SCRIPT_LIMITS_KB.signIn,
  });
  await stranger.close();

  // This weight comes from the manifest and files of the build, not from a browser, so a finished
  // build has to be there.
  const home = weighStaticImports('home');
  report({ name: 'Scripts until Home is usable', samples: [home], unit: 'kB', limit: SCRIPT_LIMITS_KB.home });

  const workspace = weighScripts(page);
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await expect(page.locator('[data-mid]').first()).toBeVisible();
  report({
    name: 'Scripts up to an open channel',
    samples: [await workspace()],
    unit: 'kB',
    limit: SCRIPT_LIMITS_KB.channel,
  });
});

test('time to a usable workspace', async ({ browser, baseURL, server, signIn }) => {
  const usable = (page: Page) => page.getByRole('button', { name: /Sunday Society/ }).first();
  const afterSignIn: number[] = [];
  const afterReload: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    // A context of its own has nothing cached.
    const page = await browser.newPage({ baseURL });
    await signIn(page, 'ada');
    await usable(page).waitFor();
    let startedAt = Date.now();
    // With `commit`, the reload returns as soon as the new document begins to load; the wait for
    // the button then measures the rest.
    await page.reload({ waitUntil: 'commit' });
    await usable(page).waitFor();
    afterReload.push(Date.now() - startedAt);

    // Without the token, the next load ends at the sign-in form. The clock starts after both
    // fields are filled, so only the click and what follows count.
    await page.evaluate(() => localStorage.removeItem('velmora.refreshToken'));
    await page.reload();
    await page.getByLabel('Username').fill('ada');
    await page.getByLabel('Password', { exact: true }).fill(server.password);
    startedAt = Date.now();
    await page.getByRole('button', { name: 'Sign in', exact: true }).click();
    await usable(page).waitFor();
    afterSignIn.push(Date.now() - startedAt);
    await page.close();
  }
  report({ name: 'From “Sign in” to a usable workspace', samples: afterSignIn, unit: 'ms' });
  report({ name: 'From a reload to a usable workspace', samples: afterReload, unit: 'ms' });
});
