/*
 * Runs the 3D room of a voice channel in a browser and checks what reaches its visitors: another
 * person's view of their steps, a new channel name, a contested chair, a change of theme, and the
 * fallback when no canvas context is to be had. Positions come from data attributes on the canvas
 * or from avatar events on the lounge hub, since the picture itself can't be queried. Tests sign
 * in, then go through enterRoom; those that draw wait for the canvas to report ready before
 * pressing keys. Canvas stubs and routes must be in place before that.
 */
import type { Page } from '@playwright/test';
import { ROOM_LAYOUTS } from '@/core/rooms/roomLayouts';
import { LOUNGE_HUB_PATH, type RoomAvatar } from '@/core/wire/lounge';
import { channelNamed, openChannel, pressChannel } from './support/channels';
import { openRoomPage } from './support/openRoomPage';
import { expect, test } from './support/test';

// The room is drawn in software: the smallest window with all controls, and the simplest picture.
test.use({ viewport: { width: 800, height: 500 } });

/**
 * The name is matched by its beginning, so the locator holds whatever the channel is called.
 */
const roomOf = (page: Page) => page.getByRole('dialog', { name: /^3D Lounge in/ });

/**
 * Returns as soon as the button is pressed. The room may still be loading then, so callers that
 * need the picture wait for the canvas themselves.
 */
async function enterRoom(page: Page, channel: string): Promise<void> {
  await pressChannel(page, channel);
  await page
    .getByRole('button', { name: /^Enter \w+ room$/ })
    .first()
    .click();
}

test('people in a voice channel’s room see each other walk, and have their tablet with them', async ({
  page,
  server,
  signIn,
}) => {
  test.setTimeout(120_000);
  const { id, serverId } = channelNamed(server, 'Living room');
  await (await server.openHub('ben')).invoke('JoinVoice', id);
  // Ben needs no browser here: one connection puts him into voice, this second one into the room,
  // where it hears how others move.
  const ben = await server.openHub('ben', LOUNGE_HUB_PATH);
  const seen: RoomAvatar[] = [];
  // Listening starts before Join, so no avatar event sent from then on is missed.
  ben.on('AvatarChanged', (avatar: RoomAvatar) => seen.push(avatar));
  await ben.invoke('Join', id);

  await signIn(page, 'ada', { roomQuality: 'low' });
  await enterRoom(page, 'Living room');
  await expect(page.locator('canvas[data-environment="ready"]')).toBeVisible({ timeout: 60_000 });
  await expect(roomOf(page).getByTestId('lounge-people')).toHaveText('2 / 12');
  await page.keyboard.down('KeyD');
  // Repeated positions count once in the set. More than two different x values means at least
  // three places along the way, which a single jump from start to end would not give.
  await expect.poll(() => new Set(seen.map(({ x }) => x)).size).toBeGreaterThan(2);
  await page.keyboard.up('KeyD');

  // The call's view below has a V key as well, which would turn the camera on.
  await page.keyboard.press('KeyV');
  await expect(page.getByTestId('first-person-toggle')).toHaveAttribute('aria-pressed', 'false');
  await expect(page.getByTestId('room-camera-toggle')).toHaveAttribute('aria-pressed', 'false');

  // A new name changes the name, and nothing else.
  await page.keyboard.press('KeyQ');
  const tablet = page.getByRole('dialog', { name: 'Personal tablet' });
  await expect(tablet).toContainText('Still in Living room');
  // The rename goes straight to the server, so the open page can learn of it only by being told.
  await server.call('ada', 'PATCH', `/api/servers/${serverId}/channels/${id}`, { name: 'Salon' });
  await expect(tablet).toContainText('Still in Salon');
  await expect(tablet.getByTitle('Open voice channel')).toContainText('Salon');
  await page.keyboard.press('Escape');
  await expect(tablet).toHaveCount(0);

  // Back in the room, the mouse looks around until it is let go.
  await expect(page.locator('canvas')).toHaveAttribute('data-mouse-look', 'locked');
  await page.keyboard.press('Alt');
  await page.getByRole('button', { name: 'Disconnect from voice' }).click();
  await expect(roomOf(page)).toHaveCount(0);
});

