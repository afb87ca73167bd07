/*
 * Checks where the keyboard focus goes when a control saves, fails, deletes or closes something.
 * The tests press controls with Enter through a small helper, hold some requests back for 300 ms
 * so that the waiting state really occurs, and then look at the focused element. After a deletion
 * the old control is gone, so another helper asks whether the focus lies within the surrounding
 * region and stays there on Tab. The last test keeps one half-written message going through a
 * series of presses, whose order matters because later ones use what earlier ones made.
 */
import type { Locator, Page } from '@playwright/test';
import { openChannel, pressChannel } from './support/channels';
import { expect, test } from './support/test';

/**
 * The exact match keeps "Mute" apart from "Unmute" and "Remove" apart from "Remove title". With a
 * regular expression Playwright ignores the option, and the pattern alone decides.
 */
const button = (at: Page | Locator, name: string | RegExp) => at.getByRole('button', { name, exact: true });

/** Presses a control by keyboard, while the server takes its time. */
async function press(control: Locator) {
  await control.focus();
  await control.press('Enter');
}

/** What has the focus, and what the next Tab leads to, lie within it. */
async function expectFocusIn(page: Page, place: Locator) {
  // An element contains itself, so focus on the place as a whole counts too. If the focus is lost,
  // the active element is the body, which lies outside the place, and the answer is false.
  const holds = () => place.evaluate((element) => element.contains(document.activeElement));
  // The first look is repeated until it holds, since the focus may move a moment after the
  // deletion shows. The look after Tab is taken once, as the key has moved the focus by then.
  await expect.poll(holds).toBe(true);
  await page.keyboard.press('Tab');
  expect(await holds()).toBe(true);
}

test('a button that saves keeps the focus, even if nothing is left to save', async ({ page, signIn }) => {
  await page.route('**/api/me', async (route) => {
    // Saving requests wait 300 ms and all others go on at once. Without the pause the answer could
    // come before the control has been in its waiting state, which is where a focus is easily
    // lost.
    if (route.request().method() === 'PATCH') await new Promise((resolve) => setTimeout(resolve, 300));
    await route.continue();
  });
  await signIn(page, 'ada');
  await press(button(page, 'User Settings'));
  const settings = page.getByRole('dialog', { name: 'User Settings' });

  await button(settings, 'Activity').click();
  const sharing = settings.getByRole('switch').first();
  // The switch may start either way, so its state is read first and the opposite expected: "true"
  // must become "false", and anything else "true".
  const was = await sharing.getAttribute('aria-checked');
  await press(sharing);
  await expect(sharing).toHaveAttribute('aria-checked', was === 'true' ? 'false' : 'true');
  await expect(sharing).toBeFocused();

  await button(settings, 'Profile').click();
  await settings.getByLabel('Display name').fill('Ada the Calm');
  // The pattern leaves the end of the label open, so the locator still finds the button if its
  // text changes while saving. Locators look the element up anew at each use.
  const save = settings.getByRole('button', { name: /^Sav/ });
  await press(save);
  await expect(settings.getByText('Your profile is up to date')).toBeVisible();
  // Both must hold for the same button. Playwright also counts aria-disabled as disabled, and a
  // button marked that way can keep the focus.
  await expect(save).toBeDisabled();
  await expect(save).toBeFocused();
});

test('a field gets the focus back after a save that failed', async ({ page, signIn }) => {
  // The answer does not depend on the method: any request whose address ends this way fails with a
  // 500 after 300 ms, reading included.
  await page.route('**/table/rows', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 300));
    await route.fulfill({ status: 500, json: {} });
  });
  await signIn(page, 'ada');
  await openChannel(page, 'watchlist');
  await press(button(page, 'Add entry'));
  const title = page.getByRole('dialog').getByLabel('Title');
  await title.fill('Kites over Gravel Bay');
  // requestSubmit runs the form's validation and submit event as a button would, but leaves the
  // focus in the field. A field without a form would submit nothing, and the wait for the alert
  // would fail.
  await title.evaluate((field: HTMLTextAreaElement) => field.form?.requestSubmit());
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(title).toBeFocused();
});

