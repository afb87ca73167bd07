/*
 * Checks the 3D stages on Home and in the "Hanging out" section against new looks, being covered
 * and the loss of their WebGL context. `loseGraphics` forces such a loss in the page. Home then
 * falls back to a picture, the section to a message with a button to try again, and the tests
 * follow each until the stage is back or, without its models, the picture stays.
 */
import type { Page } from '@playwright/test';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { expect, test } from './support/test';

test.use({ viewport: { width: 1200, height: 640 } });

const WITH_CHARACTERS = { show3dCharacters: true };

/** What a device does that runs short of memory, or updates its driver. */
const loseGraphics = (page: Page, stage: string) =>
  page.locator(`${stage} canvas`).evaluateHandle((canvas: HTMLCanvasElement) => {
    // For a canvas that already draws with webgl2, `getContext` returns that same context. The
    // extension goes back as a handle, because a context lost through it is restored through it
    // too.
    const graphics = canvas.getContext('webgl2')?.getExtension('WEBGL_lose_context');
    graphics?.loseContext();
    return graphics;
  });

test('people keep their own figure on Home, whatever happens to the graphics', async ({
  page,
  server,
  signIn,
}) => {
  await signIn(page, 'ada', WITH_CHARACTERS);
  const character = page.getByRole('button', { name: 'Play with your character' });
  const picture = character.locator('img[src^="data:image/png"]');
  await expect(character).toHaveAttribute('data-ready');

  // This change comes as an event within the page and the next one through the API, so both ways
  // of hearing about a new look are covered.
  await page.evaluate(() =>
    window.dispatchEvent(
      new CustomEvent('velmora:character-saved', { detail: { family: 'cute', look: 2, pet: 1 } }),
    ),
  );
  await expect(character.locator('[data-appearance]')).toHaveAttribute('data-appearance', /"family":"cute"/);
  // On another device
  await server.call('ada', 'PUT', '/api/me/character', normaliseAppearance({ family: 'anime', pet: 1 }));
  await expect(character.locator('[data-appearance]')).toHaveAttribute('data-appearance', /"family":"anime"/);
  // Neither the loss of the graphics nor the reload further down may come before this entry is
  // written.
  await page.waitForFunction(() => localStorage.getItem('velmora.heroPicture'));

  const graphics = await loseGraphics(page, '[data-appearance]');
  await expect(picture).toBeVisible();
  await graphics.evaluate((lost) => lost?.restoreContext());
  await expect(picture).toBeHidden();

  // Without its models it is a picture, and that for good.
  await page.route('**/lounge/**', (route) => route.abort());
  // Set up before the reload, so that a request refused early is not missed.
  const refused = page.waitForEvent('requestfailed');
  await page.reload();
  await refused;
  await expect(picture).toBeVisible();
});

test('who is hanging out rests while covered, and comes back after a loss', async ({ page, signIn }) => {
  await signIn(page, 'ada', WITH_CHARACTERS);
  await page.getByRole('button', { name: /^Sunday Society/ }).click();
  // By its markup, since windows hide what they cover from roles.
  const section = page.locator('section[aria-label="Hanging out"]');
  const stage = section.locator('canvas');
  // Exactly three entries: the pattern is anchored at both ends and allows no comma within an
  // entry.
  await expect(stage).toHaveAttribute('data-people', /^[^,]+,[^,]+,[^,]+$/);
  await expect(stage).toHaveAttribute('data-paused', 'false');

  await section.getByRole('button', { name: "View Theo's profile" }).click();
  await expect(stage).toHaveAttribute('data-paused', 'true');
  await expect(page.getByRole('dialog')).toContainText('Theo');
  await page.keyboard.press('Escape');
  await expect(stage).toHaveAttribute('data-paused', 'false');

  // The handle is not kept here, as the way back is the button "Try again" and not
  // `restoreContext`.
  await loseGraphics(page, '[data-ready]');
  await expect(section.getByText('Character scene unavailable')).toBeVisible();
  await expect(section.getByRole('button', { name: "View Theo's profile" })).toBeVisible();
  await section.getByRole('button', { name: 'Try again' }).click();
  await expect(section.locator('[data-ready]')).toBeVisible();
  await expect(stage).toHaveAttribute('data-paused', 'false');
});
