/*
 * Drives the server settings dialog in a browser against a test server, as ada: channels and
 * categories, the server's name, roles and invites, and how the dialog shares the screen with a
 * voice invite or a call. Clicks and keys go through her page, while `server.call` and
 * `server.openHub` act past it, as another device or person would. `page.route` refuses, breaks
 * off or holds back chosen requests. Locators kept in constants are looked up afresh at every use,
 * so they stay good when the dialog is redrawn.
 */
import type { Page } from '@playwright/test';
import type { Conversation } from '@/core/wire/social';
import { channelNamed, openChannel } from './support/channels';
import { expect, test } from './support/test';

/**
 * Needs a page that is signed in already. It hands back locators, not elements, so a caller can
 * press `roles` again after the layout has changed.
 */
async function openRoles(page: Page) {
  await openChannel(page, 'general');
  // The name matches as a substring, and Playwright refuses to click when several elements match,
  // so `first()` settles on one.
  await page.getByRole('button', { name: 'Server settings' }).first().click();
  const settings = page.getByRole('dialog', { name: 'Server settings' });
  const roles = settings.getByRole('button', { name: 'Roles' });
  await roles.click();
  return { settings, roles };
}

test('the owner makes a channel, files it and turns it into a table, which a member sees', async ({
  page: ada,
  browser,
  server,
  signIn,
}) => {
  // A page made by the browser itself gets a context of its own, so ben's sign-in does not mix
  // with ada's.
  const ben = await browser.newPage();
  await signIn(ada, 'ada');
  await signIn(ben, 'ben');
  await openChannel(ada, 'general');
  await openChannel(ben, 'general');

  await ada.getByRole('button', { name: 'Add & manage channels and categories' }).click();
  const settings = ada.getByRole('dialog', { name: 'Server settings' });
  await settings.getByLabel('New category name').fill('Plans');
  // `fill` leaves the focus in the field, so a bare Enter reaches the form of the new category.
  await ada.keyboard.press('Enter');
  const plans = settings.getByRole('region', { name: 'Plans' });
  await expect(plans.getByText('No channels yet.')).toBeVisible();

  const uncategorized = settings.getByRole('region', { name: 'Uncategorized' });
  await uncategorized.getByRole('button', { name: 'Add channel' }).click();
  await expect(settings.getByLabel('Channel name')).toBeFocused();
  // Escape leaves the form, not the window.
  await ada.keyboard.press('Escape');
  await expect(settings.getByLabel('Channel name')).toBeHidden();
  await expect(uncategorized.getByRole('button', { name: 'Add channel' })).toBeFocused();
  // The focus is on "Add channel" again, so Enter opens the form a second time. The name is then
  // typed without a click on the field, which works because the form puts the focus there itself.
  await ada.keyboard.press('Enter');
  await ada.keyboard.type('packing-list');
  await ada.keyboard.press('Enter');
  await uncategorized
    .getByRole('listitem', { name: 'packing-list' })
    .getByLabel('Move to category')
    .selectOption('Plans');
  // Sought inside `plans`, this row is found only while the channel is filed there. So it proves
  // the move here, and further down that a refused move was undone.
  const row = plans.getByRole('listitem', { name: 'packing-list' });
  await expect(row).toBeVisible();
  // ben's page is not reloaded: the new channel has to reach it by itself before its button can be
  // found.
  await openChannel(ben, 'packing-list');
  await expect(ben.getByPlaceholder('Message #packing-list')).toBeVisible();

  // A name leaves the topic in place that was set on another device while it was typed.
  await row.getByRole('button', { name: 'More for packing-list' }).click();
  await ada.getByRole('menuitem', { name: 'Edit channel' }).click();
  const channel = [...server.world.channels.values()].find(({ name }) => name === 'packing-list');
  // Built from ids, the path still leads to the channel after its name has changed.
  const path = `/api/servers/${channel?.serverId}/channels/${channel?.id}`;
  // The form is open before this patch, so what it was opened with is older than "Tent first". If
  // Enter sent the whole form, the old topic would be written back over it.
  await server.call('ada', 'PATCH', path, { topic: 'Tent first' });
  await settings.getByLabel('Channel name').fill('packing');
  await ada.keyboard.press('Enter');
  await expect(plans.getByRole('listitem', { name: 'packing' })).toContainText('Tent first');
  // Puts the old name back, since `row`, the menu button and the check in ben's window all look
  // for packing-list.
  await server.call('ada', 'PATCH', path, { name: 'packing-list' });

  // A refused move goes back to the server's order.
  await ada.route('**/move', (route) => route.fulfill({ status: 500, json: { error: 'Not now.' } }));
  await row.getByLabel('Move to category').selectOption('No category');
  // The alert is awaited before the row, because until the refusal arrives the row's place says
  // nothing about how the page takes it.
  await expect(settings.getByRole('alert')).toBeVisible();
  await expect(row).toBeVisible();

  await row.getByRole('button', { name: 'More for packing-list' }).click();
  await ada.getByRole('menuitem', { name: 'Channel type' }).click();
  const type = ada.getByRole('dialog', { name: /Channel type/ });
  await type.getByLabel('Channel type', { exact: true }).selectOption('table');
  await type.getByRole('button', { name: /Save/ }).click();
  // ben still has the channel open, so his view has to turn from messages into entries without a
  // click.
  await expect(ben.getByRole('region', { name: 'Entries of packing-list' })).toBeVisible();

  // Opened again, it knows of the save.
  await row.getByRole('button', { name: 'More for packing-list' }).click();
  await ada.getByRole('menuitem', { name: 'Channel type' }).click();
  await expect(type.getByLabel('Channel type', { exact: true })).toHaveValue('table');
  // Scrolling on over the number that has the focus leaves it as it is.
  const limit = type.getByLabel('Entry limit');
  // Read from the field and not written down here, so the check holds for any default.
  const entries = await limit.inputValue();
  // The click gives the number the focus and leaves the pointer over it. Browsers may step a
  // number field by the wheel in just that state.
  await limit.click();
  await ada.mouse.wheel(0, 100);
  await ada.mouse.wheel(0, 100);
  await limit.press('End');
  await expect(limit).toHaveValue(entries);
  await expect(type.getByRole('button', { name: 'Save changes' })).toBeEnabled();
});

