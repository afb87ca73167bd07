/*
 * Plays friendship and direct messages between people who are signed in at the same time. A second
 * person gets a browser context of their own, and what one does is expected to appear at the other
 * without a reload. The last test replaces the second browser by a bare hub connection, which
 * writes while the first person looks at something else. Unread counts, typing notes and kept
 * drafts are read from the page as it is shown.
 */
import type { Browser, Page } from '@playwright/test';
import { expect, test } from './support/test';

const section = (page: Page, name: RegExp) =>
  page.getByRole('navigation', { name: 'Sections' }).getByRole('button', { name }).click();

/** A second person, in a browser of their own. */
async function another(browser: Browser, url: string): Promise<Page> {
  // A new context has its own cookies and storage, so the second sign-in leaves the first person
  // signed in. The base address lets this page use relative paths as well.
  const context = await browser.newContext({ baseURL: url, viewport: { width: 1280, height: 800 } });
  return context.newPage();
}

test('two people become friends and write to each other', async ({ page: ben, browser, server, signIn }) => {
  const dan = await another(browser, server.url);
  await signIn(ben, 'ben');
  // Half a screen leaves little beside the activity, and the question must still say who asks.
  await dan.setViewportSize({ width: 960, height: 800 });
  await signIn(dan, 'dan', { showActivity: true });
  await section(dan, /^Friends/);

  await ben.getByRole('button', { name: 'Find or add a friend' }).click();
  const name = ben.getByLabel("Friend's username");
  // The next line types into whatever has the focus, so the field must have it by itself once the
  // form is open.
  await expect(name).toBeFocused();
  await ben.keyboard.type('nobody-here');
  await name.press('Enter');
  await expect(ben.getByRole('alert')).toContainText('nobody-here');
  // A name that was refused stays in the field to be corrected. The fill that follows replaces it
  // as a whole.
  await expect(name).toHaveValue('nobody-here');
  await name.fill('dan');
  await ben.getByRole('button', { name: 'Send request' }).click();
  await expect(ben.getByText('Request sent to dan.')).toBeVisible();

  // The question and the answer arrive by themselves.
  await expect(dan.getByText('Ben wants to be friends')).toBeVisible();
  await dan.getByRole('button', { name: 'Accept' }).click();
  await ben.getByRole('radio', { name: /^All/ }).click();
  await ben.getByRole('button', { name: 'Message Dan' }).click();

  const box = ben.getByRole('textbox', { name: 'Message', exact: true });
  await box.fill('Lake at seven?');
  await box.press('Enter');
  await expect(box).toHaveValue('');
  const messages = (page: Page) => page.getByRole('region', { name: /^Messages with/ });
  await expect(messages(ben).getByText('Lake at seven?')).toBeVisible();

  // The row is found by the text of the latest message, so finding it already shows that the
  // message has reached the list. The "1" is its unread count.
  const row = dan
    .getByRole('list', { name: 'Direct messages' })
    .getByRole('button', { name: /Lake at seven/ });
  await expect(row).toContainText('1');
  await row.click();
  // Keys are sent one by one and the sentence is left unfinished, because the typing note has to
  // show at the other end before anything is sent.
  await dan.getByRole('textbox', { name: 'Message', exact: true }).pressSequentially('Bring the');
  await expect(ben.getByText('Dan is typing')).toBeVisible();
  // This goes on in the same field: "Bring the" and " big pot" make the message looked for below.
  await dan.keyboard.type(' big pot');
  await dan.keyboard.press('Enter');
  for (const page of [ben, dan]) await expect(messages(page).getByText('Bring the big pot')).toBeVisible();

  // The last message is changed in place, for both.
  await dan.keyboard.press('ArrowUp');
  const edit = dan.getByRole('textbox', { name: 'Edit message' });
  await edit.fill('Bring both pots');
  await edit.press('Enter');
  await expect(messages(ben).getByText('Bring both pots')).toBeVisible();
  // The new text alone would also be there if the change had been posted as a second message. The
  // old text has to go as well.
  await expect(messages(ben).getByText('Bring the big pot')).toBeHidden();

  const half = dan.getByRole('textbox', { name: 'Message', exact: true });
  await half.pressSequentially('And ');
  await ben.getByRole('button', { name: /^Buzz/ }).click();
  await expect(dan.getByText('Ben buzzed you!')).toBeVisible();
  await dan.getByRole('button', { name: /Buzz back/ }).click();
  // The text goes to the focused element, not to a chosen field. "And spoons" comes about if
  // buzzing back has kept the draft "And " and returned the focus with the caret at its end.
  await dan.keyboard.type('spoons');
  await expect(half).toHaveValue('And spoons');
  await expect(messages(ben).getByText('Dan buzzed you')).toBeVisible();
});

