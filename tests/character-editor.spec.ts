/*
 * Drives the character editor in the browser with two signed-in users. One keeps the server's
 * members in view while the other picks a hat and saves it; the save has to reach the first page
 * without a reload and outlast a reload of the second. The same page then drags a slider and
 * shrinks the window, so these later steps need the editor that the earlier ones left open.
 */
import { expect, test } from './support/test';

test('a new look is saved, and seen by others without a reload', async ({
  page,
  signIn,
  browser,
  baseURL,
}) => {
  const other = await browser.newPage({ baseURL });
  await signIn(other, 'ben');
  await other.getByRole('button', { name: 'Sunday Society' }).first().click();
  await expect(other.getByText('Hanging out')).toBeVisible();

  await signIn(page, 'ada');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const openEditor = async () => {
    await button('User Settings').click();
    await button('3D Character').click();
    await page.getByRole('tab', { name: 'Wear' }).click();
  };
  await openEditor();
  const hat = page.getByRole('radio', { name: 'Wizard hat' });
  await expect(hat.getByRole('presentation')).toBeVisible({ timeout: 40_000 });
  await hat.click();

  // Listening starts before the save, since a response that came before the listener would be
  // missed. The word boundary after 3 keeps 30 or 31 from matching, and a body that cannot be read
  // counts as empty, so the wait goes on to a later response.
  const seen = other.waitForResponse(
    async (response) =>
      response.url().endsWith('/members') && /"headItem":3\b/.test(await response.text().catch(() => '')),
  );
  await button('Save character').click();
  await expect(page.getByText('Character saved to your account.')).toBeVisible();
  await seen;

  await page.reload();
  await openEditor();
  await expect(hat).toBeChecked();
  await expect(page.getByText('All changes saved')).toBeVisible();

  // A slider follows the pointer on, although its first step brings another control.
  await page.getByRole('tab', { name: 'Colours' }).click();
  const hue = page.getByRole('slider', { name: 'Hue' });
  const { x, y, width, height } = (await hue.boundingBox()) as NonNullable<
    Awaited<ReturnType<typeof hue.boundingBox>>
  >;
  await page.mouse.move(x + width / 2, y + height / 2);
  await page.mouse.down();
  // The box was measured once, before the drag, so the moves keep to those coordinates even if the
  // new button shifts the layout. The mouse button stays down until the pointer has reached 90 per
  // cent of the width.
  await page.mouse.move(x + 0.55 * width, y + height / 2);
  await expect(button('Reset colour grade')).toBeVisible();
  await page.mouse.move(x + 0.9 * width, y + height / 2);
  await page.mouse.up();
  expect(Number(await hue.inputValue())).toBeGreaterThan(100);

  // On a phone that lies on its side, the tools are still in reach.
  await page.setViewportSize({ width: 844, height: 390 });
  await expect(button('Take photo')).toBeInViewport({ ratio: 1 });
  // Also where a call's buttons or the browser's own take some of its height.
  await page.setViewportSize({ width: 844, height: 338 });
  await button('Take photo').click();
  await expect(page.getByRole('dialog', { name: 'Photo' })).toBeVisible();
});