test('a save that fails says so and keeps what was typed', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await page.getByRole('button', { name: 'Server settings' }).first().click();
  const settings = page.getByRole('dialog', { name: 'Server settings' });
  await settings.getByLabel('Server name').fill('Monday Society');
  // Breaks the request off without any answer, so there is no server error to quote and the page
  // needs words of its own. A single star does not cross a slash: /api/servers/7 is caught,
  // /api/servers/7/channels is not.
  await page.route('**/api/servers/*', (route) => route.abort());
  await settings.getByRole('button', { name: 'Save changes' }).click();
  await expect(settings.getByRole('alert')).toContainText('Cannot reach the Velmora server.');
  await expect(settings.getByLabel('Server name')).toHaveValue('Monday Society');

  // Takes the same pattern as `route` did. The second press then sends what is still in the field,
  // with nothing typed again.
  await page.unroute('**/api/servers/*');
  await settings.getByRole('button', { name: 'Save changes' }).click();
  await expect(settings).toBeHidden();
  await expect(page.getByRole('button', { name: 'Monday Society' }).first()).toBeVisible();
});

test('what was edited on a page is not left behind without a question', async ({ page, server, signIn }) => {
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  const question = page.getByRole('alertdialog', { name: 'You have unsaved changes' });
  // Made before there is any question. A later `stay.click()` waits for this button and fails the
  // test if it does not come, so it also checks that the question was asked.
  const stay = question.getByRole('button', { name: 'Keep editing' });

  await page.getByRole('button', { name: 'Server settings' }).first().click();
  const settings = page.getByRole('dialog', { name: 'Server settings' });
  await settings.getByRole('button', { name: 'Roles' }).click();
  await settings.getByText('Hosts').click();
  const name = settings.getByLabel('Role name');
  await name.fill('Landlords');
  // Two ways out of an edited role. `exact` keeps "Back" from matching "Back to the roles" as
  // well, and waiting until the question is gone keeps the second round from answering the first
  // one's.
  for (const back of ['Back to the roles', 'Back']) {
    await settings.getByRole('button', { name: back, exact: true }).click();
    await stay.click();
    await expect(question).toBeHidden();
  }
  // Neither by a save of something else.
  await settings.getByRole('button', { name: 'Overview' }).click();
  await settings.getByLabel('Server name').fill('Monday Society');
  await settings.getByRole('button', { name: 'Save changes' }).click();
  // A save closes the dialog, as the test above shows, and the role's draft would go with it. The
  // server's name is saved all the same, since the channel is looked up under Monday Society
  // further down. The draft outlives the change of page: Landlords is still there when Roles is
  // opened again.
  await stay.click();
  await settings.getByRole('button', { name: 'Roles' }).click();
  await expect(name).toHaveValue('Landlords');
  await settings.getByRole('button', { name: 'Back to the roles' }).click();
  await question.getByRole('button', { name: 'Discard' }).click();
  await expect(settings.getByRole('button', { name: 'Create Role' })).toBeVisible();

  // This one goes with its page.
  await settings.getByRole('button', { name: 'Channels & Categories' }).click();
  await settings.getByRole('button', { name: 'More for photos' }).click();
  await page.getByRole('menuitem', { name: 'Edit channel' }).click();
  const topic = settings.getByLabel('Channel topic (optional)');
  // The topic is written in three parts: this one, " raining" after the channel has moved, and "
  // yet" during the save. The full sentence at the end shows that none was lost.
  await topic.fill('Proof that it was not');
  // Somebody else moves the channel meanwhile.
  const { id, serverId } = channelNamed(server, 'photos', 'Monday Society');
  const path = `/api/servers/${serverId}/channels/${id}/move`;
  // Without a category, photos leaves one region and appears in another, while its form is open.
  await server.call('ada', 'PATCH', path, { categoryId: null, order: [id] });
  const uncategorized = settings.getByRole('region', { name: 'Uncategorized' });
  await expect(uncategorized.getByRole('listitem', { name: 'photos' })).toBeVisible();
  // Typed only after the row was seen in its new place, and without a click, so the form must have
  // kept both its text and the focus through the move.
  await page.keyboard.type(' raining');
  await settings.getByRole('button', { name: 'More for memes' }).click();
  await page.getByRole('menuitem', { name: 'Edit channel' }).click();
  await stay.click();
  // Typed on while it is being saved.
  await page.route('**/api/servers/*/channels/*', async (route) => {
    // The request has its body already and waits here until the letters are in the field. So the
    // server gets the topic without " yet", while the field shows it.
    await topic.pressSequentially(' yet');
    await route.continue();
  });
  // Set up before Enter, because a response that came earlier than the listener would be missed.
  const saved = page.waitForResponse('**/api/servers/*/channels/*');
  await topic.press('Enter');
  await saved;
  await settings.getByRole('button', { name: 'Members' }).click();
  // The save went through, but the field is ahead of it by " yet", so the form must still count as
  // changed.
  await stay.click();
  await expect(topic).toHaveValue('Proof that it was not raining yet');
  await settings.getByRole('button', { name: 'Members' }).click();
  await question.getByRole('button', { name: 'Discard' }).click();
  await expect(settings.getByRole('heading', { name: 'Members', exact: true })).toBeVisible();
  // Nothing is unsaved any more, so Escape closes the dialog without a question.
  await page.keyboard.press('Escape');
  await expect(settings).toBeHidden();
});

