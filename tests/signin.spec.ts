import type { Page } from '@playwright/test';
import { expect, type TestServer, test } from './support/test';
import { totp } from './support/totp';

/**
 * Needs the sign-in form on screen and does not wait for the outcome. Callers look for the tour,
 * an alert or the next step themselves.
 */
async function logIn(page: Page, userName: string, password: string) {
  await page.getByLabel('Username').fill(userName);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.locator('form').getByRole('button', { name: 'Sign in' }).click();
}

const tour = (page: Page) => page.getByRole('dialog', { name: 'Welcome to Velmora' });
const field = (page: Page, label: string) => page.getByLabel(label, { exact: true });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('the first visit leads through the tour into the workspace', async ({ page, server }) => {
  await page.goto('/');
  await logIn(page, 'ada', server.password);

  // One key press is one step, whatever has the focus.
  await expect(tour(page)).toContainText('Step 1 of 5');
  // Enter clicks the button that has the focus, and the tour also answers keys by itself, as
  // ArrowRight shows below. If both counted, this one press would end at step 3.
  await button(page, 'Next').press('Enter');
  await expect(tour(page)).toContainText('Step 2 of 5');
  await page.keyboard.press('ArrowRight');
  await expect(tour(page)).toContainText('Step 3 of 5');
  await button(page, 'Back').press('Enter');
  await expect(tour(page)).toContainText('Step 2 of 5');
  await page.keyboard.press('Escape');
  await expect(tour(page)).toBeHidden();

  await page.reload();
  // The app is awaited first, because "hidden" is also true of a page that has drawn nothing yet.
  // After that, the missing form shows that the session was kept, and the missing tour that Escape
  // has ended it for good.
  await expect(page.locator('.app')).toBeVisible();
  await expect(field(page, 'Username')).toBeHidden();
  await expect(tour(page)).toBeHidden();
});

test('a sign-in that fails says why and keeps what was typed', async ({ page, server }) => {
  await page.goto('/');
  await logIn(page, 'ada', 'wrong password');
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(field(page, 'Username')).toHaveValue('ada');

  await page.getByRole('tab', { name: 'Create account' }).click();
  await expect(page.getByRole('alert')).toBeHidden();
  await expect(field(page, 'Username')).toHaveValue('ada');
  await page.getByRole('tab', { name: 'Sign in' }).click();

  // Stopped after the page has loaded, so the form still works and only its request finds nobody
  // there.
  await server.stop();
  await logIn(page, 'ada', server.password);
  await expect(page.getByRole('alert')).toHaveText('Cannot reach the Velmora server.');
});

test('an account is made with an invite and a mailed code', async ({ page, server }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Create account' }).click();
  await field(page, 'Invite code').fill(server.demo.inviteCode);
  await field(page, 'Username').fill('newcomer');
  await field(page, 'Password').fill('a long password');
  await page.locator('form').getByRole('button', { name: 'Create account' }).click();
  // The address is required: nothing is sent without it.
  await expect(field(page, 'Email')).toBeFocused();
  await field(page, 'Email').fill('newcomer@example.com');
  await field(page, 'Email').press('Enter');

  await expect(page.getByRole('status')).toContainText('We emailed a code to newcomer@example.com.');
  await field(page, 'Verification code').fill('000000');
  await button(page, 'Verify & create account').click();
  await expect(page.getByRole('alert')).toBeVisible();
  // Entered in the same form after a wrong code, so a failed try must neither close the form nor
  // use up the mailed code.
  await field(page, 'Verification code').fill(server.mailedCode('newcomer@example.com'));
  await button(page, 'Verify & create account').click();
  await expect(tour(page)).toBeVisible();
});

test('a forgotten password is replaced with a mailed code', async ({ page, server }) => {
  // The form asks for the user name, but mailed codes are looked up by address, so the address is
  // fetched first.
  const { email } = (await server.call('ada', 'GET', '/api/me')) as { email: string };
  await page.goto('/');
  await button(page, 'Forgot password?').click();
  await field(page, 'Username').fill('ada');
  await button(page, 'Send reset code').click();
  await expect(field(page, 'Reset code')).toBeFocused();
  await field(page, 'Reset code').fill(server.mailedCode(email));
  await field(page, 'New password').fill(' blanks count ');
  await button(page, 'Reset password').click();
  // The reset signs ada in by itself: the new password is not typed a second time.
  await expect(tour(page)).toBeVisible();
});

/**
 * Turns the factor on without a page and returns the secret, from which codes can be computed.
 * Codes change every 30 seconds: at 12:00:50 the verification uses the code of 12:00:20, one step
 * back, and the current one stays unused for the page. `catch(verify)` runs the call once more,
 * and as it reads the clock anew, that try has a fresh code. A second failure fails the test.
 */
