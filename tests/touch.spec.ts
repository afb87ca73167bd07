/*
 * Drives the app as a phone user would, by touch on a small screen, and checks that taps do what
 * they should and that things which appear by themselves leave the needed buttons in reach. Where
 * other people must act, they do so through hub connections from the test server, so a call, buzz
 * or invitation arrives at a chosen moment. Reach is tested with trial taps: Playwright waits
 * until the element can receive a tap, then does not tap, so the state stays as it was for the
 * next step. Where something else is meant to take the tap, the target is measured first and its
 * coordinates are tapped.
 */
import type { Conversation } from '@/core/wire/social';
import { channelNamed } from './support/channels';
import { watchHubLine } from './support/hubLine';
import { expect, type TestServer, test } from './support/test';

// Holds for the whole file. Without hasTouch, Playwright's tap calls throw. Tests that change the
// viewport size later stay mobile and touch-enabled.
test.use({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true });

/**
 * Looks through the server's own users for an exact userName. An unknown name gives undefined, so
 * the names used here must exist in the test world.
 */
const idOf = (server: TestServer, name: string) =>
  [...server.world.users.values()].find(({ userName }) => userName === name)?.id;

/** Somebody who can call Ben, in the conversation of that id. */
async function friendOfBen(server: TestServer, name: string) {
  const other = { userId: idOf(server, 'ben') };
  // The id is that of the conversation, not of a person. Callers pass it to StartCall, JoinCall
  // and BuzzDirect, while InviteToVoice takes a channel and a user id instead. The cast is not
  // checked at run time.
  const { id } = (await server.call(name, 'POST', '/api/dms', other)) as Conversation;
  return { id, hub: await server.openHub(name) };
}

test('a button does not stay lit after a tap', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await page.getByRole('button', { name: /^Theo/ }).tap();
  const button = page.getByRole('button', { name: 'Attach files' });
  // Reads the colour the browser has computed at that moment, so the same function serves before
  // and after the tap.
  const look = () => button.evaluate((element) => getComputedStyle(element).backgroundColor);
  const before = await look();
  // Listening starts before the tap and is not awaited yet. Begun after it, the wait could miss
  // the event and time out.
  const chooser = page.waitForEvent('filechooser');
  await button.tap();
  // Proves that the tap took effect. Otherwise an unchanged colour could just mean that nothing
  // was hit.
  await chooser;
  // The change of a look takes a moment.
  await page.waitForTimeout(300);
  expect(await look()).toBe(before);
});

test('a menu opened by a resting finger stays when the finger lifts', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await page.getByRole('button', { name: /^Servers/ }).tap();
  const channel = page.getByRole('navigation', { name: 'Channels' }).getByRole('button', { name: 'memes' });
  // Drawers slide in.
  await channel.click({ trial: true });
  // A bounding box is a snapshot and does not wait for movement to end, so it is taken after the
  // trial click, which does.
  const place = await channel.boundingBox();
  if (!place) throw new Error('The channel is not on screen');
  // A locator's tap lifts the finger at once. Raw touch events through the DevTools protocol,
  // which needs Chromium, let the finger rest between touchStart and touchEnd.
  const touch = await page.context().newCDPSession(page);
  const touchPoints = [{ x: place.x + 80, y: place.y + place.height / 2 }];
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  const mute = page.getByRole('menuitem', { name: 'Mute channel' });
  // The finger stays down exactly until the menu shows, so no length of press has to be guessed.
  await mute.waitFor();
  // For touchEnd the list must be empty, as no finger is left on the screen.
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  // Leaves time for the lift to close the menu or choose something in it. Tapping the item at once
  // could pass before that happened.
  await page.waitForTimeout(300);
  await mute.tap();
  await expect(page.getByRole('button', { name: 'Unmute channel' })).toBeAttached();
});

test('a tap beside an open menu or on its button only closes it', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await page.getByRole('button', { name: /^Theo/ }).tap();
  // Measured before the menu opens, for the later tap on that spot. A locator's tap would wait for
  // the button to be uncovered.
  const back = await page.getByRole('button', { name: /^Back/ }).boundingBox();
  if (!back) throw new Error('The button is not on screen');
  const background = page.getByRole('button', { name: 'Chat background' });
  await background.tap();
  const menu = page.getByRole('menu');
  await menu.waitFor();
  // Sooner, it would be the second half of a double tap.
  await page.waitForTimeout(600);
  await page.touchscreen.tap(back.x + back.width / 2, back.y + back.height / 2);
  await expect(menu).toHaveCount(0);
  // The background button is already there when the menu goes, so looking at once would pass even
  // if the tap were about to lead back out of the conversation.
  await page.waitForTimeout(300);
  await expect(background).toBeVisible({ timeout: 1000 });

  const place = await background.boundingBox();
  if (!place) throw new Error('The button is not on screen');
  // One spot for both presses: the first opens the menu, the second lands on the same place and
  // must close it.
  const press = () => page.touchscreen.tap(place.x + place.width / 2, place.y + place.height / 2);
  await press();
  await menu.waitFor();
  await page.waitForTimeout(600);
  await press();
  await expect(menu).toHaveCount(0);
  await page.waitForTimeout(300);
  // Asked a second time after the pause, because a menu that closes on the touch and opens again
  // on the click that follows would pass the first check.
  await expect(menu).toHaveCount(0, { timeout: 1000 });
});

