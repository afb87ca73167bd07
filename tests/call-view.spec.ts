import type { Browser, Page } from '@playwright/test';
import { openServer } from './support/channels';
import { expect, type TestServer, test } from './support/test';

type SignIn = (page: Page, userName: string) => Promise<void>;

/** Somebody in a browser of their own, who can be reached. */
async function arrive(browser: Browser, server: TestServer, signIn: SignIn, userName: string): Promise<Page> {
  const context = await browser.newContext({
    baseURL: server.url,
    permissions: ['microphone', 'camera'],
    reducedMotion: 'reduce',
  });
  const page = await context.newPage();
  await signIn(page, userName);
  await expect(page.getByRole('img', { name: 'Online' }).first()).toBeVisible();
  return page;
}

const openConversation = (page: Page, name: string) =>
  page
    .getByRole('list', { name: 'Direct messages' })
    .getByRole('button', { name: new RegExp(`^${name}`) })
    .click();
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const call = (page: Page, name: string) =>
  page.getByRole('region', { name: `Call with ${name}`, exact: true });
const toolbar = (page: Page, name: string) =>
  page.getByRole('toolbar', { name: 'Call controls' }).getByRole('button', { name });
/** How many pictures on the stage are moving. */
const pictures = (page: Page) =>
  page
    .locator('.cv-main figure video')
    .evaluateAll(
      (videos) => (videos as HTMLVideoElement[]).filter(({ videoWidth }) => videoWidth > 2).length,
    );

