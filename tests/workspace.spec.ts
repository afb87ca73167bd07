/*
 * Drives the program in a browser as ada and checks where she ends up: which server, channel or
 * conversation is open, what lies over it, and what changes when news comes from elsewhere. Each
 * test signs in by itself and keeps its own state, such as held requests or a frame to compare
 * later. Data is read or prepared through the server fixture, then the page is moved by clicks,
 * keys, raw touches or window events. The small locator helpers find things by role and accessible
 * name, so renaming a label in the interface breaks the tests that use it.
 */
import type { Page, Route } from '@playwright/test';
import { channelNamed, openChannel } from './support/channels';
import { expect, test } from './support/test';

/**
 * A string has to match the whole accessible name, while for a pattern `exact` has no effect. That
 * is why names with a changing tail are given as patterns such as /^Theo/.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * Locators look the element up anew at each use, so this one keeps working while a drawer opens,
 * closes or is drawn again.
 */
const places = (page: Page) => page.getByRole('navigation', { name: 'Places' });
const channels = (page: Page) => page.getByRole('navigation', { name: 'Channels' });
const heading = (page: Page) => page.getByRole('main').getByRole('heading', { level: 1 });

/** Sends what another feature would. */
const send = (page: Page, name: string, detail: unknown) =>
  page.evaluate(([type, given]) => window.dispatchEvent(new CustomEvent(type, { detail: given })), [
    name,
    detail,
  ] as const);

/**
 * Answers of the API are cast to this without a check. `type` is optional because it is read for
 * channels and not for servers.
 */
interface Named {
  id: string;
  name: string;
  type?: string;
}

test('a slow server never shows up under the next one', async ({ page, server, signIn }) => {
  const servers = (await server.call('ada', 'GET', '/api/servers')) as Named[];
  const idOf = (name: string) => servers.find((entry) => entry.name === name)?.id ?? '';
  // A route that is neither continued nor aborted leaves its request pending, and this is what
  // makes the server slow here.
  const held: Route[] = [];
  // Read anew for each request, so setting it to false lets later ones through but does not
  // release those already held.
  let slow = true;
  await page.route(/\/api\/servers\/[^/]+\/channels/, (route) =>
    slow ? void held.push(route) : route.continue(),
  );
  // Lets through the held requests whose address contains the id. They stay in the list
  // afterwards, and a route can be continued just once, so this is called once for each server.
  const answer = (id: string) =>
    Promise.all(held.filter((route) => route.request().url().includes(id)).map((route) => route.continue()));

  await signIn(page, 'ada');
  // Both servers are chosen while neither list of channels has been answered, so two requests
  // compete and the second choice is the one that counts.
  await places(page).getByRole('button', { name: 'Sunday Society' }).click();
  await places(page).getByRole('button', { name: 'Trail Runners' }).click();
  await expect(channels(page)).toBeVisible();
  await expect(page.getByText('No channels yet')).toBeHidden();
  // The request may leave a little after the click. Answering before it is held would find nothing
  // to continue, and the list would then wait forever.
  await expect
    .poll(() => held.some((route) => route.request().url().includes(idOf('Trail Runners'))))
    .toBe(true);

  await answer(idOf('Trail Runners'));
  await expect(channels(page)).toContainText('routes');
  // Waiting starts before the answer is released, because a response that arrives earlier would be
  // missed.
  const late = page.waitForResponse((response) =>
    response.url().includes(`${idOf('Sunday Society')}/channels`),
  );
  await answer(idOf('Sunday Society'));
  // Without this the next two checks could pass simply because the late list had not arrived yet.
  await late;
  await expect(channels(page)).toContainText('routes');
  await expect(channels(page)).not.toContainText('photos');

  // Known by now, so it is there at once although nothing answers.
  held.length = 0;
  await places(page).getByRole('button', { name: 'Sunday Society' }).click();
  await expect(channels(page)).toContainText('photos');
  slow = false;
});