test('a tap above the soundboard closes it, and joins no other voice channel', async ({ page, signIn }) => {
  await signIn(page, 'ben');
  await page.getByRole('button', { name: /^Servers/ }).tap();
  await page.getByRole('button', { name: 'Living room' }).tap();
  await page.getByRole('button', { name: /^Open channels/ }).tap();
  await page.getByRole('button', { name: 'Trail Runners' }).tap();
  await page.getByRole('region', { name: 'Messages in #general' }).waitFor();
  await page.getByRole('button', { name: /^Open channels/ }).tap();
  const other = page.getByRole('button', { name: 'Trailhead' });
  await other.waitFor();
  const dock = page.getByRole('region', { name: 'Voice', exact: true });
  await dock.getByRole('button', { name: 'Soundboard' }).tap();
  const sounds = page.getByRole('dialog', { name: 'Soundboard' });
  await sounds.getByTitle('Rimshot').waitFor();
  // A box can be read even while the soundboard lies over the channel. The tap there goes to
  // whatever is on top.
  const place = await other.boundingBox();
  if (!place) throw new Error('The channel is not on screen');
  await page.touchscreen.tap(place.x + place.width / 2, place.y + place.height / 2);
  await expect(sounds).toBeHidden();
  // By then, joining would have begun.
  await page.waitForTimeout(300);
  // Ben joined "Living room" earlier, so its name in the dock shows that he has not moved to
  // "Trailhead".
  await expect(dock).toContainText('Living room', { timeout: 1000 });
});

test('the keyboard stays up after a tap on "Send", and "Buzz" does not take it', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await page.getByRole('button', { name: /^Theo/ }).tap();
  const buzz = page.getByRole('button', { name: /^Buzz/ });
  await buzz.tap();
  await expect(buzz).toBeDisabled();
  await expect(buzz).not.toBeFocused();
  const field = page.getByRole('textbox', { name: 'Message', exact: true });
  const send = page.getByRole('button', { name: 'Send', exact: true });
  await field.tap();
  await field.pressSequentially('Hello');
  await send.tap();
  // Waiting for the button to go disabled makes sure the tap has been dealt with before the focus
  // is looked at.
  await expect(send).toBeDisabled();
  await expect(field).toBeFocused();
});

test('a tap on "Mute" silences a video', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await page.getByRole('button', { name: /^Theo/ }).tap();
  await page.getByLabel('Files to attach').setInputFiles('server/games/trailers/mossward.mp4');
  await page.getByRole('button', { name: 'Send', exact: true }).tap();
  // The locator is looked up afresh at each use, so it means the newest message at that time.
  // Nothing else may be posted during this test.
  const message = page.getByRole('article').last();
  // With its length comes its shape, and what a tap hits as things move goes nowhere.
  await message.getByText(/^0:\d\d$/).waitFor();
  await page.waitForTimeout(600);
  await message.locator('video').tap();
  await message.getByRole('button', { name: 'Mute' }).tap();
  await expect(message.getByRole('button', { name: 'Unmute' })).toBeVisible();
});

