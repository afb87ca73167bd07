/*
 * Drives the user's own settings dialog in a browser: theme, shortcuts, profile and second factor,
 * and what Escape, a reload or a small screen does to it. The helpers find the dialog and its
 * buttons; `button` takes a page or a locator, so a name can be sought everywhere or in the dialog
 * alone. Questions about unsaved changes are sought on the page. `scan` reads a QR code from a
 * screenshot, which lets a test act as the authenticator app.
 */
import type { Locator, Page } from '@playwright/test';
import jsQR from 'jsqr';
import { channelNamed, openChannel } from './support/channels';
import { expect, test } from './support/test';
import { totp } from './support/totp';

const settings = (page: Page) => page.getByRole('dialog', { name: 'User Settings' });
/**
 * `exact` asks for the whole name in the same case, so "Profile" does not match a longer name that
 * contains it.
 */
const button = (at: Page | Locator, name: string) => at.getByRole('button', { name, exact: true });
const openSettings = (page: Page) => button(page, 'User Settings').click();

test('settings, shortcuts and the profile survive a reload', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await openSettings(page);
  const window = settings(page);

  await button(window, 'Appearance').click();
  await button(window, 'Light').click();
  await button(window, 'Keybinds').click();
  await button(window, 'Record: Toggle deafen').click();
  // Escape ends the recording alone; the next one takes the shortcut over from another action.
  await page.keyboard.press('Escape');
  await button(window, 'Record: Toggle deafen').click();
  // Recorded keys do nothing else.
  await page.keyboard.press('Control+k');
  await expect(page.getByRole('dialog', { name: 'Quick switcher' })).toBeHidden();
  // Nothing is recorded of what is pressed elsewhere, such as in the window of a call that rings.
  await button(window, 'Record: Toggle deafen').click();
  const search = window.getByLabel('Search settings');
  // The click takes the focus away from the button that records, so the letters have to land in
  // the search field and not become a shortcut.
  await search.click();
  await page.keyboard.type('key');
  await expect(search).toHaveValue('key');
  await search.clear();
  await button(window, 'Record: Toggle deafen').click();
  await page.keyboard.press('Control+Shift+M');
  // A shortcut serves one action, so giving this one to deafen leaves the action that had it
  // without any. A count of one shows that no other lost its own.
  await expect(window.getByText('Not set')).toHaveCount(1);

  await button(window, 'Profile').click();
  await window.getByLabel('Display name').fill('Ada the Kind');
  await window.getByRole('radio', { name: 'Happy' }).click();
  await button(window, 'Save changes').click();
  // Awaited before the reload, which could otherwise cut the save short.
  await expect(window.getByText('Your profile is up to date')).toBeVisible();

  await page.reload();
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'light');
  await openSettings(page);
  await button(settings(page), 'Profile').click();
  await expect(settings(page).getByLabel('Display name')).toHaveValue('Ada the Kind');
  await expect(settings(page).getByRole('radio', { name: 'Happy' })).toBeChecked();

  await settings(page).getByLabel('Custom status').fill('Back at nine');
  await button(settings(page), 'Log out').click();
  // Logging out would lose the status that was typed but not saved, so a question comes first, and
  // this answer keeps both the session and the text.
  await button(page, 'Keep editing').click();
  await expect(settings(page).getByLabel('Custom status')).toHaveValue('Back at nine');
});

