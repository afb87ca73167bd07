/*
 * Breaks and restores the page's connection to the hub in several ways and checks what the person
 * at the page sees afterwards. Where watchHubLine is used, it comes before signing in; the test
 * then cuts or freezes the line, lets something happen meanwhile and looks at how the page catches
 * up. A second user often writes through a hub connection without a browser, so those texts reach
 * the server while the page hears nothing.
 */
import type { Page } from '@playwright/test';
import { channelNamed, openChannel, pressChannel } from './support/channels';
import { watchHubLine } from './support/hubLine';
import { expect, type TestServer, test } from './support/test';

const messages = (page: Page) => page.getByRole('region', { name: 'Messages in #general' });
const box = (page: Page) => page.getByRole('textbox', { name: 'Message #general' });
const reconnecting = (page: Page) => page.getByRole('alertdialog', { name: 'Reconnecting…' });

// One of them writes faster than a person could.
test.use({ crowds: true });

/** Writes in the same channel without a browser. */
async function writer(server: TestServer, userName: string) {
  const { id } = channelNamed(server, 'general');
  const hub = await server.openHub(userName);
  return (text: string) => hub.invoke('SendMessage', id, text, null, null);
}

test('a talk goes on after the server was away, without a message lost or doubled', async ({
  page: ada,
  browser,
  server,
  signIn,
}) => {
  test.slow();
  const line = await watchHubLine(ada);
  const ben = await (await browser.newContext({ viewport: { width: 1280, height: 800 } })).newPage();
  await signIn(ada, 'ada');
  await signIn(ben, 'ben');
  await openChannel(ada, 'general');
  await openChannel(ben, 'general');
  await box(ben).fill('Soup tonight?');
  await box(ben).press('Enter');
  await expect(messages(ada).getByText('Soup tonight?')).toBeVisible();
  await box(ada).fill('Yes please');
  await box(ada).press('Enter');
  await expect(messages(ben).getByText('Yes please')).toBeVisible();

  line.cut();
  await server.restart();
  await expect(reconnecting(ada)).toBeVisible();
  // The shortcut is pressed while the dialog is up, and the message box must still have the focus
  // once the dialog has gone.
  await ada.keyboard.press('Control+K');
  // Connected after the restart, since a hub connection opened earlier would have gone down with
  // the server.
  const write = await writer(server, 'ben');
  for (let i = 1; i <= 120; i += 1) await write(`Missed ${i}.`);
  await line.mend();

  await expect(reconnecting(ada)).toBeHidden({ timeout: 40_000 });
  await expect(box(ada)).toBeFocused();
  await expect(messages(ada).getByText('Missed 120.')).toBeVisible();
  await write('Back live.');
  await expect(messages(ada).getByText('Back live.')).toBeVisible();

  // Read upwards, page by page, until the talk before the interruption comes into view.
  const seen = new Set<number>();
  await messages(ada).hover();
  // Each pass reads, checks, notes and scrolls up, and only then looks for the old message. The
  // scroll has to come before that last check, because a failed one ends the pass and the next
  // would read the same screen again.
  await expect(async () => {
    const text = await messages(ada).innerText();
    const shown = [...text.matchAll(/Missed (\d+)\./g)].map(([, number]) => Number(number));
    // The expected list counts on from the first number on view: 41, 42, 42 is compared with 41,
    // 42, 43 and fails, as would 41, 43. A screen without such texts passes.
    expect(shown, 'in order, each once').toEqual(shown.map((_, i) => (shown[0] ?? 0) + i));
    for (const number of shown) seen.add(number);
    await ada.mouse.wheel(0, -700);
    expect(text).toContain('Yes please');
  }).toPass({ intervals: [50], timeout: 40_000 });
  // The order within one screen does not reveal a gap between two screens; only the 120 different
  // numbers together do.
  expect(seen.size).toBe(120);
});

test('a first connection that fails comes up later by itself', async ({ page, server, signIn }) => {
  const line = await watchHubLine(page);
  line.cut();
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  const write = await writer(server, 'ben');
  await write('Anyone here?');
  await line.mend();
  await expect(messages(page).getByText('Anyone here?')).toBeVisible();
  await write('Ah, there you are.');
  await expect(messages(page).getByText('Ah, there you are.')).toBeVisible();
  await expect(messages(page).getByText('Anyone here?')).toHaveCount(1);
});

