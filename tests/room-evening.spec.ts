import type { BrowserContext, Locator, Page } from '@playwright/test';
import { channelNamed, pressChannel } from './support/channels';
import { openRoomPage } from './support/openRoomPage';
import { expect, test } from './support/test';

const WINDOW = { width: 900, height: 600 };

/** Answers like the video site's player. "short…" soon ends; "loud…" plays with sound only after a first silent try. */
const PLAYER = `<!doctype html><body>
<script>
const id = location.pathname.split('/').pop();
const length = id.startsWith('short') ? 3 : 600;
let state = -1, from = Number(new URLSearchParams(location.search).get('start')), since = 0, muted = false, tried = false;
const now = () => from + (state === 1 ? (performance.now() - since) / 1000 : 0);
const say = (event, info) => parent.postMessage(JSON.stringify({ event, info }), '*');
const turn = (next) => { from = now(); since = performance.now(); state = next; say('onStateChange', next); };
const can = {
  playVideo() {
    if (id.startsWith('loud') && !muted && !tried) return say('onAutoplayBlocked');
    tried = true;
    turn(1);
  },
  pauseVideo: () => turn(2),
  seekTo(to) { from = to; since = performance.now(); },
  mute() { muted = true; },
  unMute() { muted = false; },
};
let greeted = false;
addEventListener('message', ({ data }) => {
  const { event, func, args } = JSON.parse(data);
  if (event === 'command') can[func]?.(...args);
  else if (!greeted) { greeted = true; say('onReady'); }
});
setInterval(() => {
  if (state === 1 && now() > length) turn(0);
  say('infoDelivery', { currentTime: now(), playerState: state });
  document.body.textContent = [id, ['ended', 'playing', 'paused'][state], muted ? 'silent' : 'heard'].join(' ');
}, 100);
</script>`;

const offerVideos = (context: BrowserContext) =>
  context.route(/\/embed\/\w+\?/, (route) => route.fulfill({ contentType: 'text/html', body: PLAYER }));

async function enter(page: Page): Promise<void> {
  await pressChannel(page, 'Living room');
  await page.getByRole('button', { name: 'Enter Lounge room' }).first().click();
  await page.locator('canvas[data-environment]').waitFor({ timeout: 40_000 });
}

const television = (page: Page) =>
  page.frameLocator('iframe[title="Shared room YouTube video"]').frameLocator('iframe').locator('body');

/** The controls are away until somebody moves, and behind a veil until the room is drawn. */
async function press(button: Locator): Promise<void> {
  await expect(button.page().getByText('Opening your room...')).toHaveCount(0, { timeout: 60_000 });
  // On a busy machine they may be away again before the press.
  await expect(async () => {
    await button.page().mouse.move(WINDOW.width / 2, WINDOW.height / 2);
    await button.page().mouse.move(WINDOW.width / 2, WINDOW.height / 2 + 5);
    await button.click({ timeout: 5000 });
  }).toPass();
}

