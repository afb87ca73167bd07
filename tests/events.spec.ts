/*
 * Takes server events from planning to their end, with one person acting and another's page
 * showing the effect. The main test keeps both event lists open and passes through the wizard, the
 * shared link, interest, start and finish. Refusals are staged by answering the request to end an
 * event with an error, and the message has to appear where the person is looking. The other tests
 * begin with events that the server already has.
 */
import type { Page } from '@playwright/test';
import { openChannel, openServer } from './support/channels';
import { expect, test } from './support/test';

/**
 * Goes by way of a channel, because the button belongs to the server's view. The dialog is
 * returned as a locator that is looked up afresh on each use, so it still works after the list was
 * closed and opened again.
 */
async function openEvents(page: Page) {
  await openChannel(page, 'general');
  await page.getByTitle('Events', { exact: true }).click();
  return page.getByRole('dialog', { name: 'Events' });
}

test('an event is planned by one, wanted by another, goes live and comes round again', async ({
  page: ada,
  browser,
  server,
  signIn,
}) => {
  const ben = await browser.newPage();
  await signIn(ada, 'ada');
  await signIn(ben, 'ben');
  const list = await openEvents(ada);
  const listOfBen = await openEvents(ben);

  await list.getByRole('button', { name: 'Create Event' }).click();
  const wizard = ada.getByRole('dialog', { name: 'Create event' });
  await wizard.getByText('Table one').click();
  await wizard.getByRole('button', { name: 'Next' }).click();
  // The topic is still empty, so this press must stay on the step and explain itself.
  await wizard.getByRole('button', { name: 'Next' }).click();
  await expect(wizard.getByRole('alert')).toHaveText('Give your event a name.');
  await wizard.getByLabel('Event Topic').fill('Soup night');
  await wizard.getByLabel('Event Frequency').selectOption('Weekly');
  // The picture's own window closes just as the upload begins, and what has the focus then gets the next key.
  const cover = wizard.getByRole('button', { name: /^Upload/ });
  await cover.focus();
  await wizard.locator('input[type=file]').setInputFiles('public/icon-192.png');
  // Pressed by key, since a click would hide where the focus goes when the window closes. It has
  // to return to the button, whose name has changed by then.
  await ada.getByRole('button', { name: 'Apply' }).press('Enter');
  await expect(wizard.getByRole('button', { name: 'Change Cover Image' })).toBeFocused();
  // What was typed is not lost by a key, nor by a notification of another event.
  await ada.keyboard.press('Escape');
  // Any event that exists already will do, and the first is taken. The default merely satisfies
  // the types should there be none.
  const [{ id: eventId, serverId } = { id: '', serverId: '' }] = server.world.events.values();
  await ada.evaluate((detail) => window.dispatchEvent(new CustomEvent('velmora:push-nav', { detail })), {
    type: 'events',
    serverId,
    eventId,
  });
  // The question must still be answerable after both the key and the notification, and this answer
  // keeps the topic and the cover for the steps below.
  await ada.getByRole('button', { name: 'Keep editing' }).click();
  await wizard.getByLabel('Start Date').fill('2020-01-01');
  await wizard.getByRole('button', { name: 'Next' }).click();
  await wizard.getByRole('button', { name: 'Create Event' }).click();
  await expect(wizard.getByRole('alert')).toHaveText('Cannot schedule event in the past.');
  await wizard.getByRole('button', { name: 'Back' }).click();
  const tomorrow = new Date(Date.now() + 24 * 60 * 60_000);
  // The Swedish format happens to be the one a date field takes, such as 2031-03-05, and it is the
  // local day. An ISO string would give the day in UTC, which can be another one.
  await wizard.getByLabel('Start Date').fill(tomorrow.toLocaleDateString('sv'));
  await wizard.getByRole('button', { name: 'Next' }).click();
  await wizard.getByRole('button', { name: 'Create Event' }).click();
  const link = ada.getByLabel('Event link');
  await expect(link).toHaveValue(/\/events\/[\w-]+$/);
  await ben.goto(await link.inputValue());
  const linked = ben.getByRole('dialog', { name: 'Soup night' });
  await expect(linked).toContainText('Every ');
  await linked.getByText('1 Interested').click();
  await linked.getByRole('button', { name: 'Close' }).click();
  await ada.keyboard.press('Escape');

  const soup = listOfBen.getByRole('article', { name: 'Soup night' });
  await soup.getByRole('button', { name: 'Interested' }).click();
  await expect(soup.getByRole('button', { name: 'Interested' })).toHaveAttribute('aria-pressed', 'true');
  // Showing interest from the list must not open the event as well.
  await expect(soup.getByRole('button', { name: 'Details' })).toBeHidden();

  await list.getByRole('button', { name: 'Soup night' }).click();
  const detail = ada.getByRole('dialog', { name: 'Soup night' });
  // The link showed one person interested before Ben pressed anything; he makes it two.
  await expect(detail).toContainText('2 people are interested');
  await detail.getByRole('button', { name: 'Start' }).click();
  await ada.getByRole('button', { name: 'Start Event' }).click();
  await expect(ada.getByRole('heading', { name: 'Table one' })).toBeVisible();

  await expect(ben.getByText('Soup night is live now')).toBeVisible();
  await expect(soup).toContainText('Live Now');
  await openEvents(ada);
  await list.getByRole('button', { name: 'Soup night' }).click();
  // A refusal is said where the person acted.
  await ada.route('**/end', (route) => route.fulfill({ status: 500, json: { error: 'Not now.' } }), {
    times: 1,
  });
  await detail.getByRole('button', { name: 'End Event' }).click();
  await expect(detail.getByRole('alert')).toHaveText('Not now.');
  await detail.getByRole('button', { name: 'End Event' }).click();
  await expect(detail).toBeHidden();
  await expect(soup).toBeVisible();
  await expect(soup).not.toContainText('Live Now');
  // The event is weekly, so ending it leaves it in the list for the next time, with Ben's interest
  // kept.
  await expect(soup.getByRole('button', { name: 'Interested' })).toHaveAttribute('aria-pressed', 'true');
});

