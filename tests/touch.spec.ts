import { expect, test } from './support/test';

test.use({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true });

test('a button does not stay lit after a tap', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await page.getByRole('button', { name: /^Theo/ }).tap();
  const button = page.getByRole('button', { name: 'Attach files' });
  const look = () => button.evaluate((element) => getComputedStyle(element).backgroundColor);
  const before = await look();
  const chooser = page.waitForEvent('filechooser');
  await button.tap();
  await chooser;
  // The change of a look takes a moment.
  await page.waitForTimeout(300);
  expect(await look()).toBe(before);
});