test('what comes by itself leaves the buttons of a ring and of a call in reach', async ({
  page,
  server,
  signIn,
}) => {
  const sizes = [
    { width: 390, height: 844 },
    { width: 844, height: 390 },
    // Above the phone's keyboard.
    { width: 390, height: 508 },
  ] as const;
  const [ada, cleo] = [await friendOfBen(server, 'ada'), await friendOfBen(server, 'cleo')];
  await signIn(page, 'ben');
  // Ben is in Cleo's conversation, so Ada's call reaches him while he is somewhere else.
  await page.getByRole('button', { name: /^Cleo/ }).tap();
  // The invitation has to be on screen before the call rings. The test then follows it: hidden
  // while ringing, visible again once the call is accepted.
  await ada.hub.invoke('InviteToVoice', channelNamed(server, 'Living room').id, idOf(server, 'ben'));
  const invitation = page.getByLabel('Voice invite');
  await expect(invitation).toBeVisible();

  await ada.hub.invoke('StartCall', ada.id, false);
  const accept = page
    .getByRole('dialog', { name: 'Ada is calling' })
    .getByRole('button', { name: 'Accept', exact: true });
  for (const size of sizes) {
    await page.setViewportSize(size);
    // A ratio of 1 asks for the whole button; one cut off at the edge fails.
    await expect(accept).toBeInViewport({ ratio: 1 });
    await expect(invitation).toBeHidden();
  }
  await page.setViewportSize(sizes[0]);
  await accept.tap();
  await expect(invitation).toBeVisible();
  await cleo.hub.invoke('BuzzDirect', cleo.id);
  await expect(page.getByText('Cleo buzzed you!')).toBeVisible();
  const controls = page.getByRole('toolbar', { name: 'Call controls' });
  // Tries two buttons at three sizes, six trial taps in a row, and leaves the page at the last
  // size, 390 by 508. Being trials, they neither mute nor end the call, so it can run twice.
  const reachAll = async () => {
    for (const size of sizes) {
      await page.setViewportSize(size);
      for (const name of ['Mute', 'Leave call'])
        await controls.getByRole('button', { name }).tap({ trial: true, timeout: 5000 });
    }
  };
  await reachAll();
  await controls.getByRole('button', { name: 'Open direct message' }).tap();
  await expect(page.getByRole('region', { name: 'Call with Ada' })).toBeVisible();
  // Repeated because the call is now shown in its own conversation, where its controls may lie
  // elsewhere.
  await reachAll();
  await page.getByRole('button', { name: 'Pop out (full window)' }).tap({ trial: true, timeout: 5000 });

  await page.setViewportSize(sizes[1]);
  await ada.hub.invoke('BuzzDirect', ada.id);
  // The notice must be up before the trial tap starts its three seconds, or the check could pass
  // before there was anything in the way.
  await page.getByText('Ada buzzed you!').waitFor();
  // Soon after, it goes by itself.
  await controls.getByRole('button', { name: 'Leave call' }).tap({ trial: true, timeout: 3000 });
});

test('a buzz leaves the way back into a call in reach', async ({ page, server, signIn }) => {
  const ada = await friendOfBen(server, 'ada');
  // A second connection for Ben takes the call, so the page he signs in on afterwards finds it
  // already running on another device.
  const otherDevice = await server.openHub('ben');
  await ada.hub.invoke('StartCall', ada.id, false);
  await otherDevice.invoke('AcceptCall', ada.id);
  // Ben's other device joins first, then Ada, each awaited, so both are in the call before the
  // page opens.
  for (const hub of [otherDevice, ada.hub]) await hub.invoke('JoinCall', ada.id);
  await signIn(page, 'ben');
  await page.getByRole('button', { name: 'Open DM' }).tap();
  await page.getByRole('region', { name: 'Messages with Ada' }).waitFor();
  await ada.hub.invoke('BuzzDirect', ada.id);
  await page.getByText('Ada buzzed you!').waitFor();
  await page.getByRole('button', { name: 'Join here' }).tap({ trial: true, timeout: 3000 });
});

test('a call leaves "Add entry" of a table and the message field in reach', async ({
  page,
  server,
  signIn,
}) => {
  const ada = await friendOfBen(server, 'ada');
  await signIn(page, 'ben');
  await page.getByRole('button', { name: /^Servers/ }).tap();
  await page.getByRole('button', { name: 'watchlist' }).tap();
  await ada.hub.invoke('StartCall', ada.id, false);
  await page.getByRole('button', { name: 'Accept', exact: true }).tap();
  const call = page.getByLabel('Call with Ada');
  await expect(call).toBeVisible();
  // A trial, so that no entry window opens over the steps that follow.
  await page.getByRole('button', { name: 'Add entry' }).tap({ trial: true, timeout: 5000 });

  await page.getByRole('button', { name: /^Open channels/ }).tap();
  await page.getByRole('button', { name: 'general', exact: true }).tap();
  const field = page.getByRole('textbox', { name: 'Message #general' });
  await field.tap();
  // Takes hold of the call 100 pixels from its left edge and 20 from its top, then drags it to y
  // 600. That is inside the screen of 844, but below the edge once the keyboard cuts it to 508, so
  // the call has to be moved back without covering the field.
  await call.getByTitle('Click to expand').hover({ position: { x: 100, y: 20 } });
  await page.mouse.down();
  await page.mouse.move(200, 600, { steps: 3 });
  await page.mouse.up();
  // The phone's keyboard opens.
  await page.setViewportSize({ width: 390, height: 508 });
  await field.tap({ trial: true, timeout: 5000 });
});

