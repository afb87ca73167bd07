/*
 * Sends what is more than plain text to a channel: polls, scheduled messages, recordings,
 * stickers, GIFs, and videos. Each test starts signed in as Ada with "general" open, and Ben joins
 * where a second view is needed. Time and failures are arranged from outside, by changing the
 * server's data or cutting off addresses. Some checks work with points on the screen, because they
 * ask what lies on top and not just what exists.
 */
import type { Page } from '@playwright/test';
import { openChannel } from './support/channels';
import { expect, test } from './support/test';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test.beforeEach(async ({ page, signIn }) => {
  // The channel can be opened once the person is signed in, so the order is fixed. Tests that need
  // a second person sign them in themselves.
  await signIn(page, 'ada');
  await openChannel(page, 'general');
});

test('two people vote in a poll, and the answer comes at its time', async ({
  page,
  browser,
  signIn,
  server,
}) => {
  const ben = await browser.newPage();
  await signIn(ben, 'ben');
  await openChannel(ben, 'general');

  await button(page, 'Create a poll').click();
  const dialog = page.getByRole('dialog', { name: 'Create a poll' });
  await dialog.getByLabel('Question').fill('Which film?');
  await dialog.getByPlaceholder('Option 1').fill('The one with the boat');
  await dialog.getByPlaceholder('Option 2').fill('Anything short');
  // Enter in the last option adds another one and moves the focus there. The text typed next
  // relies on that.
  await page.keyboard.press('Enter');
  await page.keyboard.type('A documentary');
  // The switch lets others add options, which Ben needs further down.
  await dialog.getByRole('switch').click();
  await dialog.getByRole('button', { name: 'Create poll' }).click();
  await expect(dialog).toBeHidden();

  const poll = (on: Page) => on.getByRole('region', { name: 'Poll: Which film?' });
  await poll(page).getByRole('button', { name: /boat/ }).click();
  await poll(ben).getByRole('button', { name: /short/ }).click();
  // One vote from each person, for different options, makes two.
  await expect(poll(page)).toContainText('2 votes');
  await expect(poll(ben).getByRole('button', { name: /short/ })).toHaveAttribute('aria-pressed', 'true');
  await poll(ben).getByRole('button', { name: 'Add option' }).click();
  await ben.keyboard.type('Trains');
  await ben.keyboard.press('Enter');
  await poll(page)
    .getByRole('button', { name: /Trains/ })
    .click();
  await poll(page).getByRole('button', { name: 'End poll' }).click();
  await expect(poll(ben)).toContainText('Final results');
  // Ada's press on "Trains" has moved her vote away from the boat. That leaves one vote for the
  // short film and one for the trains, a tie with two winners.
  await expect(poll(ben).getByTitle('Winning option')).toHaveCount(2);

  const field = page.getByPlaceholder('Message #general');
  await field.fill('The film starts now');
  await button(page, 'Send later').click();
  await page.getByRole('button', { name: 'In 1 hour' }).click();
  await expect(field).toHaveValue('');
  await expect(page.getByText(/Scheduled for .*The film starts now/)).toBeVisible();
  // An hour passes.
  for (const waiting of server.world.scheduled.values()) waiting.sendAt = new Date().toISOString();
  // The due time was changed in the server's data, so the server has to notice and send it. Ben
  // sees the message, and the note about its schedule goes from Ada's view.
  await expect(ben.getByRole('article').getByText('The film starts now')).toBeVisible();
  await expect(page.getByText(/Scheduled for/)).toBeHidden();
});

