/*
 * Follows the Watch section through the visible page, first with answers that cannot be drawn and
 * then along one long path between two people. That path is a chain: Ada finds a series, saves it
 * to a new collection, tracks episodes and shares a link, which Ben saves from the channel and
 * then sees fail once she revokes it. Routes set up for a moment make single requests fail and are
 * lifted before the same action is tried again.
 */
import { openChannel } from './support/channels';
import { expect, test } from './support/test';

test('an answer that cannot be drawn stays the matter of the panel that asked for it', async ({
  page,
  signIn,
}) => {
  await signIn(page, 'ada');
  // The request succeeds with valid JSON of the wrong shape, so it is the drawing that fails and
  // not the loading.
  await page.route('**/api/watch/library', (route) => route.fulfill({ json: {} }));
  await page.getByRole('button', { name: 'Watch', exact: true }).first().click();
  const main = page.getByRole('main');
  await expect(main.getByText('Something went wrong here')).toBeVisible();
  // Has to be lifted before trying again, or the second attempt would get the same unusable
  // answer.
  await page.unroute('**/api/watch/library');
  await main.getByRole('button', { name: 'Try again' }).click();

  // The same of a window, which can be closed.
  await page.route('**/api/watch/collections', (route) => route.fulfill({ json: {} }));
  await main.getByLabel('Watch type').selectOption('TV shows');
  await main.getByLabel('Search movies and TV').fill('night gard');
  await main.getByRole('button', { name: /The Night Gardeners/ }).click();
  const note = page.getByRole('alert').filter({ hasText: 'Something went wrong here' });
  await note.getByRole('button', { name: 'Close' }).click();
  await expect(note).toBeHidden();
  // Names match in part, so this rules out every heading that contains these words. The failure
  // must not have spread from the window to the whole page.
  await expect(page.getByRole('heading', { name: 'Something went wrong' })).toBeHidden();
});

test('a series is found, followed and shared, and its collection is lost with the link', async ({
  page,
  browser,
  baseURL,
  signIn,
}) => {
  // Trailers and logos come from elsewhere.
  await page.route(/youtube|themoviedb/, (route) => route.abort());
  await signIn(page, 'ada');
  await page.getByRole('button', { name: 'Watch', exact: true }).first().click();
  await page.getByLabel('Search movies and TV').fill('night gard');
  // The search starts out with another type than TV shows, so the series is reached through the
  // offer to switch.
  await page.getByRole('button', { name: 'Search TV shows instead' }).click();
  await page.getByRole('button', { name: /The Night Gardeners/ }).click();

  const title = page.getByRole('dialog', { name: 'The Night Gardeners' });
  await title.getByLabel('Save to collection').selectOption('Create a new collection');
  await title.getByLabel('New collection name').fill('After dark');
  await title.getByRole('button', { name: 'Track episodes' }).click();

  const tracker = page.getByRole('dialog', { name: 'Track: The Night Gardeners' });
  const first = tracker.getByRole('button', { name: /^S1 E1:/ });
  // Each single star stands for one part of the path, so this matches an entry within any
  // collection but not the list of collections.
  const refused = '**/api/watch/collections/*/entries/*';
  await page.route(refused, (route) => route.fulfill({ status: 500, json: {} }));
  await first.click();
  // The ratio of 1 asks for the whole message within view. An alert scrolled partly out of sight
  // would not tell Ada that saving failed.
  await expect(tracker.getByRole('alert')).toBeInViewport({ ratio: 1 });
  await page.unroute(refused);
  await first.click();
  await expect(tracker.getByText('Progress saved.')).toBeVisible();
  // The focus must survive the saving, so that somebody using the keyboard does not lose their
  // place among the episodes.
  await expect(first).toBeFocused();
  await tracker.getByRole('button', { name: 'Mark next watched: E2' }).click();
  // E1 was marked by the press that went through and E2 by this one, which makes 2. The refused
  // press must not have been counted.
  await expect(tracker.getByText('2 / 8 watched in Season 1')).toBeVisible();
  await expect(tracker.getByText('Progress saved.')).toBeVisible();
  // What was typed is not lost by mistake.
  await tracker.getByLabel('Private notes').fill('The rake!');
  await page.keyboard.press('Escape');
  // Still there to be pressed after Escape, which shows that the unsaved note kept the window
  // open.
  await tracker.getByRole('button', { name: 'Save progress' }).click();
  await expect(title.getByText('In your collections: After dark')).toBeVisible();
  await title.getByRole('button', { name: 'Close Watch' }).click();

  await page.getByRole('radio', { name: 'My collections' }).click();
  await page.getByRole('button', { name: /After dark.*Explore collection/ }).click();
  await page.getByRole('button', { name: 'Enable shared link' }).click();
  const question = page.getByRole('dialog', { name: 'Share this collection?' });
  // The button has the same name as the one that raised the question, so it is looked up inside
  // the dialog.
  await question.getByRole('button', { name: 'Enable shared link' }).click();
  await page.getByRole('button', { name: 'Share collection' }).click();
  const share = page.getByRole('dialog', { name: 'Share Watch' });
  await share.getByRole('button', { name: /general.*Sunday Society/ }).click();
  await share.getByRole('button', { name: /^Send/ }).click();
  await expect(share).toBeHidden();

  // A page opened from the browser has its own context, so Ben can be signed in while Ada stays so
  // in hers.
  const other = await browser.newPage({ baseURL });
  await signIn(other, 'ben');
  await openChannel(other, 'general');
  await other.getByRole('button', { name: /After dark.*Browse collection/ }).click();
  const shared = other.getByRole('dialog', { name: 'After dark' });
  // The same two episodes that Ada marked, now seen through the shared link.
  await expect(shared.getByText('2 episodes tracked')).toBeVisible();
  await shared.getByRole('button', { name: 'Save collection' }).click();
  await expect(shared.getByText('Saved to Watch → Saved.', { exact: false })).toBeVisible();
  await shared.getByRole('button', { name: 'Close Watch' }).click();
  await other.getByRole('button', { name: 'Watch', exact: true }).first().click();
  await other.getByRole('radio', { name: 'Saved' }).click();
  const saved = other.getByRole('article', { name: 'After dark' });
  // Checked before the revoking, so that the button being disabled later can be put down to the
  // lost link.
  await expect(saved.getByRole('button', { name: 'Open collection' })).toBeEnabled();

  await page.getByRole('button', { name: 'Revoke shared link' }).click();
  // Ben's page is neither reloaded nor touched; the news has to reach his saved collection by
  // itself.
  await expect(saved.getByText('Link unavailable')).toBeVisible();
  await expect(saved.getByRole('button', { name: 'Open collection' })).toBeDisabled();
});
