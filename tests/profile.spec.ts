/*
 * Drives two stories about Ada and her friend Ben through the browser. In the first, Ada leaves a
 * note on Ben's profile card, calls him, and follows a game he reports over a hub connection, both
 * in the activity panel and on the card. In the second, Ben has no page at all, just a hub
 * connection, and the notice about his game goes away once Ada joins voice. Steps build on earlier
 * ones, so their order matters.
 */
import { expect, test } from './support/test';

test('friends leave notes, see what is played, and call each other from a profile', async ({
  page: ada,
  browser,
  server,
  signIn,
}) => {
  // Ben gets a context of his own, so his session stays apart from Ada's and both can be signed in
  // at once.
  const ben = await (await browser.newContext({ baseURL: server.url })).newPage();
  await signIn(ada, 'ada');
  await signIn(ben, 'ben');

  await ada.getByRole('button', { name: 'Profile of Ben', exact: true }).first().click();
  // A locator is looked up anew at each use, so this one and those built on it still work after
  // the card has closed and opened again.
  const card = ada.getByRole('dialog', { name: 'Profile of Ben', exact: true });
  await card.getByLabel('Sticky note text').fill('Race you to the lake');
  const mint = card.getByRole('button', { name: 'mint note' });
  // What is pressed as the card grows by a late answer was meant for something else, and goes nowhere.
  const grown = () => ada.waitForTimeout(600);
  await grown();
  await mint.click();
  // The card closes at any press beside it; the words and their colour wait for the next one.
  await ada.keyboard.press('Escape');
  await expect(card).toBeHidden();
  await ada.getByRole('button', { name: 'Profile of Ben', exact: true }).first().click();
  await expect(card.getByLabel('Sticky note text')).toHaveValue('Race you to the lake');
  await expect(mint).toHaveAttribute('aria-pressed', 'true');
  await card.getByRole('button', { name: 'Stick it' }).click();
  await expect(card.getByRole('listitem').filter({ hasText: 'Race you to the lake' })).toContainText('Ada');
  await grown();

  // A call that cannot begin says so and leaves the profile open.
  await ada.route('**/api/dms', (route) => route.abort());
  await card.getByTitle('Start voice call').click();
  await expect(card.getByRole('alert')).toHaveText('Could not open the conversation.');
  await ada.unroute('**/api/dms');
  await grown();
  await card.getByTitle('Start voice call').click();
  await ben.getByRole('dialog', { name: 'Ada is calling' }).getByRole('button', { name: 'Decline' }).click();
  await expect(card).toBeHidden();

  // Live in the panel at once, then in the person's own history.
  await ada.getByRole('button', { name: 'Show activity' }).click();
  const panel = ada.getByRole('complementary', { name: "Friends' activity" });
  await expect(panel).toContainText('1 live right now');
  // This is a second connection for Ben beside his open page. The game it reports must raise the
  // panel's count from 1 to 2.
  const hub = await server.openHub('ben');
  await hub.invoke('SetActivity', 'Loop 7');
  await expect(panel.getByRole('button', { name: /Ben Playing Loop 7/ })).toContainText('Playing now');
  await expect(panel).toContainText('2 live right now');
  await panel.getByRole('radio', { name: /Watched/ }).click();
  await expect(panel).not.toContainText('Loop 7');
  await ada.getByRole('button', { name: 'Profile of Ben', exact: true }).first().click();
  await card.getByRole('tab', { name: 'Activity' }).click();
  await expect(card.getByTitle('About Loop 7').last()).toContainText('Last played Just now');
  await hub.stop();
});

test('a friend who starts a game one plays too can be joined where they talk', async ({
  page: ada,
  server,
  signIn,
}) => {
  await signIn(ada, 'ada');
  await expect(ada.getByRole('button', { name: 'Profile of Ben', exact: true }).first()).toBeVisible();
  const room = [...server.world.channels.values()].find(({ name }) => name === 'Living room');
  // The connection stays open until the end of the test, so Ben is still in the room when Ada
  // joins.
  const ben = await server.openHub('ben');
  await ben.invoke('JoinVoice', room?.id);
  await ben.invoke('SetActivity', 'Corner Kart');
  await expect(ada.getByText('Ben started Corner Kart')).toBeVisible();
  await ada.getByRole('button', { name: 'Join voice' }).click();
  await expect(ada.getByText('Ben started Corner Kart')).toBeHidden();
  await expect(ada.getByRole('heading', { name: 'Living room' })).toBeVisible();
  await ben.stop();
});