test('a refused invite code stays in its prompt, and Escape closes one layer', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await places(page).getByRole('button', { name: 'Join a server with an invite' }).click();
  const prompt = page.getByRole('dialog', { name: 'Join a server' });
  await prompt.getByRole('textbox').fill('no-such-code');
  await page.keyboard.press('Enter');
  await expect(prompt.getByRole('alert')).not.toBeEmpty();
  await expect(prompt.getByRole('textbox')).toHaveValue('no-such-code');

  const switcher = page.getByRole('dialog', { name: 'Quick switcher' });
  // Opened on top of the prompt, so there are two layers when Escape comes, and the prompt has to
  // survive the first one.
  await page.keyboard.press('Control+k');
  await expect(switcher).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(switcher).toBeHidden();
  await expect(prompt).toBeVisible();
  // What was typed is not lost by a key.
  await page.keyboard.press('Escape');
  await expect(prompt).toBeVisible();
  // With the field empty there is nothing to lose, and the same key that was just ignored now
  // closes the prompt.
  await prompt.getByRole('textbox').fill('');
  await page.keyboard.press('Escape');
  await expect(prompt).toBeHidden();
});

test('a new server opens with nothing in it but the way to its first channel', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await places(page).getByRole('button', { name: 'Create a server' }).click();
  await page.getByRole('textbox', { name: 'Server name' }).fill('Night Owls');
  await page.keyboard.press('Enter');
  const pill = places(page).getByRole('button', { name: 'Night Owls' });
  await pill.click();
  await expect(pill).toHaveAttribute('aria-current', 'page');
  await expect(page.getByRole('complementary', { name: 'Channels' })).toContainText('1 member');
});

/**
 * Sends raw touches through the DevTools protocol, which needs Chromium. The finger jumps in a
 * single move: from 10 to 200 is 190 pixels to the right, from 300 to 100 is 200 to the left. The
 * end carries an empty list, since no finger is left on the glass.
 */
async function swipe(page: Page, fromX: number, toX: number) {
  const touch = await page.context().newCDPSession(page);
  const at = (x: number) => [{ x, y: 400 }];
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(fromX) });
  await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(toX) });
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test.describe('on a phone', () => {
  // Without `hasTouch`, `tap()` further down would throw. The height of 844 is used again as a
  // plain number where the foot of the screen is measured.
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true });

  test('drawers follow buttons, fingers and the chosen channel', async ({ page, signIn }) => {
    // A page that is still busy with what was opened may miss a finger this fast.
    const openByFinger = () =>
      expect(async () => {
        // The whole swipe is repeated until the drawer shows. The short wait of one second leaves
        // room for many attempts within the thirty.
        await swipe(page, 10, 200);
        await expect(places(page)).toBeVisible({ timeout: 1000 });
      }).toPass({ timeout: 30_000 });
    await signIn(page, 'ada');
    // Above a long list, the browser would take the first swipe for a way back, out of the program.
    await button(page, /^Theo/).click();
    await expect(heading(page)).toHaveText('Theo');
    // Were the conversation wider than the phone by a file's long name, the finger would move that instead.
    const file = {
      name: `${'soup '.repeat(20)}.zip`,
      mimeType: 'application/zip',
      buffer: Buffer.from('Leek'),
    };
    // The name has 104 characters, twenty times the five of "soup " and then ".zip", far more than
    // fit on one line of a phone 390 pixels wide.
    await page.getByLabel('Files to attach').setInputFiles(file);
    await button(page, 'Send').click();
    // The swipe has to come after the file is in the conversation, or its long name would not be
    // put to the test.
    await expect(page.getByTitle(/^Download soup/)).toBeVisible();
    await openByFinger();
    await places(page).getByRole('button', { name: 'Sunday Society' }).click();
    await expect(heading(page)).toHaveText('general');
    await expect(places(page)).toBeHidden();

    await openByFinger();
    // A name given as a string matches any part here, and a click on several matches throws, hence
    // `first()`.
    await channels(page).getByRole('button', { name: 'Living room' }).first().click();
    await expect(page.getByRole('figure')).toBeVisible();
    await openByFinger();
    await swipe(page, 300, 100);
    await expect(places(page)).toBeHidden();

    await button(page, /^Open channels/).click();
    await button(page, 'Server settings').first().click();
    // The drawer is looked up by label after this, not by role: a role lookup skips what is merely
    // hidden from assistive technology and would pass with the drawer still in sight.
    await expect(page.getByRole('dialog')).toBeVisible();
    // Windows are of glass: an open drawer would show through.
    await expect(page.getByLabel('Places', { exact: true })).toBeHidden();
    await page.keyboard.press('Escape');
    // Nothing reopens the drawer after Escape, so this click also relies on its being back once
    // the dialog is gone.
    await channels(page).getByRole('button', { name: 'photos' }).first().click();
    await expect(heading(page)).toHaveText('photos');
    await expect(places(page)).toBeHidden();

    const members = page.getByRole('complementary', { name: 'Members' });
    const field = page.getByRole('textbox', { name: 'Message #photos' });
    // Puts the focus in the field first, so that its loss below is really caused by opening the
    // members.
    await field.tap();
    await button(page, 'Show members').click();
    await expect(members).toBeVisible();
    // Else its touch keyboard would lie over the drawer.
    await expect(field).not.toBeFocused();
    await page.keyboard.press('Escape');
    await expect(members).toBeHidden();
  });

  test('buttons keep clear of the status bar and of the strip at the foot', async ({ page, signIn }) => {
    const insets = { top: 44, bottom: 34 };
    const phone = await page.context().newCDPSession(page);
    // Set before signing in, so the program is laid out with these insets from its first view on.
    await phone.send('Emulation.setSafeAreaInsetsOverride', { insets });
    await signIn(page, 'ada');
    // A button must start at 44 or lower and end at 810 or higher up, which is 844 less 34. One at
    // 770 with a height of 40 just passes, at 771 it fails. A button without a box fails at the
    // first check, as undefined is no number.
    async function expectClear(name: string | RegExp) {
      const place = await button(page, name).boundingBox();
      expect(place?.y, `${name}`).toBeGreaterThanOrEqual(insets.top);
      expect((place?.y ?? 0) + (place?.height ?? 0), `${name}`).toBeLessThanOrEqual(844 - insets.bottom);
    }
    // `boundingBox()` does not wait for a button to become visible, so this does.
    await expect(button(page, 'User Settings')).toBeVisible();
    for (const name of [/^Servers/, 'Mute', 'User Settings']) await expectClear(name);
    await button(page, 'User Settings').click();
    for (const name of ['Close settings', 'Log out']) await expectClear(name);
    await page.keyboard.press('Escape');
    await button(page, /^Theo/).click();
    for (const name of ['Start video call', 'Attach files']) await expectClear(name);
  });

  test('a call leads to its conversation, not to the list behind it', async ({ page, server, signIn }) => {
    const [conversation] = (await server.call('ada', 'GET', '/api/dms')) as {
      id: string;
      user: { displayName: string };
    }[];
    await signIn(page, 'ada');
    // A window event that nobody listens for yet is lost, so the page has to be up before it is
    // sent.
    await expect(page.getByText('Direct messages')).toBeVisible();
    await send(page, 'velmora:open-dm', conversation?.id);
    await expect(
      page
        .getByRole('main')
        .getByText(conversation?.user.displayName ?? '')
        .first(),
    ).toBeVisible();
  });
});