test('a voice message, a sticker, a GIF, and a file dropped on a video', async ({ page }) => {
  await button(page, 'Record a voice message').click();
  // Waiting for the first second makes sure that there is something recorded to send.
  await expect(page.getByRole('timer')).toHaveText('0:01');
  // Here, the tools are narrower than in wide windows: what they leave in view can be pressed.
  await page.setViewportSize({ width: 1280, height: 720 });
  // The place of the button is measured before the tools open, since they may cover it afterwards.
  const place = await page.getByRole('status').getByRole('button', { name: 'Send' }).boundingBox();
  await button(page, 'Pinned messages').click();
  await expect(page.getByRole('dialog', { name: 'Chat tools' })).toBeVisible();
  // A bare click at a point goes to whatever is on top there. If the tools lay over the button,
  // they would get the click and nothing would be sent, whereas a locator's click would wait for
  // the button to be free.
  await page.mouse.click((place?.x ?? 0) + 20, (place?.y ?? 0) + 10);
  // Its length is known before it is played.
  await expect(page.getByRole('group', { name: 'Voice message' }).last()).toContainText(/0:0[1-9]/);

  // One that could not be sent waits for another try, also while the person looks elsewhere.
  await page.route('**/api/uploads', (route) => route.abort());
  await button(page, 'Record a voice message').click();
  await expect(page.getByRole('timer')).toHaveText('0:01');
  await page.getByRole('status').getByRole('button', { name: 'Send' }).click();
  await expect(button(page, 'Try again')).toBeVisible();
  await openChannel(page, 'photos');
  // The other channel offers a fresh recording, so the failed one stays with the channel it was
  // made in.
  await expect(button(page, 'Record a voice message')).toBeVisible();
  await openChannel(page, 'general');
  // Uploads must work again before the next try, or it would fail like the first.
  await page.unroute('**/api/uploads');
  const sent = page.getByRole('group', { name: 'Voice message' });
  const before = await sent.count();
  await button(page, 'Try again').click();
  // Exactly one more is expected: the recording is neither lost nor sent twice. The count is taken
  // just before the try, as earlier messages are in view too.
  await expect(sent).toHaveCount(before + 1);

  const open = async (tab: string) => {
    await button(page, 'Emoji, GIFs & stickers').click();
    await page.getByRole('tab', { name: tab }).click();
  };
  await open('Stickers');
  await page.getByRole('button', { name: 'Happy soup' }).click();
  await expect(page.getByRole('article').getByRole('img', { name: 'Happy soup' })).toBeVisible();

  // One provider can't be reached.
  await page.route('**/stand-in/giphy/**', (route) => route.abort());
  await open('GIFs');
  await expect(page.getByText('GIPHY is unavailable right now.')).toBeVisible();
  await page.getByPlaceholder('Search KLIPY').fill('clap');
  // The earlier result has to go first, which shows that the list now belongs to the search.
  await expect(page.getByRole('button', { name: 'Happy dance' })).toBeHidden();
  await page.getByRole('button', { name: 'Slow clap' }).click();
  await expect(page.getByRole('article').getByRole('img', { name: 'Slow clap' })).toBeVisible();

  // The player's content stays out, so the test does not depend on the network. The frame itself
  // is still put on the page, and that is all the next checks need.
  await page.route(/youtube|ytimg/, (route) => route.abort());
  await page.getByPlaceholder('Message #general').fill('https://youtu.be/aqz-KE-bpKQ');
  await page.keyboard.press('Enter');
  await button(page, 'Play YouTube video').click();
  const isOnVideo = () =>
    page.locator('iframe').evaluate((video) => {
      // The point is the middle of the frame: with x = 100 and a width of 400 it lies at 300. The
      // topmost element there is the frame itself as long as nothing covers it.
      const { x, y, width, height } = video.getBoundingClientRect();
      return document.elementFromPoint(x + width / 2, y + height / 2) === video;
    });
  await expect.poll(isOnVideo).toBe(true);
  // The player would keep the file, or open it.
  const dataTransfer = await page.evaluateHandle(() => {
    const dragged = new DataTransfer();
    dragged.items.add(new File(['soup'], 'recipe.txt'));
    return dragged;
  });
  const isDroppedOnVideo = async () => {
    // The event is sent again at each try, as a drag goes on sending them. The video counts as
    // covered once another element is found at its middle.
    await page.locator('.composer').dispatchEvent('dragover', { dataTransfer });
    return isOnVideo();
  };
  await expect.poll(isDroppedOnVideo).toBe(false);
});

test('a press on its picture starts a video that is hardly larger than its controls', async ({ page }) => {
  // The clip is recorded in the page itself, 160 by 90, small enough for the controls to take up
  // much of the picture.
  const recorded = await page.evaluate(async () => {
    const canvas = document.createElement('canvas');
    [canvas.width, canvas.height] = [160, 90];
    const brush = canvas.getContext('2d');
    const recorder = new MediaRecorder(canvas.captureStream(), { mimeType: 'video/webm' });
    // The stream gets a new frame when the canvas changes, so something is drawn every 50 ms to
    // keep the recording going.
    const drawing = setInterval(() => brush?.fillRect(0, 0, Math.random() * 160, 90), 50);
    const video = new Promise<Blob>((resolve) => {
      recorder.ondataavailable = ({ data }) => resolve(data);
    });
    // Started without an interval, the recorder hands over its data in one piece when it stops.
    // The promise can therefore settle on the first event, about three seconds later.
    recorder.start();
    setTimeout(() => recorder.stop(), 3000);
    const bytes = await (await video).arrayBuffer();
    clearInterval(drawing);
    // What evaluate returns must be serialisable, so the bytes travel as plain numbers and become
    // a buffer again outside.
    return [...new Uint8Array(bytes)];
  });
  const file = { name: 'kite.webm', mimeType: 'video/webm', buffer: Buffer.from(recorded) };
  await page.getByLabel('Files to attach').setInputFiles([file]);
  await button(page, 'Send').click();
  await expect(button(page, 'Play video')).toBeVisible();
  // The click lands in the middle of the video. It has to start playback there, and the vanished
  // play button shows that it did.
  await page.getByRole('article').locator('video').click();
  await expect(button(page, 'Play video')).toBeHidden();
});