test('a connection that died in its sleep is found out and replaced', async ({ page, server, signIn }) => {
  const line = await watchHubLine(page);
  // The clock must be in place before the page starts its timers, or the jump below would not move
  // them.
  await page.clock.install();
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  const write = await writer(server, 'ben');
  await write('Good night');
  await expect(messages(page).getByText('Good night')).toBeVisible();

  line.freeze();
  await write('Good morning');
  await server.call('ada', 'PATCH', '/api/me', { displayName: 'Early Ada' });
  // What was sent up to here is left out, so the call looked for can only be one made after the
  // freeze.
  const before = line.sent.length;
  await page.clock.fastForward(26_000);
  await expect.poll(() => line.sent.slice(before).join()).toContain('"GetActiveCall"');
  await expect(messages(page).getByText('Good morning')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Edit profile' })).toContainText('Early Ada');
  await write('Coffee?');
  await expect(messages(page).getByText('Coffee?')).toBeVisible();
});

test('attempts to reconnect become rarer', async ({ page, signIn }) => {
  const line = await watchHubLine(page);
  await page.clock.install();
  await page.addInitScript(() => {
    // The real fetch is kept aside for use while online. Offline, every request through fetch
    // fails, but only those for negotiation are timed.
    const { fetch } = window;
    const attempts: number[] = [];
    Object.assign(window, { attempts, isOffline: false });
    window.fetch = async (...request) => {
      if (!(window as unknown as { isOffline: boolean }).isOffline) return fetch(...request);
      if (String(request[0]).includes('/negotiate')) attempts.push(Date.now());
      throw new TypeError('offline');
    };
  });
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await expect.poll(() => line.sent.length).toBeGreaterThan(1);

  await page.evaluate(() => Object.assign(window, { isOffline: true }));
  line.cut();
  await expect
    .poll(() => page.evaluate(() => (window as unknown as { attempts: number[] }).attempts.length))
    .toBe(1);
  // runFor fires the timers on the way one after another, where fastForward would fire each due
  // one at most once. The expected gaps add up to 90 seconds, so all six fit into 95.
  await page.clock.runFor(95_000);
  const attempts = await page.evaluate(() => (window as unknown as { attempts: number[] }).attempts);
  // Gaps between neighbours in whole seconds: attempts at 0, 2010 and 6030 ms give 2 and 4.
  const seconds = attempts.slice(1).map((time, i) => Math.round((time - (attempts[i] ?? 0)) / 1000));
  expect(seconds.slice(0, 6)).toEqual([2, 4, 8, 16, 30, 30]);
});

test('pictures that a lost line kept away come when it is back', async ({ page, signIn }) => {
  const line = await watchHubLine(page);
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  const picture = page.getByRole('region', { name: 'Messages in #photos' }).getByRole('img').last();
  // naturalWidth is 0 as long as a picture has not loaded.
  const width = () => picture.evaluate((image: HTMLImageElement) => image.naturalWidth);

  await page.route('**/api/uploads/**', (route) => route.abort());
  line.cut();
  await openChannel(page, 'photos');
  await expect.poll(width).toBe(0);
  // Uploads are let through before the line is mended, so that a new try set off by the mending
  // can succeed.
  await page.unroute('**/api/uploads/**');
  await line.mend();
  await expect.poll(width).toBeGreaterThan(0);
});

test('others learn of an absence that began without a connection', async ({ page, server, signIn }) => {
  const { id } = (await server.call('ada', 'GET', '/api/me')) as { id: string };
  const line = await watchHubLine(page);
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  const ben = await server.openHub('ben');
  let away: string[] = [];
  ben.on('AwayChanged', (userIds: string[]) => {
    away = userIds;
  });

  line.cut();
  // Sent while the line is cut, so Ben can learn of the absence only after the mending.
  await page.evaluate(() => window.dispatchEvent(new Event('blur')));
  await line.mend();
  await expect.poll(() => away).toContain(id);
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await expect.poll(() => away).not.toContain(id);
});

test('a half-written text and a muted microphone outlive a reload on a lost line', async ({
  page,
  context,
  signIn,
}) => {
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await box(page).fill('Who brings the');
  // Without exact, the name would also match "Unmute", since it is compared as a part and without
  // regard to case.
  await page.getByRole('button', { name: 'Mute', exact: true }).click();
  await context.setOffline(true);
  await expect(page.reload()).rejects.toThrow('ERR_INTERNET_DISCONNECTED');
  await context.setOffline(false);

  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Unmute', exact: true })).toBeVisible();
  await openChannel(page, 'general');
  await expect(box(page)).toHaveValue('Who brings the');
});

test('an invite code that a lost line keeps away says so at once, not later over what one writes', async ({
  page,
  context,
  signIn,
}) => {
  // Waiting starts before signing in, lest the response pass unseen. The dialog's code has to
  // arrive while online, or the click could not open it later.
  const loaded = page.waitForResponse(/InviteCodeDialog.*js/);
  await signIn(page, 'ada');
  // Else the lost line would cover the page.
  await pressChannel(page, 'Living room');
  await loaded;
  await context.setOffline(true);
  await page.getByRole('button', { name: 'Invite', exact: true }).click();
  await expect(page.getByRole('dialog', { name: 'Invite code' }).getByRole('alert')).toBeVisible();
});