test('on a phone turned sideways, music leaves the tile that was made large in sight', async ({
  page,
  server,
  signIn,
}) => {
  await signIn(page, 'ben');
  await page.getByRole('button', { name: /^Servers/ }).tap();
  await page.getByRole('button', { name: 'Living room' }).tap();
  const ada = await server.openHub('ada');
  await ada.invoke('JoinVoice', channelNamed(server, 'Living room').id);
  await ada.invoke('SendMessage', channelNamed(server, 'general').id, '/play something', null, null);
  const tile = page.getByRole('figure').filter({ hasText: 'Ada' });
  await tile.tap();
  // "Skip" shows that the music has started. Turning the phone earlier would test the layout
  // without it.
  await page.getByRole('button', { name: 'Skip' }).waitFor();
  await page.setViewportSize({ width: 844, height: 390 });
  // Polls because the layout needs time to settle after the turn. A tile 80 pixels high still
  // fails; it must be higher.
  await expect.poll(async () => (await tile.boundingBox())?.height, { timeout: 8000 }).toBeGreaterThan(80);
});

test('in a room, a phone shows whose screen is on the television', async ({ page, signIn }) => {
  // Makes each request for a canvas context answer null, as browsers do for a kind they do not
  // support. Init scripts run before the page's own, so it is registered before signing in.
  await page.addInitScript(() => {
    HTMLCanvasElement.prototype.getContext = () => null;
  });
  await signIn(page, 'ben');
  await page.getByRole('button', { name: /^Servers/ }).tap();
  await page.getByRole('button', { name: 'Living room' }).tap();
  await page.getByRole('button', { name: 'Enter Lounge room' }).first().tap();
  await page.getByRole('button', { name: 'Share your screen' }).tap();
  await expect(page.getByLabel('Choose room screen')).toBeInViewport({ ratio: 1 });
});

test('an invitation leaves the buttons of the voice dock in reach', async ({ page, server, signIn }) => {
  await signIn(page, 'ben');
  await page.getByRole('button', { name: /^Servers/ }).tap();
  await page.getByRole('button', { name: 'Living room' }).tap();
  await page.getByRole('button', { name: /^Open channels/ }).tap();
  const dock = page.getByRole('region', { name: 'Voice', exact: true });
  await expect(dock).toBeVisible();
  const ada = await server.openHub('ada');
  // Ben is already in "Living room", so the invitation is to a different channel and the dock
  // stays while it shows.
  await ada.invoke('InviteToVoice', channelNamed(server, 'Late night').id, idOf(server, 'ben'));
  await expect(page.getByLabel('Voice invite')).toBeVisible();
  await dock.getByRole('button', { name: /^Disconnect/ }).tap({ trial: true, timeout: 5000 });
});

test('an invitation leaves "Save" in reach at the foot of settings', async ({ page, server, signIn }) => {
  await signIn(page, 'ben');
  await page.getByRole('button', { name: 'User Settings' }).tap();
  await page.getByRole('button', { name: 'Profile', exact: true }).tap();
  // The text goes in before the invitation comes, so there is something unsaved when it appears.
  await page.getByLabel('Custom status').fill('Back at nine');
  const ada = await server.openHub('ada');
  await ada.invoke('InviteToVoice', channelNamed(server, 'Late night').id, idOf(server, 'ben'));
  await expect(page.getByLabel('Voice invite')).toBeVisible();
  await page.getByRole('button', { name: 'Save changes' }).tap({ trial: true, timeout: 5000 });
});

test('an invitation waits while a window has its buttons there', async ({ page, server, signIn }) => {
  await signIn(page, 'ben');
  await page.getByRole('button', { name: /^Servers/ }).tap();
  const ada = await server.openHub('ada');
  await ada.invoke('InviteToVoice', channelNamed(server, 'Late night').id, idOf(server, 'ben'));
  await expect(page.getByLabel('Voice invite')).toBeVisible();
  await page.getByRole('button', { name: 'Create a server' }).tap();
  // Above the phone's keyboard.
  await page.setViewportSize({ width: 390, height: 480 });
  // A real tap, since the window has to close for the last check. Ada invites once, so what shows
  // afterwards is that same invitation.
  await page.getByRole('button', { name: 'Cancel' }).tap({ timeout: 5000 });
  await expect(page.getByLabel('Voice invite')).toBeVisible();
});

