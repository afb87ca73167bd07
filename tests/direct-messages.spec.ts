/*
 * Follows private conversations between two signed-in people and checks that what one does arrives
 * at the other: backgrounds, pins, messages, calls and unread counts. The helpers find things by
 * role and name, and the sending and menu helpers need a conversation to be open already. Counts
 * are mostly compared with a number read earlier in the same test, so the order of steps matters:
 * opening a conversation, or having it open when a message comes, changes what is unread.
 */
import type { Browser, Page } from '@playwright/test';
import type { UnreadCounts } from '@/core/wire/account';
import type { Conversation } from '@/core/wire/social';
import { expect, type TestServer, test } from './support/test';

/**
 * Both uploads below send these same bytes. Only the name and the type differ, so the refusal of
 * the GIF rests on those.
 */
const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

const messages = (page: Page) => page.getByRole('region', { name: /^Messages with/ });
/**
 * Looks inside the message region alone, because the same words can also stand in the list of
 * conversations or among recent messages. The text may be part of a message, so it should be
 * unique within the conversation.
 */
const row = (page: Page, text: string) => messages(page).getByRole('article').filter({ hasText: text });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * Opens the context menu with a right click on the words themselves, then chooses from the menu,
 * which is looked up on the whole page.
 */
async function pick(page: Page, text: string, item: string): Promise<void> {
  await row(page, text).getByText(text).click({ button: 'right' });
  await page.getByRole('menuitem', { name: item }).click();
}

/**
 * The pattern wants something after the name: "Ben" alone doesn't match, "Ben" followed by a
 * preview does. It returns once a first message is there, so a conversation without messages would
 * time out.
 */
async function openConversation(page: Page, name: string): Promise<void> {
  await page
    .getByRole('list', { name: 'Direct messages' })
    .getByRole('button', { name: new RegExp(`^${name}.+`) })
    .click();
  await messages(page).getByRole('article').first().waitFor();
}

/** Ada and Ben, each with their conversation open. */
async function openBoth(
  ada: Page,
  browser: Browser,
  signIn: (page: Page, name: string) => Promise<void>,
  server: TestServer,
) {
  // Without a separate context, Ben's sign-in would share cookies with Ada's page.
  const context = await browser.newContext({ baseURL: server.url });
  const ben = await context.newPage();
  await signIn(ada, 'ada');
  await signIn(ben, 'ben');
  await openConversation(ada, 'Ben');
  await openConversation(ben, 'Ada');
  return ben;
}

/**
 * Returns once the message shows on the sender's own page. Whether it has reached the other side
 * is for the caller to await.
 */
const say = async (page: Page, text: string) => {
  await page.getByRole('textbox', { name: 'Message', exact: true }).fill(text);
  await page.keyboard.press('Enter');
  await expect(row(page, text)).toBeVisible();
};

