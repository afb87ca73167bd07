/*
 * Follows one idea from posting to deletion on the boards of two people at once. Ben posts it, and
 * Ada votes, moves it, adds a note and deletes it. After a step by one of them, the other's open
 * board or dialog is expected to change by itself. The steps build on each other: the drag to
 * another column is what takes away Ben's right to delete.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/test';

const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

async function openBoard(page: Page) {
  await page.getByRole('button', { name: /^Suggestions and roadmap/ }).click();
  // This returns a locator without waiting. The dialog is looked for when a test first uses it.
  return page.getByRole('dialog', { name: 'Ideas' });
}

test('an idea is posted with a picture, voted for, moved along and removed', async ({
  page: ada,
  browser,
  signIn,
}) => {
  // A page made straight from the browser has a context of its own, so both people stay signed in
  // side by side.
  const ben = await browser.newPage();
  await signIn(ada, 'ada');
  await signIn(ben, 'ben');
  const board = await openBoard(ada);
  const boardOfBen = await openBoard(ben);

  await boardOfBen.getByRole('button', { name: 'New idea' }).click();
  // Both files hold the same bytes and differ in name and type. The GIF is refused by name in an
  // alert, while the other is attached in spite of its extension in capitals: one bad file does
  // not hold up the rest.
  await boardOfBen.locator('input[type=file]').setInputFiles([
    { name: 'cat.gif', mimeType: 'image/gif', buffer: PIXEL },
    { name: 'photo.PNG', mimeType: 'image/png', buffer: PIXEL },
  ]);
  await expect(boardOfBen.getByAltText('Attached image 1')).toBeVisible();
  await expect(boardOfBen.getByRole('alert')).toContainText('cat.gif: choose a JPEG, PNG or WebP image');
  await boardOfBen.getByLabel('Suggestion title').fill('Longer evenings');
  // Enter in the title field posts the idea, so no button is pressed here.
  await ben.keyboard.press('Enter');

  const suggested = board.getByRole('region', { name: 'Suggested' });
  await suggested.getByRole('button', { name: 'Upvote Longer evenings' }).click();
  const voted = board.getByRole('button', { name: 'Remove your upvote from Longer evenings' });
  await expect(voted).toHaveText('2');
  // Ben's button already offers to remove a vote, so his idea carries his own. With Ada's that
  // makes 2, on both boards.
  await expect(boardOfBen.getByRole('button', { name: /upvote from Longer evenings/ })).toHaveText('2');

  const planned = board.getByRole('region', { name: 'Planned' });
  await suggested.getByRole('article').filter({ hasText: 'Longer evenings' }).dragTo(planned);
  await expect(planned.getByRole('button', { name: 'Open Longer evenings' })).toBeVisible();
  const plannedOfBen = boardOfBen.getByRole('region', { name: 'Planned' });
  await plannedOfBen.getByRole('button', { name: 'Open Longer evenings' }).click();
  // It belongs to everyone now.
  const detailOfBen = ben.getByRole('dialog', { name: 'Longer evenings' });
  await expect(detailOfBen.getByRole('button', { name: 'Delete' })).toBeHidden();
  await expect(detailOfBen.getByRole('button', { name: 'View image 1 of 1' })).toBeVisible();

  await board.getByRole('button', { name: 'Open Longer evenings' }).click();
  const detail = ada.getByRole('dialog', { name: 'Longer evenings' });
  await detail.getByLabel('Status note').fill('After the solstice.');
  await detail.getByRole('button', { name: 'Save' }).click();
  // Ben's dialog was open before the note was saved, so the note has to reach it there.
  await expect(detailOfBen.getByText('After the solstice.')).toBeVisible();

  await detail.getByRole('button', { name: 'Delete' }).click();
  const question = ada.getByRole('alertdialog');
  // The harmless answer has the focus, so an Enter pressed too soon deletes nothing.
  await expect(question.getByRole('button', { name: 'Keep it' })).toBeFocused();
  // Only the topmost layer hears the key.
  await ada.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await expect(detail).toBeVisible();
  await detail.getByRole('button', { name: 'Delete' }).click();
  await question.getByRole('button', { name: 'Delete' }).click();
  await expect(detail).toBeHidden();
  // Ben's dialog closes as well, since its idea no longer exists. The board beneath it has to
  // stay.
  await expect(detailOfBen).toBeHidden();
  await expect(boardOfBen).toBeVisible();
});