test('a call goes from the ring through every size of its view to its end', async ({
  browser,
  server,
  signIn,
}) => {
  // Without graphics hardware, moving pictures leave little time for the rest.
  test.slow();
  const ada = await arrive(browser, server, signIn, 'ada');
  const ben = await arrive(browser, server, signIn, 'ben');
  await openConversation(ada, 'Ben');

  // Whoever is typing does not answer by accident.
  await button(ada, 'Start voice call').click();
  await expect(ben.getByRole('dialog', { name: 'Ada is calling' })).toBeVisible();
  await ben.keyboard.press('Enter');
  await ben.keyboard.press('Escape');
  await expect(ada.getByText('Waiting for them to answer…')).toBeVisible();
  await button(ben, 'Decline').click();
  await expect(ada.getByText('Ben declined the call.')).toBeVisible();

  await button(ada, 'Start voice call').click();
  await button(ben, 'Video').click();
  await expect(call(ada, 'Ben')).toBeVisible();
  await expect.poll(() => pictures(ada)).toBe(1);
  const answered = ada.getByRole('article').last();
  await answered.hover();
  await answered.getByRole('button', { name: 'Reply', exact: true }).click();
  // Held sideways, a phone has little room for a call and what one writes below it.
  await ada.setViewportSize({ width: 844, height: 390 });
  await ada.getByRole('textbox', { name: 'Message', exact: true }).fill('Soup\n'.repeat(9));
  await expect(button(ada, 'Send')).toBeInViewport({ ratio: 1 });
  await expect(toolbar(ada, 'Leave call')).toBeInViewport({ ratio: 1 });
  await ada.getByRole('textbox', { name: 'Message', exact: true }).fill('');
  await ada
    .getByLabel('Files to attach')
    .setInputFiles({ name: 'soup.txt', mimeType: 'text/plain', buffer: Buffer.from('Leek') });
  await expect(button(ada, 'Send')).toBeInViewport({ ratio: 1 });
  await expect(toolbar(ada, 'Leave call')).toBeInViewport({ ratio: 1 });
  await button(ada, 'Remove').click();
  await button(ada, 'Cancel reply').click();
  await ada.setViewportSize({ width: 1440, height: 900 });

  // Ben is elsewhere in the program, and has the call in a small window.
  const small = ben.getByRole('complementary', { name: 'Call with Ada' });
  await openServer(ben);
  await ben
    .getByLabel('Files to attach')
    .setInputFiles({ name: 'soup.txt', mimeType: 'text/plain', buffer: Buffer.from('Leek') });
  await expect(ben.getByRole('textbox', { name: 'Add a comment' })).toBeFocused();
  await small.getByRole('button', { name: 'Mute' }).hover();
  await ben.keyboard.press('Enter');
  await expect(ben.getByRole('article').last()).toContainText('soup.txt');
  // It stays under the mouse as the file below it has gone.
  await ben.mouse.down();
  await ben.mouse.up();
  await small.getByRole('button', { name: 'Unmute' }).click();
  const title = await small.getByText('Ada', { exact: true }).boundingBox();
  await ben.mouse.move(title?.x ?? 0, title?.y ?? 0);
  await ben.mouse.down();
  await ben.mouse.move((title?.x ?? 0) - 20, (title?.y ?? 0) - 20, { steps: 2 });
  await ben.mouse.up();
  await small.getByRole('button', { name: 'Open direct message' }).click();
  await expect(small).toBeHidden();
  await expect.poll(() => pictures(ben)).toBe(1);
  // It comes back where it was put, but never outside a window that is smaller by then.
  await ben.setViewportSize({ width: 900, height: 600 });
  await openServer(ben);
  await expect(small.getByRole('button', { name: 'Leave call' })).toBeInViewport({ ratio: 1 });
  await ben.setViewportSize({ width: 1440, height: 900 });
  await small.getByRole('button', { name: 'Open direct message' }).click();
  await button(ben, 'Record a voice message').click();
  await expect(ben.getByRole('timer')).toBeVisible();
  await button(ben, 'Pop out (full window)').click();
  await toolbar(ben, 'Toggle chat').click();
  // It doesn't go on behind the call.
  const chat = ben.getByRole('complementary', { name: 'Call chat' });
  await chat.getByRole('button', { name: 'Discard the recording' }).click();
  const field = ben.getByRole('textbox', { name: 'Message' });
  await field.fill('Can you');
  await chat.getByRole('button', { name: 'Emoji & GIFs' }).click();
  await expect(ben.getByRole('textbox', { name: /search/i })).toBeFocused();
  // The conversation has a field of its own, in which one writes on.
  await button(ben, 'Dock to conversation').click();
  await expect(field).toBeFocused();
  await ben.keyboard.type(' see');
  await button(ben, 'Pop out (full window)').click();
  await expect(ben.getByRole('complementary', { name: 'Call chat' }).getByRole('textbox')).toBeFocused();
  await ben.keyboard.type(' me?');
  await ben.keyboard.press('Enter');
  await expect(ada.getByText('Can you see me?').first()).toBeVisible();
  await expect(chat.getByText('Can you see me?')).toBeVisible();
  // So has a message that is being changed, whose rest would otherwise be posted.
  await ben.keyboard.press('ArrowUp');
  const edited = ben.getByRole('textbox', { name: 'Edit message' });
  await expect(edited).toBeFocused();
  await ben.keyboard.type('!');
  await button(ben, 'Dock to conversation').click();
  await expect(edited).toBeFocused();
  await ben.keyboard.type('?');
  // Above a phone's keyboard, the call leaves room for it.
  await ben.setViewportSize({ width: 390, height: 508 });
  await expect(edited).toBeInViewport({ ratio: 1 });
  await expect(toolbar(ben, 'Leave call')).toBeInViewport({ ratio: 1 });
  await ben.setViewportSize({ width: 1440, height: 900 });
  await button(ben, 'Pop out (full window)').click();
  await expect(
    ben.getByRole('complementary', { name: 'Call chat' }).getByRole('textbox').first(),
  ).toBeFocused();
  await ben.keyboard.type('!');
  await ben.keyboard.press('Enter');
  await expect(ada.getByText('Can you see me?!?!').first()).toBeVisible();

  await ben.getByRole('figure').getByRole('button', { name: 'Ada' }).click();
  await button(ben, 'Hide').click();
  await expect(ben.getByRole('figure')).toHaveCount(1);
  await button(ben, 'Show 1 other').click();
  await expect(ben.getByRole('figure')).toHaveCount(2);
  // Drawn to the edge, the other tiles come back from there once the chat takes its place.
  await button(ben, 'Close chat').click();
  const own = button(ben, 'Ben (you)');
  await own.hover();
  await ben.mouse.down();
  await ben.mouse.move(1430, 600, { steps: 3 });
  await ben.mouse.up();
  await toolbar(ben, 'Toggle chat').click();
  await own.hover();

  await field.fill('Talk to');
  await toolbar(ben, 'Leave call').click();
  await expect(call(ben, 'Ada')).toBeHidden();
  await expect(field).toBeFocused();
  await ben.keyboard.type(' you later');
  await expect(field).toHaveValue('Talk to you later');
  await expect(ada.getByText('Ben left the call')).toBeVisible();
  await toolbar(ada, 'Leave call').click();
  await expect(call(ada, 'Ben')).toBeHidden();
  await expect(button(ada, 'Start voice call')).toBeEnabled();
});