test('Escape closes what lies over the settings before the settings', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await openSettings(page);
  await button(settings(page), 'Restart app ALPHA').click();
  const prompt = page.getByRole('dialog', { name: 'Restart Velmora?' });
  await page.keyboard.press('Escape');
  await expect(prompt).toBeHidden();
  await expect(settings(page)).toBeVisible();

  await page.keyboard.press('Control+k');
  await expect(page.getByRole('dialog', { name: 'Quick switcher' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog', { name: 'Quick switcher' })).toBeHidden();
  await expect(settings(page)).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(settings(page)).toBeHidden();
  // The focus returns to the button that opened the dialog, so someone using the keyboard goes on
  // from where they were.
  await expect(button(page, 'User Settings')).toBeFocused();
});

/** What a phone's camera would read from the picture on screen. */
async function scan(page: Page, code: Locator): Promise<string | undefined> {
  // Taken from the screen and not from the image's source, so theme, size and anything drawn over
  // the code count too.
  const png = (await code.screenshot()).toString('base64');
  // The browser turns the PNG into pixels, as Node has no canvas of its own. The function runs in
  // the page and cannot see the test's variables, so the picture is passed in as base64 text.
  const { data, width, height } = await page.evaluate(async (picture) => {
    const image = await createImageBitmap(await (await fetch(`data:image/png;base64,${picture}`)).blob());
    const canvas = new OffscreenCanvas(image.width, image.height);
    const context = canvas.getContext('2d');
    context?.drawImage(image, 0, 0);
    const pixels = context?.getImageData(0, 0, image.width, image.height).data ?? [];
    // Goes back as a plain array with four numbers for each pixel: a picture of 200 by 200 gives
    // 160,000.
    return { data: [...pixels], width: image.width, height: image.height };
  }, png);
  // jsQR gives null when it finds no code, and `scan` then gives undefined.
  return jsQR(new Uint8ClampedArray(data), width, height)?.data;
}

test('an authenticator reads the QR code, and its code turns the second factor on', async ({
  page,
  signIn,
}) => {
  await signIn(page, 'ada');
  await openSettings(page);
  const window = settings(page);
  await button(window, 'Account & Security').click();
  await button(window, 'Set up authenticator').click();

  const code = window.getByRole('img', { name: 'Authenticator setup QR code' });
  await expect(code).toBeVisible();
  // The address in the code carries the secret in its query. Taking it from the picture proves
  // that the picture itself is right.
  const secret = new URL((await scan(page, code)) ?? '').searchParams.get('secret') ?? '';
  // With a gap, as apps show it.
  const digits = totp(secret).replace(/^.../, '$& ');
  // Goes in key by key: 123456 is typed as 123 456, seven characters. A field that cut its text at
  // six before dropping the blank would lose the last digit.
  await window.getByLabel('Enter the 6-digit code from the app').pressSequentially(digits);
  await button(window, 'Verify and enable').click();
  await expect(window.getByText('MFA is enabled. Save these recovery codes somewhere safe.')).toBeVisible();
  await expect(button(window, 'I saved them — sign out')).toBeVisible();

  // The codes are gone after a look at another page; that the factor is on is not.
  await button(window, 'Layout').click();
  // Leaving while the recovery codes are on screen raises the question, and "Discard" goes on to
  // the page that was asked for.
  await button(page, 'Discard').click();
  await button(window, 'Account & Security').click();
  await expect(window.getByText('Authenticator MFA is on. 10 recovery codes remain.')).toBeVisible();
});

test('phones begin with the list of pages, unless one was asked for', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await signIn(page, 'ada');
  await openSettings(page);
  await button(settings(page), 'Notifications').click();
  await expect(settings(page).getByRole('heading', { name: 'Notifications' })).toBeVisible();
  await button(settings(page), 'Back to settings list').click();
  await button(settings(page), 'Close settings').click();
  await expect(settings(page)).toBeHidden();
});

test('on a phone, what is lost elsewhere is not shown over the answers to a question', async ({
  page,
  server,
  signIn,
}) => {
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  // A draft of nine lines that is never sent, so something is lost when the channel goes.
  await page.getByRole('textbox', { name: 'Message #photos' }).fill('Soup\n'.repeat(9));
  await openSettings(page);
  await button(settings(page), 'Profile').click();
  await settings(page).getByLabel('Custom status').fill('Back at nine');
  // Made small only after everything is typed. The low height leaves little room for the notice
  // and the question together.
  await page.setViewportSize({ width: 390, height: 500 });
  const { id, serverId } = channelNamed(server, 'photos');
  // Deleted past the page, so the settings stay open while the channel behind them disappears.
  await server.call('ada', 'DELETE', `/api/servers/${serverId}/channels/${id}`);
  const notice = page.getByText('#photos takes no messages any more');
  await expect(notice).toBeVisible();
  await button(settings(page), 'Back to settings list').click();
  await button(settings(page), 'Close settings').click();
  // This click is the proof: Playwright does not press a button that something else covers, but
  // waits and then fails.
  await button(page, 'Keep editing').click();
  // The notice must still be there after the answer, and not have been dropped to make room.
  await expect(notice).toBeVisible();
});