test('two people talk and watch videos in step', async ({ browser, server, signIn }) => {
  test.setTimeout(240_000);
  const { id: roomId } = channelNamed(server, 'Living room');
  const [cleo] = [...server.world.users.values()].filter(({ userName }) => userName === 'cleo');
  for (let id = 1; id <= 120; id++) {
    const sentAt = new Date(Date.now() - 1e6 + id).toISOString();
    server.world.roomMessages.add({
      ...{ id, roomId, sentAt, userId: cleo?.id ?? '', content: `Line ${id}` },
      seenBy: [],
    });
  }
  await server.restart();

  const [ada, ben] = [await openRoomPage(browser, WINDOW), await openRoomPage(browser, WINDOW)];
  for (const [page, name] of [[ada, 'ada'] as const, [ben, 'ben'] as const]) {
    await offerVideos(page.context());
    await signIn(page, name, { roomQuality: 'low' });
    await enter(page);
  }

  const field = ada.getByRole('textbox', { name: 'Say something to the room' });
  // Beside the open emotes, a press leads to the field: in the room, the letters would make one walk.
  await press(ada.getByRole('button', { name: 'Avatar emotes' }));
  await press(field);
  await ada.keyboard.type('Who took the last ');
  await press(ada.getByRole('button', { name: 'React 👍' }));
  await ada.keyboard.type('biscuit?');
  await ada.keyboard.press('Enter');
  await press(ben.getByRole('button', { name: 'Room chat', exact: true }));
  const log = ben.getByRole('log', { name: 'Room messages' });
  await expect(log.getByText('Who took the last biscuit?')).toBeInViewport();
  await expect(ada.getByLabel('Read by Ben')).toBeVisible();

  // What is read stays where it is while older messages come in above it.
  await log.evaluate((box) => box.scrollTo(0, 60));
  const oldest = log.getByText('Line 72', { exact: true });
  const before = await oldest.boundingBox();
  await log.getByRole('button', { name: 'Load older messages' }).dispatchEvent('click');
  await expect(log.getByText('Line 22', { exact: true })).toBeAttached();
  expect(Math.abs(((await oldest.boundingBox())?.y ?? 0) - (before?.y ?? 0))).toBeLessThan(3);

  // Escape goes one step back: from the film to the seat, then from the chat to the room.
  const film = ben.getByRole('button', { name: 'Focus room TV' });
  await press(film);
  await press(ben.getByRole('button', { name: 'Room chat', exact: true }));
  for (const _ of ['film', 'chat']) {
    await log.click();
    await ben.keyboard.press('Escape');
    await expect(film).toHaveAttribute('aria-pressed', 'false');
    await expect(ben.locator('canvas[data-environment]')).toBeFocused();
  }

  for (const page of [ada, ben]) await press(page.getByRole('button', { name: 'Focus room TV' }));
  await press(ada.getByRole('button', { name: 'YouTube / load video' }));
  const link = ada.getByPlaceholder('YouTube video or playlist link');
  await link.fill('https://youtu.be/trainvideo1?t=30');
  await press(ada.getByRole('button', { name: 'Play', exact: true }));
  for (const page of [ada, ben]) await expect(television(page)).toHaveText('trainvideo1 playing heard');

  await press(ben.getByRole('button', { name: 'Pause', exact: true }));
  await expect(television(ada)).toHaveText('trainvideo1 paused heard');

  const form = ada.getByRole('button', { name: 'YouTube / load video' });
  await press(form);
  // On a phone, the way out of the form is free of the chat, and what is queued pushes nothing beyond the edge.
  await ada.setViewportSize({ width: 390, height: 844 });
  await form.click({ trial: true });
  for (const id of ['loudvideo01', 'shortvideo1']) {
    await link.fill(`https://youtu.be/${id}`);
    await press(ada.getByRole('button', { name: 'Add to queue' }));
    await expect(ada.getByRole('list', { name: 'Up next' })).toContainText(id);
  }
  await ada.getByRole('button', { name: 'Show captions' }).click({ trial: true });
  await ada.setViewportSize(WINDOW);
  await ada
    .getByRole('listitem')
    .filter({ hasText: 'shortvideo1' })
    .getByTitle('Vote to play sooner')
    .click();
  await press(ben.getByRole('button', { name: 'Play next (2 queued)' }));
  await expect(television(ben)).toContainText('shortvideo1');

  // Its end brings the next one, once for all; that one is kept from playing aloud until somebody asks for it.
  await expect(ben.getByText('Playback was blocked.')).toBeVisible();
  await expect(television(ben)).toHaveText('loudvideo01 playing silent');
  // "Mute TV" has only just become this, by itself: who presses in that moment may have meant to mute.
  await ben.waitForTimeout(600);
  await press(ben.getByRole('button', { name: 'Enable sound' }));
  await expect(television(ben)).toHaveText('loudvideo01 playing heard');
  await press(ben.getByRole('button', { name: 'Stop', exact: true }));
  await expect(ada.locator('iframe[title="Shared room YouTube video"]')).toBeHidden();
});