test('a role opened on a phone held sideways stays in reach when it is turned upright', async ({
  page,
  signIn,
}) => {
  await signIn(page, 'ada');
  const { settings, roles } = await openRoles(page);
  await page.setViewportSize({ width: 390, height: 844 });
  // Asks for the list while the phone is upright. The role is then opened sideways, with no press
  // on "Roles", so after the last turn the window could still be showing the list.
  await settings.getByRole('button', { name: 'Back to settings list' }).click();
  await page.setViewportSize({ width: 844, height: 390 });
  await settings.getByText('Hosts').click();
  await settings.getByLabel('Role name').fill('Landlords');
  await page.setViewportSize({ width: 390, height: 844 });
  await roles.click();
  // Pressing "Roles" has to lead to the role that was being edited, with its half-typed name, and
  // not to a fresh page.
  await expect(settings.getByLabel('Role name')).toHaveValue('Landlords');
  await expect(settings.getByRole('button', { name: 'Back to settings list' })).toBeHidden();
});

test('the bar that saves a role does not cover its name while that is typed in a low window', async ({
  page,
  signIn,
}) => {
  await signIn(page, 'ada');
  const { settings } = await openRoles(page);
  await settings.getByText('Hosts').click();
  await page.setViewportSize({ width: 568, height: 320 });
  const name = settings.getByLabel('Role name');
  // Puts the field at the lower edge of what is scrolled, where a bar along the bottom would cover
  // it.
  await name.evaluate((field) => field.scrollIntoView({ block: 'end' }));
  await name.focus();
  await page.keyboard.type('Land');
  // The first letters bring up the bar. The rest are typed while it is there, which gives the page
  // its chance to move the field clear of it.
  await expect(settings.getByRole('button', { name: 'Save Changes' })).toBeVisible();
  await page.keyboard.type('lords');
  const isOnTop = () =>
    name.evaluate((field) => {
      // Asks the browser what lies topmost at the middle of the field. One at x 20 and y 200, 300
      // wide and 40 high, is probed at 170, 220. `toBeVisible` would not do, since an element that
      // is covered still counts as visible.
      const { x, y, width, height } = field.getBoundingClientRect();
      return document.elementFromPoint(x + width / 2, y + height / 2) === field;
    });
  // Polled, as scrolling may go on for a moment after the last key.
  await expect.poll(isOnTop).toBe(true);
});