test('a notification opens exactly its channel, on another server too', async ({ page, server, signIn }) => {
  const servers = (await server.call('ada', 'GET', '/api/servers')) as Named[];
  const trail = servers.find(({ name }) => name === 'Trail Runners');
  const list = (await server.call('ada', 'GET', `/api/servers/${trail?.id}/channels`)) as Named[];
  // The last text channel instead of the first: where there are several, merely opening the server
  // at the top of its list would not satisfy the heading check.
  const last = list.findLast(({ type }) => type === 'Text');
  await signIn(page, 'ada');
  await expect(places(page)).toBeVisible();
  await send(page, 'velmora:push-nav', { type: 'channel', serverId: trail?.id, channelId: last?.id });
  await expect(heading(page)).toHaveText(last?.name ?? '');
  await expect(places(page).getByRole('button', { name: 'Trail Runners' })).toHaveAttribute(
    'aria-current',
    'page',
  );
  // There already, and behind a window: it is seen, and one can write.
  await button(page, 'User Settings').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  // The same channel is already open, so closing the window and focusing the field must follow
  // from the event itself and not from a change of channel.
  await send(page, 'velmora:push-nav', { type: 'channel', serverId: trail?.id, channelId: last?.id });
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.locator('.composer textarea')).toBeFocused();
  // Typing here takes the focus out of the composer, so the check after the click cannot pass on
  // the focus left from before.
  await page.getByRole('textbox', { name: 'Find a channel' }).fill(last?.name ?? '');
  await channels(page).getByRole('button', { name: last?.name }).first().click();
  await expect(page.locator('.composer textarea')).toBeFocused();
  await send(page, 'velmora:open-target', { type: 'friend-request' });
  await expect(places(page).getByRole('button', { name: /^Friends & Direct Messages/ })).toHaveAttribute(
    'aria-current',
    'page',
  );
});