test('whoever takes a call while planning an event can mute it, and goes on with the plan', async ({
  page,
  server,
  signIn,
}) => {
  const ada = await friendOfBen(server, 'ada');
  // Set up before Ben signs in, so that the page's connection can be cut and mended later in the
  // test.
  const line = await watchHubLine(page);
  await signIn(page, 'ben');
  await page.getByRole('button', { name: /^Servers/ }).tap();
  await page.getByTitle('Events', { exact: true }).tap();
  await page.getByRole('button', { name: 'Create Event' }).tap();
  await page.getByText('Somewhere Else').tap();
  const where = page.getByPlaceholder(/link/);
  await where.fill('The attic');
  await ada.hub.invoke('StartCall', ada.id, false);
  await page.getByRole('button', { name: 'Accept', exact: true }).tap();
  const controls = page.getByLabel('Call with Ada');
  // The upright size comes last on purpose: the drag further down uses x 195, the middle of a
  // screen 390 wide.
  for (const size of [
    { width: 844, height: 390 },
    { width: 390, height: 844 },
  ]) {
    await page.setViewportSize(size);
    await controls.getByTitle('Mute', { exact: true }).tap({ trial: true, timeout: 5000 });
    await page.getByRole('button', { name: 'Next' }).tap({ trial: true, timeout: 5000 });
  }
  // From here Ben is muted, and later steps rely on it: the poll window expects "Unmute" and
  // presses it, and the last step needs "Mute" again.
  await controls.getByTitle('Mute', { exact: true }).tap();
  await expect(controls.getByTitle('Unmute', { exact: true })).toBeVisible();
  await expect(where).toHaveValue('The attic');

  // Between its buttons, a tap must not reach the page behind it.
  await controls.getByLabel('Call controls').tap({ trial: true, timeout: 5000 });
  // Sliding along it must not leave the call as low as this once the windows are closed.
  await page.mouse.move(195, 20);
  await page.mouse.down();
  await page.mouse.move(195, 60, { steps: 4 });
  await page.mouse.up();
  await page.getByRole('button', { name: 'Cancel' }).tap();
  await page
    .getByRole('button', { name: /^Close/ })
    .last()
    .tap();
  // Polls until the call is more than 100 pixels high, which shows that it has left the low form
  // it had beside the open windows.
  await expect.poll(async () => (await controls.boundingBox())?.height).toBeGreaterThan(100);

  // "Leave call" comes up where these were opened, and a slow second tap there must not hang up.
  const settings = page.getByRole('button', { name: 'Server settings' });
  const place = await settings.boundingBox();
  if (!place) throw new Error('The button is not on screen');
  await settings.tap();
  await page.waitForTimeout(600);
  // Aims at where the button was, not at the button, because the settings and the call's controls
  // may now cover it. If this hung up, the steps below would find no call.
  await page.touchscreen.tap(place.x + place.width / 2, place.y + place.height / 2);

  // What is said of a lost line does not hide the way out of them, which is below the call's buttons.
  line.cut();
  const lost = await page.getByText(/^Reconnecting to Velmora/).boundingBox();
  const back = await page.getByRole('button', { name: 'Back to settings list' }).boundingBox();
  // Compares the top of the message with the bottom of the button. With a button at y 60 and 40
  // high, the message must start below 100.
  expect(lost?.y).toBeGreaterThan((back?.y ?? 0) + (back?.height ?? 0));
  // Awaited before going on, since the steps after it use the call again.
  await line.mend();

  // In its conversation, the call has buttons of its own, which a window hides as well.
  await controls.getByTitle('Open direct message').tap();
  await page.getByRole('button', { name: 'Create a poll' }).tap();
  // More than one element can carry the call's label here, and Playwright refuses to act on
  // several matches, so the last in the document is taken.
  await controls.last().getByTitle('Unmute', { exact: true }).tap({ timeout: 5000 });
  // The press must reach the call without counting as a press outside the window, which would
  // close it.
  await expect(page.getByRole('dialog', { name: 'Create a poll' })).toBeVisible();
  await expect(controls.last().getByTitle('Mute', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).tap();

  // The settings hide the whole call, and not these.
  await page.getByRole('button', { name: 'Pop out (full window)' }).tap();
  await page.getByRole('button', { name: 'More controls' }).tap();
  await page.getByRole('button', { name: 'Toggle chat' }).tap();
  await page.getByRole('button', { name: 'Profile of Ben' }).last().tap();
  await page.getByRole('button', { name: 'Edit Profile' }).tap();
  await controls.last().getByTitle('Mute', { exact: true }).tap({ timeout: 5000 });
});
