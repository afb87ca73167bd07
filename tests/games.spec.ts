/*
 * Goes through the games section and the bots page as one signed-in person. Games are narrowed by
 * filters and search, opened in a sheet, and looked at in a viewer that lies above the sheet.
 * Other tests take something away first, such as the browser's stream support or the store's
 * answers, and expect the rest to go on working. The bot test also reads the server's own data, to
 * see that a choice on the page was really stored.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/test';

/**
 * The exact name leaves out buttons that merely contain the word. Where several carry the same
 * name, the first one is taken.
 */
const openSection = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).first().click();

test('games are found by genre, price and name, and one is looked at with its trailer and pictures', async ({
  page,
  signIn,
}) => {
  await signIn(page, 'ada');
  await openSection(page, 'Games');
  await expect(page.getByRole('region', { name: 'Friends playing now' })).toContainText('Harbour Lights');
  const onSale = page.getByRole('region', { name: 'On sale' });
  await onSale.getByRole('button', { name: 'On sale' }).click();
  await expect(onSale.getByRole('button')).toHaveCount(1);

  const results = page.getByRole('region', { name: 'Search results' });
  await page.getByLabel('Genre or tag').selectOption('Racing');
  await page.getByLabel('Price').selectOption('On sale');
  await page.getByLabel('Store currency').selectOption('GBP · United Kingdom');
  await expect(results.getByRole('heading')).toHaveText('Explore Steam');
  // The pound sign has to follow the game's name within the button's label, so this checks the
  // price and the chosen currency along with the filters.
  await expect(results.getByRole('button', { name: /Gravel & Glory.*£/ })).toBeVisible();
  await expect(results.getByRole('button', { name: /Corner Kart/ })).toHaveCount(0);
  // The filters are taken back before the search, so that the name alone decides what is found.
  // The currency is not among them: the sheet below still shows pounds.
  await page.getByRole('button', { name: 'Reset filters' }).click();
  await page.getByLabel('Search Steam games').fill('starfall');
  await results.getByRole('button', { name: /Starfall Couriers/ }).click();

  const sheet = page.getByRole('dialog', { name: 'Starfall Couriers details' });
  // Not one of its buttons, which the next space of whoever is still writing would press.
  await expect(sheet).toBeFocused();
  await expect(sheet.getByRole('button', { name: /View on Steam · £/ })).toBeVisible();
  await sheet.getByRole('button', { name: 'Watch trailer' }).click();
  const viewer = page.getByRole('dialog', { name: 'Starfall Couriers trailers and screenshots' });
  const time = () => viewer.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime);
  // A position beyond 0.2 seconds shows that the video is really running. A player that is merely
  // visible would stay at 0.
  await expect.poll(time).toBeGreaterThan(0.2);
  // Going left from the trailer leads round to the end of the row, the fifth of five.
  await page.keyboard.press('ArrowLeft');
  await expect(viewer.getByRole('img', { name: 'Screenshot 5' })).toBeVisible();
  await expect(viewer).toContainText('5 / 5');
  // One press closes one layer: the first the viewer, the second the sheet beneath it.
  await page.keyboard.press('Escape');
  await expect(viewer).toBeHidden();
  await page.keyboard.press('Escape');
  await expect(sheet).toBeHidden();
});

test('a trailer plays where the browser has no player for streams', async ({ page, signIn }) => {
  // The script runs before those of the page, so it has to be registered before signing in.
  // Replaced later, the method might already have been asked.
  await page.addInitScript(() => {
    HTMLMediaElement.prototype.canPlayType = () => '';
  });
  await signIn(page, 'ada');
  await openSection(page, 'Games');
  await page
    .getByRole('button', { name: /^Deepline/ })
    .first()
    .click();
  await page.getByRole('button', { name: 'Play trailer: Launch trailer' }).click();
  const time = () => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime);
  await expect.poll(time).toBeGreaterThan(0.2);
});

test('a store that does not answer is said, and the rest keeps working', async ({ page, signIn }) => {
  // The pattern covers any address with "/api/game-" in it and is set up before signing in, so the
  // first load of the section already fails.
  await page.route(/\/api\/game-/, (route) => route.fulfill({ status: 502, json: { error: 'No store' } }));
  await signIn(page, 'ada');
  await openSection(page, 'Games');
  await expect(page.getByRole('alert')).toContainText('Search still works');
  await page.getByLabel('Search Steam games').fill('moss');
  await expect(page.getByRole('alert')).toContainText('Steam search is unavailable right now');
  // Clearing the search leaves the failed results and brings back the overview, with the recent
  // games that are used next.
  await page.getByRole('button', { name: 'Clear search' }).click();

  await page
    .getByRole('region', { name: 'Your recent games' })
    .getByRole('button', { name: /Harbour Lights/ })
    .click();
  const sheet = page.getByRole('dialog', { name: 'Harbour Lights details' });
  // The store has nothing to tell about this game, yet the sheet opens and still shows the time
  // played and that it is being played.
  await expect(sheet).toContainText('It is probably not on Steam.');
  await expect(sheet).toContainText('Played 1h 30m in the last 30 days');
  await expect(sheet).toContainText('Playing now');
  // Requests still to come go to the server again.
  await page.unroute(/\/api\/game-/);
});

test('a bot is added to a server, and tells of the stores that were chosen', async ({
  page,
  server,
  signIn,
}) => {
  await signIn(page, 'ada');
  await openSection(page, 'Apps & bots');
  const card = page.getByRole('article').filter({ hasText: '@free-games' });
  await expect(card).toContainText('Added to 1 server');
  await card.getByRole('button', { name: 'Manage servers & alerts' }).click();

  const dialog = page.getByRole('dialog');
  // The failure is good for one request. The first press on "Add" meets it, and the second goes
  // through to the server, which makes it a true second try with the same button.
  await page.route('**/api/bots/*/servers/*', (route) => route.fulfill({ status: 500, json: {} }), {
    times: 1,
  });
  const add = dialog.getByRole('button', { name: 'Add to Trail Runners' });
  await add.click();
  await expect(dialog.getByRole('alert')).toHaveText('Could not add the bot to that server.');
  await add.click();
  const alerts = dialog.getByRole('listitem').filter({ hasText: 'Trail Runners' });
  await alerts.getByRole('checkbox', { name: 'Receive GOG alerts in Trail Runners' }).click();
  // The name of the checkbox changes with its state, so the earlier locator would find nothing
  // now. It has to be looked up by its new name.
  await expect(alerts.getByRole('checkbox', { name: 'Stop receiving GOG alerts' })).toBeChecked();
  // The page may show the tick before the server has stored it, hence the repeated look. The list
  // runs over the members of all servers, and those without alerts add nothing, so exactly one
  // "gog" also means that no other server was changed.
  await expect
    .poll(() => [...server.world.members.values()].flatMap(({ alertSources = [] }) => alertSources))
    .toEqual(['gog']);

  await page.keyboard.press('Escape');
  // One server at the start and one added make two.
  await expect(card).toContainText('Added to 2 servers');
});
