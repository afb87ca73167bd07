/*
 * Checks what a page does when its session runs out, is ended elsewhere or passes to someone else.
 * Expiry is played by refusing the first access token seen, a real end by logging out with the
 * refresh token that pages of one browser context share in localStorage. For an expiry, a focus
 * event sets off the requests that run into the refusal, so the routes have to be in place before
 * it.
 */
import type { Page, Route } from '@playwright/test';
import { openChannel } from './support/channels';
import { expect, type TestServer, test } from './support/test';

const REFRESH = '**/api/auth/refresh';
const EXPIRED = 'Your session expired. Please sign in again.';

const signInForm = (page: Page) => page.getByLabel('Username');
const workspace = (page: Page) => page.getByRole('navigation', { name: 'Places' });
const storedToken = (page: Page) => page.evaluate(() => localStorage.getItem('velmora.refreshToken'));
/** Coming back to the window makes the page catch up, with several requests at once. */
const comeBack = (page: Page) => page.evaluate(() => window.dispatchEvent(new Event('focus')));

/** From now on the server refuses the access tokens that the page has used so far. */
async function expireAccess(page: Page) {
  const refused: string[] = [];
  const repeated: string[] = [];
  let old: string | undefined;
  // The pattern leaves out the auth paths, so that renewing the token is not itself refused.
  await page.route(/\/api\/(?!auth\/|uploads\/)/, (route) => {
    const token = route.request().headers().authorization;
    const { pathname } = new URL(route.request().url());
    // Pictures need none.
    if (!token) return route.continue();
    // The first token to come by counts as the old one for good. If requests carry A, A and then
    // B, the two with A get a 401 and land in refused, while the one with B goes on to the server
    // and lands in repeated.
    old ??= token;
    if (token !== old) {
      repeated.push(pathname);
      return route.continue();
    }
    refused.push(pathname);
    return route.fulfill({ status: 401, json: { error: 'Please sign in.' } });
  });
  return { refused, repeated };
}

/** Ends a session from outside the page, as another device can. */
async function endSession(server: TestServer, refreshToken: string | null) {
  const body = JSON.stringify({ refreshToken });
  const headers = { 'Content-Type': 'application/json' };
  await fetch(`${server.url}/api/auth/logout`, { method: 'POST', headers, body });
}

test('requests that are refused together renew the session once', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await expect(workspace(page)).toBeVisible();
  let refreshes = 0;
  await page.route(REFRESH, async (route) => {
    refreshes += 1;
    await route.continue();
  });
  const { refused, repeated } = await expireAccess(page);
  await comeBack(page);
  await expect.poll(() => repeated.length).toBeGreaterThan(1);
  // The renewals are counted only after every refused path has gone out again with another token.
  await expect.poll(() => refused.filter((path) => !repeated.includes(path))).toEqual([]);
  expect(refused.length).toBeGreaterThan(1);
  expect(refreshes).toBe(1);
});

test('a renewal that is answered while signing out brings nobody back', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await page.getByRole('button', { name: 'User Settings', exact: true }).click();
  const held: Record<'refresh' | 'logout', Route[]> = { refresh: [], logout: [] };
  // Storing the route without answering it leaves the request hanging, so the test decides when
  // each answer comes.
  await page.route(REFRESH, (route) => void held.refresh.push(route));
  await page.route('**/api/auth/logout', (route) => void held.logout.push(route));
  await expireAccess(page);
  await comeBack(page);
  await expect.poll(() => held.refresh.length).toBe(1);

  await page.getByRole('button', { name: 'Log out', exact: true }).click();
  await expect.poll(() => held.logout.length).toBe(1);
  const answered = page.waitForResponse(REFRESH);
  // The renewal is answered first, while the logout is still held; its new token must not stay in
  // storage or keep the sign-in form away.
  await held.refresh[0]?.continue();
  await answered;
  await held.logout[0]?.continue();

  await expect(signInForm(page)).toBeVisible();
  // Signing out reloads the page, which may be under way.
  await expect(async () => expect(await storedToken(page)).toBeNull()).toPass();
  await expect(page.getByText(EXPIRED)).toBeHidden();
});

test('what was being written waits for its writer through a lost session', async ({
  page,
  server,
  signIn,
}) => {
  const field = page.getByRole('textbox', { name: 'Message #photos' });
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  await field.fill('Half a thou');
  await endSession(server, await storedToken(page));
  await signInForm(page).fill('ada');
  await page.getByLabel('Password', { exact: true }).fill(server.password);
  await page.locator('form').getByRole('button', { name: 'Sign in' }).click();
  await openChannel(page, 'photos');
  await expect(field).toHaveValue('Half a thou');
});

test('a session ended elsewhere says so once, on every page of the device', async ({
  page,
  context,
  server,
  signIn,
}) => {
  await signIn(page, 'ada');
  await expect(workspace(page)).toBeVisible();
  const other = await context.newPage();
  await other.goto(server.url);
  await expect(workspace(other)).toBeVisible();

  // Both pages live in one context, so the token read here is the one that both rely on.
  await endSession(server, await storedToken(page));
  for (const one of [page, other]) {
    await expect(one.getByText(EXPIRED)).toBeVisible();
    await expect(signInForm(one)).toBeVisible();
  }
  // It starts afresh by itself, and says so there.
  const untold = () => page.evaluate(() => sessionStorage.getItem('velmora:sessionExpired'));
  // sessionStorage outlives a reload, so the note has to be gone before the next one, or the
  // message could appear again.
  await expect(async () => expect(await untold()).toBeNull()).toPass();
  await page.reload();
  await expect(signInForm(page)).toBeVisible();
  await expect(page.getByText(EXPIRED)).toBeHidden();
});

test('a page never acts in the name of whoever signed in beside it', async ({
  page,
  context,
  server,
  signIn,
}) => {
  // As if it were asleep, this one hears nothing of the others.
  await page.addInitScript(() =>
    addEventListener('storage', (event) => event.stopImmediatePropagation(), true),
  );
  await signIn(page, 'ada');
  await expect(workspace(page)).toBeVisible();
  const awake = await context.newPage();
  await awake.goto(server.url);
  await expect(awake.getByRole('button', { name: 'Edit profile' })).toContainText('Ada');
  const other = await context.newPage();
  await signIn(other, 'ben');
  await expect(workspace(other)).toBeVisible();
  // Else signing out there would end Ben's session.
  await expect(awake.getByRole('button', { name: 'Edit profile' })).toContainText('Ben');

  const { repeated } = await expireAccess(page);
  // Set up before the focus event, since the navigation could otherwise be over before anyone
  // waits for it.
  const reloaded = page.waitForEvent('framenavigated');
  await comeBack(page);
  await reloaded;
  // An entry here would mean that a request had gone out from this page with a token other than
  // Ada's.
  expect(repeated).toEqual([]);
  // From here on the page's requests reach the server unhindered; errors from handlers still
  // running are ignored.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await page.reload();
  await expect(workspace(page)).toBeVisible();
  await page.getByRole('button', { name: 'User Settings', exact: true }).click();
  await expect(page.getByLabel('Display name')).toHaveValue('Ben');
});