test('what stood around something deleted takes over its focus', async ({ page, server, signIn }) => {
  await server.call('ada', 'POST', '/api/suggestions', { title: 'Shorter queues', body: '', images: [] });
  const { id } = (await server.call('ada', 'POST', '/api/watch/collections', {
    name: 'After dark',
    description: '',
    shared: false,
  })) as { id: string };
  // Two entries are needed: one is removed below, and the one that remains gives the focus
  // somewhere to go and makes the count of "Remove" buttons 1.
  for (const title of ['Cove', 'Harbour']) {
    await server.call('ada', 'POST', `/api/watch/collections/${id}/entries`, { kind: 'movie', title });
  }
  await signIn(page, 'ada');
  await press(button(page, /^Suggestions and roadmap/));
  const board = page.getByRole('dialog', { name: 'Ideas' });
  await press(board.getByRole('button', { name: 'Open Shorter queues' }));
  await press(button(page.getByRole('dialog', { name: 'Shorter queues' }), 'Delete'));
  await press(button(page.getByRole('alertdialog'), 'Delete'));
  // The focus is looked at once the idea has gone from the board. Earlier, it could still be in a
  // dialog that is about to close.
  await expect(board.getByText('Shorter queues')).toHaveCount(0);
  await expectFocusIn(page, board);
  await page.keyboard.press('Escape');

  await page.getByRole('button', { name: 'Watch' }).first().click();
  const next = page.getByRole('article', { name: 'Continue watching' });
  await expect(next.getByRole('heading')).toHaveText('Eleven Doors');
  // The card stays and its content moves on to the next title. The button is found by the same
  // name before and after, so the focus has to survive the change from one heading to the other.
  await press(button(next, 'Mark watched'));
  await expect(next.getByRole('heading')).toHaveText('Neon Laundry');
  await expect(button(next, 'Mark watched')).toBeFocused();
  await page.getByRole('radio', { name: 'My collections' }).click();
  await page.getByRole('button', { name: /After dark.*Explore collection/ }).click();
  await press(button(page, 'Remove').first());
  await press(button(page, 'Remove title'));
  // Of two buttons one is left, which shows that the removal is done before the focus is examined.
  await expect(button(page, 'Remove')).toHaveCount(1);
  await expectFocusIn(page, page.getByRole('main'));
});

test('whoever presses something in the middle of a sentence writes on', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await pressChannel(page, 'Living room');
  const dock = page.getByRole('region', { name: 'Voice', exact: true });
  await expect(dock).toContainText('Voice Connected');
  await openChannel(page, 'general');
  const field = page.getByRole('textbox', { name: 'Message #general' });
  const chat = page.getByRole('region', { name: 'Messages in #general' });
  const poll = chat.getByRole('region', { name: 'Poll: Supper?' });
  const message = chat.getByRole('article').filter({ hasText: 'who brings the soup' });

  // Object.entries returns these keys in the order written, and the order counts: the camera has
  // to be started before it can be stopped, and the vote needs the poll posted just before it.
  const presses: Record<string, () => Promise<unknown>> = {
    'a microphone that is muted': () => button(page, 'Mute').click(),
    'a popover that is left for another button': async () => {
      await dock.getByRole('button', { name: /^Connection/ }).click();
      // Not its button, which the next space would press.
      await expect(page.getByRole('dialog', { name: 'Connection details' })).toBeFocused();
      await button(page, 'Deafen').click();
    },
    'a camera that is started': () => dock.getByRole('button', { name: /^Start camera/ }).click(),
    'a camera that is stopped': () => dock.getByRole('button', { name: /^Stop camera/ }).click(),
    'a poll that is posted': async () => {
      await button(page, 'Create a poll').click();
      const dialog = page.getByRole('dialog', { name: 'Create a poll' });
      await dialog.getByLabel('Question').fill('Supper?');
      await dialog.getByLabel('Option 1').fill('Soup');
      await dialog.getByLabel('Option 2').fill('Toast');
      // The label is clicked rather than the switch. The switch must turn on while "Option 2",
      // filled last, keeps the focus.
      await dialog.getByText('Anyone can add options').click();
      await expect(dialog.getByRole('switch')).toBeChecked();
      await expect(dialog.getByLabel('Option 2')).toBeFocused();
      await dialog.getByRole('button', { name: 'Create poll' }).click();
      await expect(dialog).toHaveCount(0);
    },
    'a vote': () => poll.getByRole('button', { name: /Soup/ }).click(),
    'a reaction': async () => {
      await message.hover();
      await message.getByRole('button', { name: 'React 👍' }).click();
    },
    'a menu that is closed': async () => {
      await message.hover();
      await message.getByRole('button', { name: 'More' }).click();
      await expect(page.getByRole('menu')).toBeVisible();
      await page.keyboard.press('Escape');
    },
    'the emoji picker, and Escape': async () => {
      await button(page, 'Emoji, GIFs & stickers').click();
      await expect(page.getByRole('dialog')).toBeVisible();
      await page.keyboard.press('Escape');
    },
    'a reply that is none after all': async () => {
      await message.hover();
      await message.getByRole('button', { name: 'Reply' }).click();
      await button(page, 'Cancel reply').click();
    },
  };
  // Sending with Enter gives the later steps their message and leaves the field empty, so the text
  // counted below starts from nothing.
  await field.fill('who brings the soup');
  await page.keyboard.press('Enter');
  await expect(message).toBeVisible();
  let written = '';
  // Inside the loop, "press" is the entry's own function and hides the helper of that name. The
  // entry's name goes along with the expectations, so a failure tells which press took the focus
  // away.
  for (const [name, press] of Object.entries(presses)) {
    await press();
    await expect(field, name).toBeFocused();
    // The text begins with a space because a space presses a focused button, so a misplaced focus
    // does visible harm. The text adds up: " so on" after the first round, " so on so on" after
    // the second.
    await page.keyboard.type(' so on');
    written += ' so on';
    await expect(field, name).toHaveValue(written);
  }
  // These states would have been toggled by a stray space: the microphone is still muted, the
  // camera still off and the vote still given.
  await expect(button(page, 'Unmute')).toBeVisible();
  await expect(dock.getByRole('button', { name: /^Start camera/ })).toBeVisible();
  await expect(poll.getByRole('button', { name: /Soup/ })).toHaveAttribute('aria-pressed', 'true');
});