test('a saved message opens on its own server, though that was never opened', async ({
  page,
  server,
  signIn,
}) => {
  const { id: channelId } = channelNamed(server, 'routes', 'Trail Runners');
  // Saved through the API, so the page has not visited that server when it has to jump there.
  await server.call('ada', 'PUT', `/api/me/saved/${server.world.messages.in(channelId)[0]?.id}`);
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await button(page, 'Saved messages and reminders').click();
  await button(page, /^Jump/).first().click();
  await expect(heading(page)).toHaveText('routes');
  await expect(places(page).getByRole('button', { name: 'Trail Runners' })).toHaveAttribute(
    'aria-current',
    'page',
  );
});

test('members give way to the conversation in a narrow window', async ({ page, signIn }) => {
  // Comes before signing in, so that the first layout is already the narrow one.
  await page.setViewportSize({ width: 1000, height: 800 });
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  const members = page.getByRole('complementary', { name: 'Members' });
  await expect(members).toBeHidden();
  await button(page, 'Show members').click();
  await expect(members).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(members).toBeHidden();
  // The preference for wide windows is untouched.
  await page.setViewportSize({ width: 1440, height: 900 });
  await expect(members).toBeVisible();
});

test('a video plays on while the channels go to the other side and back', async ({ page, signIn }) => {
  // Keeps the test off the network. The iframe and its frame exist even when their content fails
  // to load.
  await page.route(/youtube|ytimg/, (route) => route.abort());
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await page.getByPlaceholder('Message #general').fill('https://youtu.be/aqz-KE-bpKQ');
  await page.keyboard.press('Enter');
  await button(page, 'Play YouTube video').click();
  // Holds the frame of this very element. A locator would quietly find a replacement, and the
  // change would go unnoticed.
  const player = await (await page.locator('iframe').elementHandle())?.contentFrame();
  await button(page, 'User Settings').click();
  await button(page, 'Layout').click();
  // Taking an iframe out of the document and putting it back destroys its frame, so neither move
  // may do that to the player.
  for (const side of ['Right', 'Left'])
    await page.getByRole('group', { name: 'Channels side' }).getByText(side).click();
  await page.keyboard.press('Escape');
  await expect(button(page, 'User Settings')).toBeVisible();
  // A player that loads anew is another one.
  expect(player?.isDetached()).toBe(false);
});

test('what happens elsewhere reaches every view: who is around, and which channels there are', async ({
  page,
  server,
  signIn,
}) => {
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  // Ben has no page, just this connection, which is what makes him count as online until it is
  // stopped.
  const ben = await server.openHub('ben');
  const { id, serverId } = channelNamed(server, 'general');
  await ben.invoke('SendMessage', id, 'Anyone up for soup?', null, null);

  const message = page.locator('[data-mid]').filter({ hasText: 'Anyone up for soup?' });
  await message.getByRole('button', { name: 'Ben' }).last().click();
  const profile = page.getByRole('dialog', { name: 'Profile of Ben' });
  await expect(profile.getByRole('img', { name: 'Online' })).toBeVisible();
  await ben.stop();
  // The profile stays open across the change, so the new state has to reach a view already drawn.
  await expect(profile.getByRole('img', { name: 'Offline' })).toBeVisible();
  await page.keyboard.press('Escape');

  const pill = places(page).getByRole('button', { name: 'Sunday Society' });
  const menu = page.getByRole('menu', { name: 'Sunday Society actions' });
  await pill.click({ button: 'right' });
  await menu.getByRole('menuitem', { name: 'Mute Server' }).click();
  // Made through the API and not in the page, so the list can show it only once word of it
  // arrives.
  await server.call('ada', 'POST', `/api/servers/${serverId}/channels`, { name: 'soup-club', type: 'Text' });
  await expect(channels(page)).toContainText('soup-club');
  await pill.click({ button: 'right' });
  await menu.getByRole('menuitem', { name: 'Mute Server' }).click();
  await pill.click({ button: 'right' });
  await expect(menu.getByRole('menuitem', { name: 'Unmute Server' })).toBeVisible();
});
