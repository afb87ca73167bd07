import type { Page } from '@playwright/test';
import { openChannel } from './support/channels';
import { expect, test } from './support/test';

const entry = (page: Page, title: string) => page.getByRole('row', { name: title });

test('two people edit one table at once', async ({ page: ada, browser, signIn, server }) => {
  const ben = await browser.newPage();
  for (const [page, name] of [
    [ada, 'ada'],
    [ben, 'ben'],
  ] as const) {
    await signIn(page, name);
    await openChannel(page, 'watchlist');
    await expect(page.getByText('9 / 100 entries')).toBeVisible();
  }

  await ben.getByRole('button', { name: 'Add entry' }).click();
  const editor = ben.getByRole('dialog');
  await expect(editor.getByLabel('Title')).toBeFocused();
  await ben.keyboard.type('Kites over Gravel Bay');
  // Enter begins another line, and the first one stays in sight.
  await ben.keyboard.press('Enter');
  await expect.poll(() => editor.getByLabel('Title').evaluate((field) => field.scrollTop)).toBe(0);
  await editor.getByLabel('Status').selectOption('Watching');
  await editor.getByLabel('Rating').selectOption('4');
  await editor.getByRole('button', { name: 'Save entry' }).click();
  await expect(editor).toBeHidden();
  const kites = entry(ada, 'Kites over Gravel Bay');
  await expect(kites.getByRole('img', { name: '4 out of 5' })).toBeVisible();
  await expect(ada.getByText('10 / 100 entries')).toBeVisible();

  await kites.getByRole('button', { name: 'Add reaction' }).click();
  await ada.getByRole('dialog').getByRole('button', { name: '🎉' }).first().click();
  const chip = entry(ben, 'Kites over').getByRole('button', { name: '🎉, 1 reactions' });
  await expect(chip).toHaveAttribute('title', 'Ada');

  // Ben begins an edit; Ada finishes one of the same entry first.
  await entry(ben, 'Kites over').getByRole('button', { name: 'Edit entry' }).click();
  await editor.getByLabel('Notes').fill('Bring goggles');
  await kites.getByRole('button', { name: 'Edit entry' }).click();
  await ada.getByLabel('Notes').fill('Windy');
  await ada.getByRole('button', { name: 'Save entry' }).click();
  await expect(editor.getByRole('alert')).toContainText('This entry or its columns changed.');
  await expect(editor.getByRole('button', { name: 'Save entry' })).toBeDisabled();
  // What he has typed is not lost to a stray key.
  await ben.keyboard.press('Escape');
  await editor.getByRole('button', { name: 'Cancel' }).click();
  await expect(editor).toBeHidden();
  await expect(entry(ben, 'Kites over')).toContainText('Windy');
  // What only he had is shown to him once more, and nothing to her, who could save.
  const words = /^You were writing:/;
  await expect(ben.getByText(words)).toContainText('Notes: Bring goggles');
  await expect(ada.getByText(words)).toHaveCount(0);

  await entry(ben, 'Kites over').getByRole('button', { name: 'Delete entry' }).click();
  await expect(editor).toContainText('Kites over');
  await editor.getByRole('button', { name: 'Delete entry' }).click();
  await expect(kites).toBeHidden();

  // A manager makes it a chat again: nobody has to open the channel anew.
  const setTable = (enabled: boolean) => {
    const [record] = [...server.world.channelTables.values()];
    return server.call('ada', 'PUT', `/api/channels/${record?.id}/table/`, { ...record, enabled });
  };
  await ben.getByRole('searchbox', { name: 'Search entries' }).click();
  await ben.keyboard.type('Lant');
  await setTable(false);
  const message = ben.getByPlaceholder('Message #watchlist');
  await expect(message).toBeVisible();
  // What somebody was writing in the table is not posted.
  await ben.keyboard.type('erns');
  await expect(message).toHaveValue('');

  // Nor is an entry lost that is half written.
  await setTable(true);
  await ben.getByRole('button', { name: 'Add entry' }).click();
  await ben.keyboard.type('Half an ent');
  await setTable(false);
  await expect(editor.getByRole('alert')).toBeVisible();
  await ben.keyboard.type('ry');
  await expect(editor.getByLabel('Title')).toHaveValue('Half an entry');
  await editor.getByRole('button', { name: 'Cancel' }).click();
  await expect(message).toHaveValue('');

  // Nobody writes on into a chat that has become a table, even when the table cannot be loaded.
  await ben.route('**/table/', (route) => route.fulfill({ status: 500, json: { error: 'Not now.' } }));
  await setTable(true);
  await expect(ben.getByText('Not now.')).toBeVisible();
  await expect(message).toBeHidden();
  await ben.unroute('**/table/');
  await ben.getByRole('button', { name: 'Retry' }).click();
  await expect(ben.getByText('9 / 100 entries')).toBeVisible();
});

test('a laptop shows the buttons of every entry beside the list of people', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await openChannel(page, 'watchlist');
  for (const width of [1366, 1280]) {
    await page.setViewportSize({ width, height: 768 });
    for (const name of ['Edit entry', 'Delete entry'])
      await expect(entry(page, 'Broth').getByRole('button', { name })).toBeInViewport({ ratio: 1 });
  }
});