test('two people want one chair over slow lines, and the room changes under them', async ({
  browser,
  server,
  signIn,
}) => {
  test.setTimeout(120_000);
  const { id, serverId } = channelNamed(server, 'Living room');
  // Both arrive beside the chair at (2.6, 4.5).
  Object.assign(ROOM_LAYOUTS.Lounge.start, { x: 2.6, z: 5.8 });
  const people: Page[] = [];
  for (const name of ['ada', 'ben']) {
    const page = await openRoomPage(browser, { width: 800, height: 500 });
    // Delays the room's messages by 150 ms each way, so a question and its answer take at least
    // 300 ms. Both people can thus ask for the chair before either hears that it is taken. The
    // route must be set before the page opens its socket.
    await page.routeWebSocket(/hubs.lounge/, (socket) => {
      const line = socket.connectToServer();
      socket.onMessage((data) => void setTimeout(() => line.send(data), 150));
      line.onMessage((data) => void setTimeout(() => socket.send(data), 150));
    });
    await signIn(page, name, { roomQuality: 'low' });
    await enterRoom(page, 'Living room');
    // Waits for a digit, because places() turns this attribute into a number and would get NaN
    // from a missing one.
    await expect(page.locator('canvas[data-environment="ready"]')).toHaveAttribute('data-local-x', /\d/, {
      timeout: 60_000,
    });
    people.push(page);
  }
  // Reads both canvases at the same time, in the order of people: Ada's place, then Ben's. Each
  // page reports where it believes its own avatar to be.
  const places = () =>
    Promise.all(
      people.map((page) =>
        page.locator('canvas[data-environment]').evaluate(({ dataset }) => ({
          x: Number(dataset.localX),
          z: Number(dataset.localZ),
          seated: dataset.seated === 'true',
        })),
      ),
    );
  const seated = async () => (await places()).filter((place) => place.seated);

  await Promise.all(people.map((page) => page.keyboard.press('KeyE')));
  // Polls because a page may take the seat at first and give it up when the answer arrives.
  // Exactly one must be left sitting.
  await expect.poll(async () => (await seated()).length).toBe(1);
  expect(await seated()).toMatchObject([{ x: 2.6, z: 4.5 }]);

  await server.call('ada', 'PATCH', `/api/servers/${serverId}/channels/${id}`, { roomTheme: 'Cinema' });
  for (const page of people) {
    await expect(page.locator('canvas[data-room-theme="Cinema"][data-environment="ready"]')).toBeVisible({
      timeout: 60_000,
    });
  }
  // The new theme has to get the seated person up, and it must not put the two on the same spot.
  await expect.poll(async () => (await seated()).length).toBe(0);
  const [a, b] = await places();
  // The straight distance must exceed 0.8: offsets of 0.6 and 0.6 give about 0.85 and pass, 0.5
  // and 0.6 give about 0.78 and fail. A missing place becomes NaN, which fails too.
  expect(Math.hypot(Number(a?.x) - Number(b?.x), Number(a?.z) - Number(b?.z))).toBeGreaterThan(0.8);
});

test('without 3D the room says so, and voice goes on', async ({ page, signIn }) => {
  // Init scripts run before the page's own, so the program never gets a canvas context of any
  // kind, 2D included.
  await page.addInitScript(() => {
    HTMLCanvasElement.prototype.getContext = () => null;
  });
  await signIn(page, 'ada');
  await enterRoom(page, 'Living room');
  await expect(roomOf(page)).toContainText('3D is unavailable on this device.');

  // The keyboard goes along to the tablet, to what one writes there, and out of the room.
  const back = page.getByRole('button', { name: 'Back to room' });
  await page.keyboard.press('KeyQ');
  await expect(back).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(back).toHaveCount(0);
  // The channel search takes the focus, and choosing a channel must hand it on to the message
  // field.
  await page.keyboard.press('Control+KeyK');
  await expect(page.getByRole('combobox')).toBeFocused();
  await page.keyboard.type('general');
  await page.keyboard.press('Enter');
  const field = page.getByRole('textbox', { name: /^Message/ });
  await expect(field).toBeFocused();
  await page.keyboard.type('I will bring ');
  await page.keyboard.press('Escape');
  await expect(back).toHaveCount(0);
  // Pressed twice in one moment, it would close the tablet alone.
  await page.waitForTimeout(500);
  await page.keyboard.press('Escape');
  await expect(roomOf(page)).toHaveCount(0);
  // Typed without a click: leaving the room has to keep both the draft and the focus, or the two
  // halves would not join up.
  await page.keyboard.type('wine');
  await expect(field).toHaveValue('I will bring wine');
  await expect(page.getByText('Voice Connected')).toBeVisible();

  // Nothing may lie over the words there either.
  await page.getByRole('button', { name: 'My Room' }).first().click();
  await expect(page.getByText('3D is unavailable on this device.')).toBeVisible();
  await expect(page.getByText('Opening My Room')).toHaveCount(0, { timeout: 3000 });
});

test('a video played on the tablet pauses as its viewer goes back to the room', async ({ page, signIn }) => {
  await page.addInitScript(() => {
    HTMLCanvasElement.prototype.getContext = () => null;
  });
  const body = '<body><script>onmessage = ({ data }) => document.body.append(JSON.parse(data).func)</script>';
  await page.route(/\/embed\/\w+\?/, (route) => route.fulfill({ contentType: 'text/html', body }));
  await signIn(page, 'ada');
  await enterRoom(page, 'Living room');
  await page.getByRole('button', { name: 'Open personal tablet' }).click();
  await openChannel(page, 'general');
  await page.getByPlaceholder('Message #general').fill('https://youtu.be/trainvideo1');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Play YouTube video' }).click();
  const video = page.frameLocator('iframe[title="YouTube video"]').frameLocator('iframe').locator('body');
  await expect(video).toBeAttached();
  await page.getByRole('button', { name: 'Back to room' }).click();
  await expect(video).toHaveText('pauseVideo');
});
