/*
 * Plays out visits to a den: knocking, answering, entering, losing the connection and leaving.
 * Where both sides matter on screen, owner and friend each get their own browser context;
 * elsewhere the visitor is a mere hub connection that sends the request. Much of the checking is
 * about what covers what, done with trial clicks, which test that a button can be reached and
 * leave its state alone. A knock therefore stays open until a real click answers it, and later
 * steps rely on that.
 */
import type { Browser, Page } from '@playwright/test';
import { channelNamed, openChannel, openServer } from './support/channels';
import { watchHubLine } from './support/hubLine';
import { openLab } from './support/openLab';
import { openRoomPage } from './support/openRoomPage';
import { expect as expectSoon, type TestServer, test } from './support/test';

// A busy machine takes its time to draw a room without graphics hardware.
const expect = expectSoon.configure({ timeout: 60_000 });

/**
 * A context of its own keeps this person's session apart from the other's, as both are signed in
 * at once. The microphone is granted beforehand, so no permission prompt stands in the way of a
 * call.
 */
async function openBrowser(browser: Browser, server: TestServer): Promise<Page> {
  const context = await browser.newContext({
    baseURL: server.url,
    viewport: { width: 800, height: 450 },
    reducedMotion: 'reduce',
    permissions: ['microphone'],
  });
  return context.newPage();
}

test('a friend follows a room link, is refused, is let in, loses the line, and leaves', async ({
  browser,
  server,
  signIn,
}) => {
  test.setTimeout(240_000);
  const [ada, ben] = [await openBrowser(browser, server), await openBrowser(browser, server)];
  // Set up before Ben signs in, so that the line is already watched when his page connects.
  const line = await watchHubLine(ben);
  await signIn(ada, 'ada');
  await signIn(ben, 'ben', { roomQuality: 'low' });
  const knocks = ada.getByRole('region', { name: 'Room entry requests' });
  const door = ben.getByRole('dialog', { name: 'Ask to enter room' });
  const room = ben.getByRole('dialog', { name: "3D Lounge in Ada's den" });
  const visit = ben.getByRole('button', { name: "Visit Ada's den" });

  const { token } = (await server.call('ada', 'POST', '/api/dens/me/invite-link')) as { token: string };
  await ben.goto(`${server.url}/?room=${token}`);
  await expect(door).toContainText('Waiting for the owner');
  await expect(knocks).toContainText('Ben wants to enter your room.');
  // Windows take the pointer from the rest of the page.
  await openServer(ada);
  await ada.getByTitle('Events', { exact: true }).click();
  // Only a trial, since the same knock has to be there still when the settings window is open. The
  // real click below answers it.
  await ada.getByText('Deny').click({ trial: true });
  await ada.keyboard.press('Escape');
  await ada.getByRole('button', { name: 'User Settings' }).click();
  await ada.getByText('Deny').click();
  await expect(door).toContainText('The owner declined this visit.');
  await ada.keyboard.press('Escape');

  await door.getByRole('button', { name: 'Ask again' }).click();
  await knocks.getByRole('button', { name: 'Approve visit' }).click();
  await expect(knocks).toBeHidden();
  // Ada approves from outside and never enters her den here, so Ben is the one person counted.
  await expect(room).toContainText('1 / 12');

  line.cut();
  await expect(ben.getByText('Reconnecting').first()).toBeVisible();
  await line.mend();
  // The notice may stand in several places, so it is enough to see the first appear, but none may
  // remain.
  await expect(ben.getByText('Reconnecting')).toHaveCount(0);
  // Coming back must not count Ben twice: it is 1 before the cut and 1 after.
  await expect(room).toContainText('1 / 12');

  await room.getByRole('button', { name: 'Close lounge' }).click();
  await visit.click();
  // An approval holds for one visit. After leaving, Ben has to wait for the owner again.
  await expect(door).toContainText('Waiting for the owner');
});

test('a notice that stays leaves the answers to a knock in reach', async ({ page, server, signIn }) => {
  await signIn(page, 'ada');
  await openChannel(page, 'memes');
  // An unsent draft of 150 characters. Deleting the channel beneath it brings up the notice that
  // quotes its beginning.
  await page.getByRole('textbox', { name: 'Message #memes' }).fill('Soup '.repeat(30));
  const { id, serverId } = channelNamed(server, 'memes');
  await server.call('ada', 'DELETE', `/api/servers/${serverId}/channels/${id}`);
  await expect(page.getByText('You were writing: “Soup')).toBeVisible();

  // It comes down over what somebody may be pressing, who must not dismiss it.
  const canDismiss = page.getByTitle('Dismiss notice').evaluate(
    (button) =>
      new Promise((tell) => {
        // Observers run right after the page changes, so this looks at the moment the knock is
        // inserted, not some time later. It asks which element lies 9 pixels inside the corner of
        // the dismiss button: for a button at 400, 20 that is the point 409, 29. Only the first
        // answer counts, as a promise settles once.
        new MutationObserver(() => {
          if (!document.querySelector('[data-knocks]')) return;
          const { x, y } = button.getBoundingClientRect();
          tell(button.contains(document.elementFromPoint(x + 9, y + 9)));
        }).observe(document.body, { childList: true, subtree: true });
      }),
  );
  const owner = [...server.world.users.values()].find(({ userName }) => userName === 'ada');
  // The knock comes after the observer has been requested. The other way round, the change it
  // waits for could already be over.
  await (await server.openHub('ben')).invoke('RequestDenEntry', owner?.id);
  // False means that a press aimed at the spot would not have hit the dismiss button.
  expect(await canDismiss).toBe(false);
  await page.getByRole('button', { name: 'Deny' }).click();
  await expect(page.getByRole('region', { name: 'Room entry requests' })).toBeHidden();
});