test('two people share a background and pins', async ({ page: ada, browser, server, signIn }) => {
  const ben = await openBoth(ada, browser, signIn, server);
  const choose = async (entry: string, name: string, mimeType: string) => {
    // The wait begins before the click and is awaited after it. Begun later, it could miss the
    // chooser opening.
    const chooser = ada.waitForEvent('filechooser');
    await button(ada, 'Chat background').click();
    await ada.getByRole('menuitem', { name: entry }).click();
    await (await chooser).setFiles({ name, mimeType, buffer: PICTURE });
  };
  await choose('Upload background', 'dance.gif', 'image/gif');
  await ada.getByText('Backgrounds must be a still image — GIFs are not allowed.').click();
  await choose('Upload background', 'lake.png', 'image/png');
  await ada.getByRole('dialog', { name: 'Adjust chat background' }).getByText('Apply').click();
  const pictured = ben.locator('.on-picture');
  // Ada chose the picture, yet it is looked for on Ben's page. Removal then goes the other way,
  // from Ben to Ada.
  await expect(pictured).toHaveCSS('background-image', /\/api\/uploads\//);
  await button(ben, 'Chat background').click();
  await ben.getByRole('menuitem', { name: 'Remove background' }).click();
  await expect(ada.locator('.on-picture')).toHaveCount(0);

  await say(ada, 'Ferry at 9:10');
  const words = ben.getByRole('textbox', { name: 'Message', exact: true });
  await words.fill('See you');
  await pick(ben, 'Ferry at 9:10', 'Pin message');
  await expect(row(ada, 'Ferry at 9:10')).toContainText('Pinned');
  // Pinning through the menu must hand the focus back to the half-written message.
  await expect(words).toBeFocused();
  // The first answer is lost on its way.
  await ben.route('**/pins', (route) => route.abort(), { times: 1 });
  await button(ben, 'Pinned messages').click();
  const pins = ben.getByRole('dialog', { name: 'Pinned Messages' });
  // The aborted request is the first one only, so this retry gets through.
  await pins.getByRole('button', { name: 'Retry' }).click();
  const card = pins.getByRole('article').filter({ hasText: 'Ferry at 9:10' });
  await card.getByRole('button', { name: 'Jump' }).click();
  await expect(row(ben, 'Ferry at 9:10')).toHaveClass(/flash/);
  await button(ben, 'Pinned messages').click();
  await card.getByRole('button', { name: 'Unpin' }).click();
  await expect(card).toBeHidden();
  await expect(row(ada, 'Ferry at 9:10')).not.toContainText('Pinned');
});

test('a low window leaves "Send" in reach below a file and a long answer', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await openConversation(page, 'Ben');
  await pick(page, 'So I was right on average', 'Reply');
  // Nine line breaks make ten lines, which together with the quoted answer and the file push
  // against the height of the window.
  await page.getByRole('textbox', { name: 'Message', exact: true }).fill('Soup\n'.repeat(9));
  await page.getByLabel('Files to attach').setInputFiles('public/icon-192.png');
  for (const size of [
    // Above a phone's keyboard
    { width: 360, height: 380 },
    { width: 1200, height: 500 },
  ]) {
    await page.setViewportSize(size);
    // A ratio of 1 asks for the whole button, not just an edge of it.
    await expect(button(page, 'Send')).toBeInViewport({ ratio: 1 });
  }
});

test('a message marked unread stays so until the conversation is opened anew', async ({
  page: ada,
  browser,
  server,
  signIn,
}) => {
  const ben = await openBoth(ada, browser, signIn, server);
  await say(ben, 'Answer me later');
  await pick(ada, 'Answer me later', 'Mark unread');
  const home = ada.getByRole('button', { name: /^Friends & Direct Messages/ });
  // One unread message lies elsewhere and the marked one makes two. Ben's next makes three
  // although his conversation is on screen, and opening it anew clears his two, which leaves one.
  await expect(home).toHaveAccessibleName(/2 unread/);
  await say(ben, 'Or tomorrow');
  await expect(home).toHaveAccessibleName(/3 unread/);
  await openConversation(ada, 'Ben');
  await expect(home).toHaveAccessibleName(/1 unread/);
});