test('a request can be taken back, and a friend removed', async ({ page: cleo, browser, server, signIn }) => {
  const dan = await another(browser, server.url);
  await signIn(cleo, 'cleo');
  await signIn(dan, 'dan');
  // The request is there from the start, and the count is part of the button's name. The page is
  // expected to open with the pending ones already chosen.
  await section(cleo, /1 incoming request/);
  await expect(cleo.getByRole('radio', { name: 'Pending, 1 incoming, 0 outgoing' })).toBeChecked();
  await section(dan, /^Friends/);

  await dan.getByRole('radio', { name: /^Pending/ }).click();
  await dan.getByRole('button', { name: 'Cancel' }).click();
  await expect(dan.getByText('No pending requests.')).toBeVisible();
  // Cleo has done nothing here: her list empties because Dan took his request back.
  await expect(cleo.getByText('No pending requests.')).toBeVisible();

  await dan.getByRole('radio', { name: /^All/ }).click();
  await dan.getByRole('button', { name: 'More for Ada' }).click();
  // A smaller window must not leave the menu, which has the keyboard, beyond its edge.
  const remove = dan.getByRole('menuitem', { name: 'Remove friend' });
  // The menu must be open before the window shrinks. Opened afterwards, it would be placed for the
  // small window from the start, and the move would go untested.
  await remove.waitFor();
  await dan.setViewportSize({ width: 640, height: 300 });
  // A ratio of 1 asks for the whole entry to be in view, not just an edge of it.
  await expect(remove).toBeInViewport({ ratio: 1 });
  await remove.click();
  await expect(dan.getByRole('button', { name: 'More for Ada' })).toBeHidden();
});

test('what arrives while one is elsewhere waits until it is looked at', async ({
  page: dan,
  server,
  signIn,
}) => {
  const friends = (await server.call('dan', 'GET', '/api/friends')) as { id: string; displayName: string }[];
  // The id is looked up by the displayed name, so Ada has to be among Dan's friends in the
  // starting data. Otherwise the conversation would be asked for without a user.
  const adaId = friends.find(({ displayName }) => displayName === 'Ada')?.id;
  const { id } = (await server.call('dan', 'POST', '/api/dms', { userId: adaId })) as { id: string };
  const ada = await server.openHub('ada');
  // Ada writes through her connection straight into the conversation Dan has just opened by
  // request. No page of hers is needed.
  const write = (text: string) => ada.invoke('SendDirectMessage', id, text, null, null);
  // Sent before Dan signs in, this message is part of what his page loads. The later ones arrive
  // while the page is open.
  await write('Soup is on');

  await signIn(dan, 'dan');
  const list = dan.getByRole('list', { name: 'Direct messages' });
  const goTo = (name: RegExp) => dan.getByRole('button', { name }).first().click();
  await list.getByRole('button', { name: /Soup is on/ }).click();
  await expect(dan.getByRole('region', { name: 'Messages with Ada' })).toContainText('Soup is on');

  // Going to a server takes the conversation out of sight, so the next message has to be counted
  // as unread instead of being read on arrival.
  await goTo(/^Sunday Society/);
  await write('Soup is cold');
  await expect(dan.getByRole('button', { name: /^Friends & Direct Messages, 1 unread/ })).toBeVisible();
  // This leads back to the conversation that was open before. Its message is then on the screen,
  // and the count goes.
  await goTo(/^Friends & Direct Messages/);
  await expect(dan.getByRole('region', { name: 'Messages with Ada' })).toContainText('Soup is cold');
  await expect(dan.getByRole('button', { name: /^Friends & Direct Messages, 1 unread/ })).toBeHidden();

  // Coming back to another part of Home reads nothing.
  await goTo(/^Sunday Society/);
  await write('Soup is gone');
  await expect(dan.getByRole('button', { name: /^Friends & Direct Messages, 1 unread/ })).toBeVisible();
  await goTo(/^Games/);
  // Home is in view again but the conversation is not, so the count of 1 must still stand.
  await expect(list.getByRole('button', { name: /Soup is gone/ })).toContainText('1');
  await ada.stop();
});
