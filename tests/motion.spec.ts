/*
 * Closes one window and opens the next during the fade, to see that keys reach the new one.
 */
import { expect, test } from './support/test';

// Motion has to be allowed here, or there might be no fade to test.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

test('a window that fades away is in nobody’s way', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await page.getByRole('button', { name: 'User Settings' }).click();
  await page.getByRole('dialog', { name: 'User Settings' }).getByRole('button', { name: 'Back' }).click();
  // While it still fades, the next window gets the keys.
  await page.keyboard.press('Control+k');
  await expect(page.getByRole('dialog', { name: 'Quick switcher' })).toBeVisible();
  await page.keyboard.type('general');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('region', { name: 'Messages in #general' })).toBeVisible();
  // The faded window must also be gone in the end.
  await expect(page.locator('.leaving')).toHaveCount(0);
});