test('whoever runs a live event may end it while leaving, and leaves in any case', async ({
  page,
  signIn,
}) => {
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  const channels = page.getByRole('navigation', { name: 'Channels' });
  await channels.getByRole('button', { name: 'Late night' }).first().click();
  const controls = page.getByRole('toolbar', { name: 'Voice controls' });
  // Leaving asks first. Cancelling must keep the call, which the controls still on screen show.
  await controls.getByRole('button', { name: /Leave|Disconnect/ }).click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(controls).toBeVisible();

  // From Home as well.
  await page.getByRole('button', { name: /^Friends & Direct Messages/ }).click();
  await page.getByTitle(/^Disconnect/).click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await openServer(page);

  // With no limit on the number of times, this refuses each attempt to end the event for the rest
  // of the test.
  await page.route('**/end', (route) => route.fulfill({ status: 500, json: { error: 'Not now.' } }));
  await controls.getByRole('button', { name: /Leave|Disconnect/ }).click();
  await page.getByRole('button', { name: 'End Event & Leave' }).click();
  await expect(page.getByRole('alert')).toContainText('still live. Not now.');
  await page.getByRole('button', { name: 'Done' }).click();
  // The event could not be ended, yet the person is out of the call and back in the channel.
  await expect(page.getByRole('region', { name: 'Messages in #general' })).toBeVisible();
});

test('what an event is about can be read on a phone held sideways', async ({ page, signIn }) => {
  await signIn(page, 'ben');
  const list = await openEvents(page);
  // Turned only once the list is open, so that getting there doesn't depend on the low window.
  await page.setViewportSize({ width: 740, height: 360 });
  await list.getByRole('button', { name: 'Book swap' }).click();
  const detail = page.getByRole('dialog', { name: 'Book swap' });
  // The text must be in view as a whole without the test scrolling to it.
  await expect(detail.getByText('Living room')).toBeInViewport({ ratio: 1 });
});