test('Home and its badges follow what is deleted, read on another device, or said in a call', async ({
  page: ada,
  browser,
  server,
  signIn,
}) => {
  const open = async (name: string) => {
    const page = await (await browser.newContext({ baseURL: server.url })).newPage();
    await signIn(page, name);
    return page;
  };
  await signIn(ada, 'ada');
  // The phone is a second session of Ada's own account.
  const [phone, ben] = [await open('ada'), await open('ben')];
  await openConversation(ben, 'Ada');
  const home = (page: Page) => page.getByRole('button', { name: /^Friends & Direct Messages/ });
  // Reads the number from the button's label: "3 unread" gives 3, and a label without a number
  // gives 0.
  const count = async (page: Page) =>
    Number(/(\d+) unread/.exec((await home(page).getAttribute('aria-label')) ?? '')?.[1] ?? 0);
  // Nothing is news to a page that has yet to load what was unread before.
  await expect(home(ada)).toHaveAccessibleName(/unread/);
  const before = await count(ada);
  const shows = (page: Page, text: string) => page.getByRole('button', { name: new RegExp(`^Ben.*${text}`) });

  await say(ben, 'oops my password');
  // In the list of conversations, and among the recent messages.
  await expect(shows(ada, 'oops my password')).toHaveCount(2);
  await expect(ada.getByText('💬 Ben sent you a message').first()).toBeAttached();
  // An exact step of one. Deleting the message must bring the count back to where it was, not
  // merely lower it.
  expect(await count(ada)).toBe(before + 1);
  await pick(ben, 'oops my password', 'Delete message');
  for (const page of [ada, ben]) await expect(page.getByText('oops my password')).toHaveCount(0);
  await expect(ada.getByText('💬 Ben sent you a message')).toHaveCount(0);
  expect(await count(ada)).toBe(before);

  await say(ben, 'Dinner at 7?');
  // The phone learns of this by itself, with nobody touching it, so the count is polled.
  await expect.poll(() => count(phone)).toBe(before + 1);
  await openConversation(ada, 'Ben');
  await expect(shows(phone, 'Dinner at 7').first()).not.toHaveClass(/unread/);
  // A new baseline, since opening the conversation also reads whatever else was unread in it.
  const others = await count(ada);
  await expect.poll(() => count(phone)).toBe(others);

  await button(ben, 'Start voice call').click();
  await phone
    .getByRole('button', { name: /^Decline/ })
    .first()
    .click();
  await expect(shows(phone, 'Declined call').first()).toBeVisible();
  // A call that was declined leaves its line in the list but adds nothing to the count, unlike the
  // missed one further down.
  expect(await count(phone)).toBe(others);
  // Else the missed call would be seen, and read, there.
  await ada.goto('about:blank');
  await button(ben, 'Start voice call').click();
  // Waits until the phone rings but presses nothing. If Ben hung up earlier, there might be no
  // call to miss.
  await phone
    .getByRole('button', { name: /^Decline/ })
    .first()
    .waitFor();
  await ben
    .getByRole('button', { name: /^(Cancel|Hang up|End|Leave)/ })
    .first()
    .click();
  await expect(phone.getByText('📞 You missed a call from Ben').first()).toBeAttached();
  expect(await count(phone)).toBe(others + 1);
});

test('what is written beside a call is read there', async ({ page: ada, browser, server, signIn }) => {
  const ben = await openBoth(ada, browser, signIn, server);
  await button(ada, 'Start voice call').click();
  await ben
    .getByRole('button', { name: /^Accept/ })
    .first()
    .click();
  await button(ada, 'Pop out (full window)').click();
  await button(ada, 'Toggle chat').click();
  await say(ben, 'Can you hear me?');
  await expect(row(ada, 'Can you hear me?')).toBeVisible();
  // Takes the first of Ben's conversations for the one with Ada. Its id is the key in the server's
  // unread counts.
  const [{ id }] = (await server.call('ben', 'GET', '/api/dms')) as [Conversation];
  // Asks the server rather than the badge. A conversation that isn't listed counts as read, hence
  // the fallback to 0.
  await expect
    .poll(
      async () =>
        ((await server.call('ada', 'GET', '/api/me/unread')) as UnreadCounts).conversations?.[id] ?? 0,
    )
    .toBe(0);
  await button(ada, 'Close chat').click();
  await say(ben, 'Still there?');
  // No fallback here: until the message is counted the value may be undefined, and polling goes on
  // until it is 1. Ada is still in the call, but its chat is closed.
  await expect
    .poll(
      async () => ((await server.call('ada', 'GET', '/api/me/unread')) as UnreadCounts).conversations?.[id],
    )
    .toBe(1);
});
