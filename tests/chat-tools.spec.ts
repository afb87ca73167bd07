/*
 * Takes the tools around a chat message through the page: read marks, threads, pins, search,
 * forwarding, saved messages and reminders. The helpers find a message by its own words, write one
 * and open its menu. Within a test, later steps work on messages and dialogs that earlier ones
 * left behind, so their order matters. The first test keeps the pages of two users open side by
 * side and checks on one what was done on the other.
 */
import type { Page } from '@playwright/test';
import { openChannel } from './support/channels';
import { expect, test } from './support/test';

/**
 * A name given as a string matches any part of a button's name, so several may fit, and the first
 * is taken.
 */
const channel = (page: Page, name: string) =>
  page.getByRole('complementary', { name: 'Channels' }).getByRole('button', { name }).first();
/** By its own words: replies quote those of others. */
const row = (page: Page, text: string) =>
  page
    .locator('[data-mid]')
    .filter({ has: page.getByTitle('Double-click to reply').filter({ hasText: text }) })
    .last();
const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });

/**
 * Returns once the text stands in a row of its own, so that a caller can act on the message at
 * once.
 */
async function say(page: Page, text: string) {
  await page.getByRole('textbox', { name: /^Message #/ }).fill(text);
  await page.keyboard.press('Enter');
  await expect(row(page, text)).toBeVisible();
}

async function fromMenu(page: Page, text: string, entry: string) {
  // A picture that is still loading may move the row from under the mouse, and its buttons go.
  await expect(async () => {
    // Hover and click are repeated as a pair, since the buttons have to be brought out anew once
    // the row has moved. The limit of 2 seconds lets a click that is stuck give up, so that
    // another try can follow.
    await row(page, text).hover();
    await row(page, text).getByRole('button', { name: 'More' }).click({ timeout: 2000 });
  }).toPass();
  await page.getByRole('menuitem', { name: entry }).click();
}

test('two people see what is read, answer in a thread, pin, find and forward', async ({
  page: ada,
  browser,
  server,
  signIn,
}) => {
  // Triples the time limit, as this test goes through many tools on two pages.
  test.slow();
  const ben = await (await browser.newContext({ viewport: { width: 1280, height: 800 } })).newPage();
  for (const [page, name] of [
    [ada, 'ada'],
    [ben, 'ben'],
  ] as const) {
    await signIn(page, name);
    await openChannel(page, 'plans');
  }

  // Ben looks elsewhere, then comes back.
  await channel(ben, 'memes').click();
  await say(ada, 'Shall we bake on Sunday?');
  // Ben is in another channel while this is written, so at first the message counts as sent only.
  // The read mark is looked for after he has come back.
  await expect(row(ada, 'Shall we bake').getByText('Sent')).toBeVisible();
  await channel(ben, 'plans').click();
  await expect(row(ben, 'Shall we bake')).toBeVisible();
  const seen = row(ada, 'Shall we bake').getByLabel('Read by Ben');
  await expect(seen).toBeVisible();
  await seen.click();
  await expect(ada.getByRole('group', { name: 'Message readers' })).toContainText('Ben');

  // A thread that both have open
  await fromMenu(ben, 'Shall we bake', 'Open thread');
  await dialog(ben, 'Thread').getByLabel('Reply in thread').fill('Cinnamon or cardamom?');
  await ben.keyboard.press('Enter');
  // The count on the button also shows that Ben's reply has reached Ada's page before she opens
  // the thread.
  await row(ada, 'Shall we bake').getByRole('button', { name: '1 reply' }).click();
  await expect(dialog(ada, 'Thread')).toContainText('Cinnamon or cardamom?');
  await dialog(ada, 'Thread').getByLabel('Reply in thread').fill('Both, always');
  await dialog(ada, 'Thread').getByRole('button', { name: 'Send' }).click();
  await expect(dialog(ben, 'Thread')).toContainText('Both, always');
  for (const page of [ada, ben]) await dialog(page, 'Thread').getByRole('button', { name: 'Close' }).click();

  // Pins
  await fromMenu(ada, 'Shall we bake', 'Pin message');
  await row(ada, 'Both, always').hover();
  // The pointer has moved from one message to another. Buttons left behind on the row whose menu
  // was just used would make the count 2.
  await expect(ada.getByLabel(/^Messages in /).getByRole('button', { name: 'Add reaction' })).toHaveCount(1);
  await ben.getByRole('button', { name: 'Pinned messages' }).click();
  const pinned = dialog(ben, 'Chat tools').getByRole('article').filter({ hasText: 'Shall we bake' });
  await expect(pinned).toBeVisible();
  await ada.getByRole('button', { name: 'Pinned messages' }).click();
  // This takes the top entry, so the check that follows rests on the message just pinned standing
  // there.
  await dialog(ada, 'Chat tools').getByRole('button', { name: 'Unpin' }).first().click();
  await expect(pinned).toBeHidden();
  await dialog(ben, 'Chat tools').getByRole('button', { name: 'Close' }).click();
  await dialog(ada, 'Chat tools').getByRole('button', { name: 'Close' }).click();

  // An old message in another channel, weeks back
  await ben.getByRole('button', { name: 'Search messages' }).click();
  await ben.getByLabel('Search text').fill('smells like fresh paint');
  await ben.keyboard.press('Enter');
  await expect(ben.getByText('1 result')).toBeVisible();
  await ben.getByRole('button', { name: 'Jump' }).click();
  // The jump has to change the channel as well as the scroll position, so both are checked: the
  // heading, and that the row is in sight rather than merely in the page.
  await expect(ben.getByRole('heading', { level: 1 })).toHaveText('general');
  await expect(row(ben, 'smells like fresh paint')).toBeInViewport();

  // To a channel and a conversation at once, in the words that it has by then
  const answerId = Number(await row(ada, 'Both, always').getAttribute('data-mid'));
  await row(ada, 'Both, always').hover();
  await row(ada, 'Both, always').getByRole('button', { name: 'Forward' }).click();
  const forward = dialog(ada, 'Forward message');
  await forward.getByRole('button', { name: /^memes/ }).click();
  await forward.getByRole('button', { name: /^Ben/ }).click();
  await forward.getByPlaceholder('Add an optional message…').fill('For the record');
  // The edit comes through another connection of Ada's while the dialog is open. It goes by the id
  // read beforehand, since the row is found by the very words that change here. Waiting for the
  // new words in the dialog makes sure that the edit has arrived before "Send".
  await (await server.openHub('ada')).invoke('EditMessage', answerId, 'Both, and always');
  await expect(forward).toContainText('Both, and always');
  // The number counts the targets chosen, here the channel and Ben.
  await forward.getByRole('button', { name: 'Send (2)' }).click();
  await expect(forward).toBeHidden();
  await channel(ben, 'memes').click();
  await expect(row(ben, 'Both, and always')).toContainText('Forwarded · from Ada');
  await expect(row(ben, 'For the record')).toBeVisible();

  // A bot's card goes along as its words.
  await channel(ada, 'free-games').click();
  const card = ada.getByRole('article').filter({ hasText: 'Paper Boats' });
  await card.hover();
  await card.getByRole('button', { name: 'Forward' }).click();
  await forward.getByRole('button', { name: /^memes/ }).click();
  await forward.getByRole('button', { name: 'Send (1)' }).click();
  // Ben still has "memes" open from the checks before. `row` finds messages by a body that can be
  // replied to, so a match means that the card has arrived as an ordinary message.
  await expect(row(ben, 'Paper Boats')).toContainText('Forwarded · from Free Games');
});

test('links and bots’ posts show their cards, and saved messages and reminders are kept', async ({
  page,
  signIn,
}) => {
  await signIn(page, 'ada');
  await openChannel(page, 'plans');
  await say(page, 'Here: https://northtrails.example/lake-loop');
  await expect(page.getByRole('link', { name: /Lake Loop, 7.4 km/ })).toBeVisible();

  await fromMenu(page, 'Here: https', 'Save message');
  await fromMenu(page, 'Here: https', 'Remind me…');
  await page.getByRole('button', { name: 'In 1 hour' }).click();
  await expect(page.getByText('Reminder set ✓')).toBeVisible();
  await expect(dialog(page, 'Remind me about this message')).toBeHidden();
  await page.getByRole('button', { name: 'Saved messages and reminders' }).click();
  const tools = dialog(page, 'Chat tools');
  // Saving and setting a reminder leave an entry each, although both concern the same message: two
  // articles at first, and none after one "Cancel" and one "Remove".
  await expect(tools.getByRole('article')).toHaveCount(2);
  await tools.getByRole('button', { name: 'Cancel' }).click();
  await tools.getByRole('button', { name: 'Remove' }).click();
  await expect(tools.getByRole('article')).toHaveCount(0);
  await page.keyboard.press('Escape');

  await page.getByRole('button', { name: 'free-games' }).click();
  await page.getByRole('tab', { name: /Early Access 1/ }).click();
  await expect(page.getByRole('link', { name: 'Moss & Mortar' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Paper Boats' })).toBeHidden();
});

test('a due reminder stays in sight until it leads to its message', async ({ page, server, signIn }) => {
  await signIn(page, 'ada');
  await openChannel(page, 'plans');
  await say(page, 'Water the plants');
  await fromMenu(page, 'Water the plants', 'Remind me…');
  await page.getByRole('button', { name: 'In 1 hour' }).click();
  await expect(page.getByText('Reminder set ✓')).toBeVisible();
  await openChannel(page, 'memes');
  // Moves the reminders in the test server's memory back to 1970, so that they are due now and not
  // in an hour. The objects are changed in place and keep their link to the message.
  for (const reminder of server.world.reminders.values()) reminder.remindAt = new Date(0).toISOString();

  const notice = page.getByRole('status').filter({ hasText: 'Reminder from Ada' });
  await expect(notice).toContainText('Water the plants');
  await page.reload();
  await openChannel(page, 'memes');
  // Puts the focus into another field, so that finding it in the composer afterwards shows that
  // opening the message has moved it.
  await page.getByRole('textbox', { name: 'Find a channel' }).click();
  await notice.getByRole('button', { name: 'Open message' }).click();
  await expect(row(page, 'Water the plants')).toBeVisible();
  await expect(page.getByPlaceholder('Message #plans')).toBeFocused();
  await expect(notice).toHaveCount(0);
});