test('by keyboard, answering leads to the call’s controls, and leaving back to where one was', async ({
  browser,
  server,
  signIn,
}) => {
  const ada = await arrive(browser, server, signIn, 'ada');
  const ben = await arrive(browser, server, signIn, 'ben');
  await openConversation(ada, 'Ben');
  const search = ben.getByPlaceholder('Find a conversation');
  await search.focus();
  await button(ada, 'Start voice call').press('Enter');
  await button(ben, 'Accept').press('Enter');

  const controls = (page: Page) => page.getByRole('toolbar', { name: 'Call controls' });
  for (const page of [ada, ben]) await expect(controls(page)).toBeFocused();
  // Another key on the way: the next Enter is not the second half of the last one.
  await ben.keyboard.press('Tab');
  // In another size they are others.
  await button(ben, 'Expand call').press('Enter');
  await expect(call(ben, 'Ada')).toBeVisible();
  await expect(controls(ben)).toBeFocused();

  await ben.keyboard.press('Tab');
  await toolbar(ben, 'Leave call').press('Enter');
  await expect(search).toBeFocused();
  await toolbar(ada, 'Leave call').press('Enter');
  await expect(button(ada, 'Start voice call')).toBeFocused();
});

test('a call moves to another device, and an invitation leads into a voice channel', async ({
  browser,
  server,
  signIn,
}) => {
  // Three people's pages and three talks take a busy machine long.
  test.slow();
  const ada = await arrive(browser, server, signIn, 'ada');
  const ben = await arrive(browser, server, signIn, 'ben');
  await openConversation(ada, 'Ben');
  await button(ada, 'Record a voice message').click();
  await expect(ada.getByRole('timer')).toBeVisible();
  // As long as the first moment of a ring or an invitation lasts, clicks that were meant for what it covers don't answer.
  const pause = () => ben.addStyleTag({ content: '.sudden { animation-play-state: paused !important }' });
  const takesClicks = (name: string) =>
    button(ben, name).evaluate((answer) => {
      const { x, y, width, height } = answer.getBoundingClientRect();
      return answer.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    });
  await pause();
  await button(ada, 'Start voice call').click();
  const ring = ben.getByRole('dialog', { name: 'Ada is calling' });
  await expect(ring).toBeVisible();
  expect(await takesClicks('Accept')).toBe(false);
  // It also rings in a program that was opened because of it.
  await ben.reload();
  await expect(ring).toBeVisible();
  await button(ben, 'Accept').click();
  await expect(call(ada, 'Ben')).toBeVisible();
  // What is said in a call belongs to no voice message.
  await expect(ada.getByText('Stopped as your call began')).toBeVisible();

  const bensPhone = await arrive(browser, server, signIn, 'ben');
  const banner = bensPhone.getByRole('region', { name: 'Active call with Ada' });
  await banner.getByRole('button', { name: 'Open DM' }).click();
  await banner.getByRole('button', { name: 'Join here' }).click();
  await expect(call(bensPhone, 'Ada')).toBeVisible();
  await expect(ben.getByText('Call moved to your other device')).toBeVisible();
  await toolbar(bensPhone, 'Leave call').click();
  await expect(banner.getByRole('button', { name: 'Rejoin' })).toBeVisible();
  await toolbar(ada, 'Leave call').click();
  await expect(banner).toBeHidden();

  await openServer(ada);
  await ada
    .getByRole('button', { name: /^Invite to voice/ })
    .first()
    .click({ force: true });
  const paused = await pause();
  await ada.getByRole('button', { name: 'Invite Ben' }).click();
  await expect(ada.getByRole('button', { name: 'Invited Ben' })).toBeDisabled();
  await expect(button(ben, 'Join')).toBeVisible();
  expect(await takesClicks('Join')).toBe(false);
  await paused.evaluate((style: HTMLStyleElement) => style.remove());
  // Also in front of a window.
  await button(ben, 'User Settings').click();
  await expect(ben.getByRole('dialog')).toBeVisible();
  await ben.getByLabel('Voice invite').getByText('Join').click();
  const mute = ben.getByRole('toolbar', { name: 'Voice controls' }).getByRole('button', { name: 'Mute (M)' });
  await expect(mute).toBeVisible();
  // Whoever answers in the middle of a sentence may still be typing.
  await ben.keyboard.press('m');
  await expect(mute).toBeVisible();

  // In two talks at once, one reads it from the ring on, and mutes either by itself.
  await ada.keyboard.press('Escape');
  await ada.getByRole('button', { name: /^Friends & Direct Messages/ }).click();
  await openConversation(ada, 'Ben');
  const pausedAgain = await pause();
  await button(ada, 'Start voice call').click();
  await expect(ring.getByText('hears you too')).toBeVisible();
  expect(await takesClicks('Mute in Living room')).toBe(false);
  await pausedAgain.evaluate((style: HTMLStyleElement) => style.remove());
  await button(ben, 'Accept').click();
  await ben.getByRole('button', { name: 'Open direct message' }).click();
  await call(ben, 'Ada')
    .getByRole('button', { name: /^Mute in / })
    .click();
  await expect(call(ben, 'Ada').getByText('doesn’t hear you')).toBeVisible();
  await expect(toolbar(ben, 'Mute')).toHaveAttribute('aria-pressed', 'false');
});