test('an invitation into voice leaves "Save changes" in reach', async ({ page, server, signIn }) => {
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await page.getByRole('button', { name: 'Server settings' }).first().click();
  const [ada] = [...server.world.users.values()].filter(({ userName }) => userName === 'ada');
  const ben = await server.openHub('ben');
  // ben needs no page for this: his hub connection sends the invitation.
  await ben.invoke('InviteToVoice', channelNamed(server, 'Late night').id, ada?.id);
  await expect(page.getByLabel('Voice invite')).toBeVisible();
  // A trial does all the checks before a click, among them that nothing else would receive it, but
  // does not click. The short timeout makes a covered button fail soon.
  await page.getByRole('button', { name: 'Save changes' }).click({ trial: true, timeout: 5000 });
});

test('an invite code that is long in coming leaves the answers to a call in reach', async ({
  page,
  server,
  signIn,
}) => {
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await page.getByRole('button', { name: 'Server settings' }).first().click();
  await page.getByRole('button', { name: 'Invites' }).click();
  // `answer` gets an empty function first because TypeScript does not see that the promise runs
  // its callback at once and puts `resolve` here.
  let answer = () => {};
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/invites', async (route) => {
    // Holds the request until `answer()` is called, so the code cannot arrive before the call
    // rings.
    await answered;
    await route.continue();
  });
  await page.getByRole('button', { name: 'Create invite code' }).click();

  const ben = await server.openHub('ben');
  const adaId = [...server.world.users.values()].find(({ userName }) => userName === 'ada')?.id;
  // A call belongs to a conversation, so ben opens one with ada first and starts the call with its
  // id.
  const { id } = (await server.call('ben', 'POST', '/api/dms', { userId: adaId })) as Conversation;
  await ben.invoke('StartCall', id, false);
  const decline = page.getByRole('button', { name: 'Decline' });
  await expect(decline).toBeVisible();
  const code = page.waitForResponse('**/invites');
  answer();
  // `finished()` waits for the whole body, not just the headers. From here on the page has the
  // code, and its dialog must not keep "Decline" from being pressed.
  await (await code).finished();
  await decline.click();
  await expect(page.getByRole('dialog', { name: 'Invite code' })).toContainText(/\w{4}-\w{4}-\w{4}/);
});