async function turnOnMfa(server: TestServer): Promise<string> {
  const { secret } = (await server.call('ada', 'POST', '/api/me/mfa/setup')) as { secret: string };
  // A code counts once, so the sign-in below needs a later one than this.
  const verify = () =>
    server.call('ada', 'POST', '/api/me/mfa/setup/verify', { code: totp(secret, Date.now() - 30_000) });
  // With the half minute, it may become too old on its way.
  await verify().catch(verify);
  return secret;
}

test('a second factor is asked for once on a trusted device', async ({ page, server }) => {
  const secret = await turnOnMfa(server);
  await page.goto('/');
  await logIn(page, 'ada', server.password);
  await field(page, 'Authenticator or recovery code').fill('000000');
  await button(page, 'Verify code').click();
  await expect(page.getByRole('alert')).toBeVisible();
  // Leads back to the password step and takes the alert along, so the next try begins from the
  // start.
  await button(page, 'Cancel MFA sign-in').click();
  await expect(page.getByRole('alert')).toBeHidden();

  await logIn(page, 'ada', server.password);
  // The box is ticked from the outset, so verifying the code also makes this a trusted device.
  await expect(page.getByLabel('Trust this device for 30 days')).toBeChecked();
  await field(page, 'Authenticator or recovery code').fill(totp(secret));
  await button(page, 'Verify code').click();
  await expect(tour(page)).toBeVisible();

  // Ends the session but leaves whatever else the browser has stored. After the reload the
  // password is asked for again, and it alone must be enough. The tour was not closed before, so
  // it can show the success once more.
  await page.evaluate(() => localStorage.removeItem('velmora.refreshToken'));
  await page.reload();
  await logIn(page, 'ada', server.password);
  await expect(tour(page)).toBeVisible();
});

test('an unverified address holds the account back until its code is typed', async ({ page, server }) => {
  const ada = [...server.world.users.values()].find((user) => user.userName === 'ada');
  if (!ada) throw new Error('Ada is missing');
  // Has to happen before the sign-in, which then leads to the code step instead of the workspace.
  ada.emailVerified = false;
  await page.goto('/');
  await logIn(page, 'ada', server.password);
  await expect(page.getByRole('status')).toHaveText(`We emailed a code to ${ada.email}.`);

  await button(page, 'Wrong email?').click();
  await field(page, 'Email').fill('ada.new@example.com');
  await field(page, 'Email').press('Enter');
  await expect(page.getByRole('status')).toHaveText('We emailed a code to ada.new@example.com.');
  // Looked up under the new address, since correcting the address sends a new code there.
  await field(page, 'Verification code').fill(server.mailedCode('ada.new@example.com'));
  await button(page, 'Verify & continue').click();
  await expect(tour(page)).toBeVisible();
});

test('Google leads back by deep link, and an unknown address to an invite', async ({ page }) => {
  // The local server offers no Google sign-in, so its part is played here.
  await page.route('**/api/auth/google/config', (route) => route.fulfill({ json: { enabled: true } }));
  await page.route('**/api/auth/google/complete', (route) =>
    route.fulfill({
      json: { needsInvite: true, email: 'new@example.com', suggestedUserName: 'new_friend' },
    }),
  );
  // Runs in the page before the app's own scripts, so the app finds the shell from its first line
  // on.
  await page.addInitScript(() => {
    const shell = window as unknown as { velmora: object; comeBack: (query: string) => void; opened: string };
    shell.velmora = {
      deepLink: {
        // `comeBack` exists only once the app has subscribed here. It hands the listener an
        // address as the system would on a deep link.
        on: (listener: (address: string) => void) => {
          shell.comeBack = (query) => listener(`velmora://google?${query}`);
        },
      },
    };
    // Opens no window but keeps the address, because its `state` has to come back with the answer.
    window.open = (address) => {
      shell.opened = String(address);
      return null;
    };
  });
  await page.goto('/');
  await button(page, 'Continue with Google').click();
  await expect(page.getByText('We’ll bring you back here automatically.')).toBeVisible();

  // Plays one return from Google. With `true` it carries the `state` of the address the app
  // opened, with `false` a foreign one, which the app must ignore. The flag is passed as an
  // argument because the inner function runs in the page.
  const comeBack = (own: boolean) =>
    page.evaluate((mine) => {
      const shell = window as unknown as { comeBack: (query: string) => void; opened: string };
      const state = mine ? new URL(shell.opened).searchParams.get('state') : 'another';
      shell.comeBack(`state=${state}&code=123456`);
    }, own);
  // The foreign answer goes first: had it been accepted, the form with the user name would show
  // already.
  await comeBack(false);
  await expect(field(page, 'Username')).toBeHidden();
  await comeBack(true);
  await expect(field(page, 'Username')).toHaveValue('new_friend');
  await expect(page.getByRole('status')).toContainText('No Velmora account uses new@example.com yet.');
});