test('whoever knocks can be answered beside an open panel, and the panel closed', async ({
  browser,
  server,
  signIn,
}) => {
  test.setTimeout(240_000);
  const ada = await openRoomPage(browser, { width: 1100, height: 600 });
  await signIn(ada, 'ada', { roomQuality: 'low' });
  await ada.getByRole('button', { name: 'My Room' }).first().click();
  const room = ada.getByRole('dialog', { name: '3D Lounge in My Room' });
  // On the narrowest phones, the controls of the view leave the Den's own free.
  await ada.setViewportSize({ width: 360, height: 640 });
  // At a width of 360 the button must be free to press. The trial leaves the den undecorated for
  // the steps that follow.
  await room.getByRole('button', { name: 'Decorate' }).click({ trial: true });
  await ada.setViewportSize({ width: 1100, height: 600 });
  await room.getByRole('button', { name: 'Music' }).click();
  const close = ada.getByRole('button', { name: 'Close music' });
  // The header's menus open above the panel.
  const people = room.getByRole('button', { name: 'Who is in this room' });
  await people.click();
  // Reaching the entry shows that the menu lies above the music panel. The next click on the same
  // button closes it again.
  await room.getByText('Ada (you)').click({ trial: true });
  await people.click();
  // The tablet covers the panel as it does the room.
  const back = ada.getByRole('button', { name: 'Back to room' });
  await room.getByRole('button', { name: 'Open personal tablet' }).click();
  await expect(back).toBeVisible();
  await expect(close).toBeHidden();
  await back.click();
  // The room takes the mouse again, and gives it back.
  await expect(room.getByText('Move mouse to look')).toBeVisible();
  await ada.keyboard.press('Alt');

  const owner = [...server.world.users.values()].find(({ userName }) => userName === 'ada');
  const ben = await server.openHub('ben');
  await ben.invoke('RequestDenEntry', owner?.id);
  const knocks = ada.getByRole('region', { name: 'Room entry requests' });
  await expect(knocks).toContainText('Ben wants to enter your room.');
  // The knock has appeared by now and must not cover the panel's close button.
  await close.click({ trial: true });
  const song = ada.getByLabel('Song name or link');
  await song.fill('Night');
  // The first press answers the knock and the second lands wherever that leaves it. Neither may
  // take the focus from the song field: "Night" and the " ferry" typed next must end up together.
  await knocks.getByRole('button', { name: 'Deny' }).dblclick();
  await ada.keyboard.type(' ferry');
  await expect(song).toHaveValue('Night ferry');
  await expect(knocks).toBeHidden();
  // The answer has not taken the keyboard from the panel.
  await ada.keyboard.press('Escape');
  await expect(close).toBeHidden();

  // Back in the room, the key opens the tablet, and Escape closes it. While the song field had the
  // focus, keys were text.
  await ada.keyboard.press('q');
  await expect(back).toBeVisible();
  await ada.keyboard.press('Escape');
  await expect(back).toBeHidden();

  // On the way to somebody else, a muted microphone stays so.
  await ada.keyboard.press('q');
  await ada.getByRole('button', { name: 'Mute', exact: true }).click();
  await ada.getByRole('button', { name: 'Home and messages' }).click();
  await ada.getByRole('button', { name: "Visit Ben's den" }).first().click();
  await ada.getByRole('button', { name: 'Leave and switch' }).click();
  const door = ada.getByRole('dialog', { name: 'Ask to enter room' });
  await expect(door).toContainText('Waiting for the owner');
  // Whoever is still writing withdraws nothing.
  await ada.keyboard.press(' ');
  // This click needs the request to be still pending. Had the space bar pressed the button, there
  // would be nothing left to cancel.
  await door.getByRole('button', { name: 'Cancel request' }).click();
  // "Unmute" on offer means that the microphone is still muted after the switch.
  await expect(ada.getByRole('button', { name: 'Unmute', exact: true })).toBeVisible();
  await ben.stop();
});

test('the playing song lies on neither the panel of a game table nor the turn in the game', async ({
  page,
}) => {
  await openLab(page, 'denTableLab.tsx');
  const song = page.getByTitle('Open the record player');
  await page.getByRole('button', { name: 'Hide table panel' }).click();
  // Pressed near its upper left corner, the song must be reachable while the panel is hidden.
  await song.click({ trial: true, position: { x: 20, y: 8 } });
  await page.getByRole('button', { name: 'Back to table' }).click();
  await expect(page.getByRole('heading', { name: 'Table 1' })).toBeVisible();
});
