/*
 * Walks through the chat itself: writing, uploads, refusals, broken connections, keyboard use and
 * scroll position. Most steps act through the page of one user, while others join in through a
 * second page, the API or a hub connection, and several tests compare the page with the messages
 * in the test server's memory. Routes and sockets are intercepted to hold, fail or cut what passes
 * between page and server. The locators from `list`, `field` and `row` are looked up anew on each
 * use, so one taken early follows a message for as long as its text still fits.
 */
import type { Locator, Page, Route, WebSocketRoute } from '@playwright/test';
import { channelNamed, fillChannel, openChannel, pressChannel } from './support/channels';
import { expect, test } from './support/test';

const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);
/**
 * The pictures all have the same bytes, so the tests tell them apart by name alone.
 */
const picture = (name: string) => ({ name, mimeType: 'image/png', buffer: PIXEL });

const list = (page: Page) => page.getByLabel(/^Messages in /);
const field = (page: Page) => page.locator('.composer textarea');
/**
 * Takes the lowest match, as a text can occur more than once, for instance in a reply that quotes
 * it. Part of the text is enough: "Lovely" still finds the row after it has become "Lovely!".
 */
const row = (page: Page, text: string) => list(page).locator('[data-mid]').filter({ hasText: text }).last();

/**
 * An empty field shows that the composer has let go of the text, not that the server has it. Where
 * that matters, tests wait for the row or look into the server's memory.
 */
async function say(page: Page, text: string): Promise<void> {
  await field(page).fill(text);
  await field(page).press('Enter');
  await expect(field(page)).toHaveValue('');
}

/**
 * The item is sought in the whole page, as the menu need not lie within the message, and by its
 * exact name, so that a longer one containing the word is not taken.
 */
async function chooseFromMenu(message: Locator, item: string): Promise<void> {
  await message.hover();
  await message.getByRole('button', { name: 'More' }).click();
  await message.page().getByRole('menuitem', { name: item, exact: true }).click();
}

test('two people talk', async ({ browser, page: ada, signIn }) => {
  const ben = await (await browser.newContext({ reducedMotion: 'reduce' })).newPage();
  await signIn(ada, 'ada');
  await signIn(ben, 'ben');
  for (const page of [ada, ben]) await openChannel(page, 'photos');

  await field(ada).pressSequentially('Look at **this** @be');
  await expect(ben.getByText('is typing')).toHaveText('Ada is typing');
  await ada.getByRole('option', { name: 'Ben' }).click();
  await field(ada).pressSequentially('<3');
  await field(ada).press('Enter');
  const first = row(ben, 'Look at this');
  // The stars have become bold type, the choice has completed the name, and "<3" has turned into a
  // heart. The blank before the heart comes from the choice, since none is typed.
  await expect(first).toContainText('Look at this @Ben ❤️');
  await expect(first.getByText('@Ben', { exact: true })).toHaveClass(/self/);
  await expect(first.locator('strong')).toHaveText('this');

  await field(ada).pressSequentially('Bowls, please, @reg');
  await ada.getByRole('option', { name: 'Regulars' }).click();
  await field(ada).press('Enter');
  // The role is not Ben's name, and yet its mention has to be marked for him just as his own is.
  await expect(row(ben, 'Bowls, please').getByText('@Regulars', { exact: true })).toHaveClass(/self/);

  await first.getByTitle('Double-click to reply').dblclick();
  await expect(ben.getByText('Replying to Ada')).toBeVisible();
  // Escape withdraws the reply before anything is sent. The second double-click shows that it can
  // be begun again.
  await ben.keyboard.press('Escape');
  await expect(ben.getByText('Replying to Ada')).toBeHidden();
  await first.getByTitle('Double-click to reply').dblclick();
  await say(ben, 'Lovely');
  const answer = row(ada, 'Lovely');
  await expect(answer.getByTitle('Jump to replied message')).toContainText('Look at');
  await expect(row(ada, '1 reply')).toContainText('Look at this');

  await answer.hover();
  await answer.getByRole('button', { name: 'React 🎉' }).click();
  const reaction = row(ben, 'Lovely').getByRole('button', { name: /^🎉/ });
  await expect(reaction).toHaveAttribute('title', '🎉 Ada');
  // A click on someone else's reaction adds one's own, so the count goes from 1 to 2.
  await reaction.click();
  await expect(answer.getByRole('button', { name: /^🎉/ })).toHaveText('🎉2');

  await chooseFromMenu(row(ben, 'Lovely'), 'Edit');
  await ben.getByLabel('Edit message').fill('Lovely!');
  await ben.getByLabel('Edit message').press('Enter');
  await expect(answer).toContainText('Lovely! (edited)');
  await chooseFromMenu(row(ben, 'Lovely!'), 'Delete');
  // `answer` goes by "Lovely", which the edited text still contains, so a count of 0 means that
  // the message is gone and not merely reworded.
  await expect(answer).toHaveCount(0);
});

test('a failed upload is tried again without sending anything twice', async ({ page, server, signIn }) => {
  const { id } = channelNamed(server, 'photos');
  // `before` is declared further down, which works because `posted` is first called after that
  // line has run. Leaving out the older messages keeps the expected lists free of what the channel
  // held at the start.
  const posted = () =>
    server.world.messages
      .in(id)
      .slice(before)
      .map(({ content, attachment }) => [content, attachment?.name]);
  const before = server.world.messages.in(id).length;
  await signIn(page, 'ada');
  await openChannel(page, 'photos');

  let uploads = 0;
  const held: Route[] = [];
  await page.route('**/api/uploads', (route) => {
    // The first upload (one.png) goes through, the second (two.png) fails, and from the third on
    // they are held until the test lets them go. The held ones are then two.png on its second try
    // and, later, three.png.
    uploads++;
    if (uploads === 2) return route.fulfill({ status: 500, json: { error: 'The disk is full.' } });
    if (uploads >= 3) return void held.push(route);
    return route.continue();
  });
  await page.getByLabel('Files to attach').setInputFiles([picture('one.png'), picture('two.png')]);
  await field(page).fill('Two of them');
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(page.getByRole('alert')).toHaveText('The disk is full.');
  const tray = page.getByRole('list', { name: 'Files to send' });
  // one.png has gone out with the text, so only the refused file is left. The next press on "Send"
  // must repeat neither of the two.
  await expect(tray.getByRole('listitem')).toHaveText([/two\.png/]);
  expect(posted()).toEqual([['Two of them', 'one.png']]);

  // While a file is on its way, texts are sent, and files that are added wait.
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(tray.getByRole('progressbar')).toBeVisible();
  await field(page).fill('Next');
  await field(page).press('Enter');
  await page.getByLabel('Files to attach').setInputFiles([picture('three.png')]);
  await expect.poll(() => held.length).toBe(1);
  await held[0]?.continue();
  await expect(tray.getByRole('listitem')).toHaveText([/three\.png/]);
  await tray.getByRole('button', { name: 'Mark as spoiler' }).click();
  await expect(tray.getByText('SPOILER')).toBeVisible();
  await expect(tray.getByRole('button', { name: 'Show normally' })).toBeVisible();
  // "Next" stands before two.png because that upload was still held when the text was sent. The
  // last entry has no words, as they went out with one.png.
  expect(posted()).toEqual([
    ['Two of them', 'one.png'],
    ['Next', undefined],
    ['', 'two.png'],
  ]);

  // Whoever finds a slip in words on their way does not change older ones in their place.
  await field(page).fill('Thrid');
  await field(page).press('Enter');
  // Enter has sent the text together with three.png, which was waiting in the tray. Its upload is
  // the second one held, so the words are still on their way during the next steps.
  await expect.poll(() => held.length).toBe(2);
  await field(page).press('ArrowUp');
  await page.keyboard.type('Third');
  // In an empty field, ArrowUp otherwise opens one's last message for editing, which would be an
  // older one here. That the word lands in the composer shows that no edit box took it.
  await expect(field(page)).toHaveValue('Third');
});

test('a channel can be written in while its messages do not come', async ({ page, signIn }) => {
  const messages = /\/api\/channels\/[^/]+\/(messages|table)/;
  await page.route(messages, (route) => route.fulfill({ status: 500, body: '' }));
  await signIn(page, 'ada');
  await pressChannel(page, 'general');
  await expect(page.getByRole('alert')).toContainText('The messages could not be loaded.');
  const field = page.getByRole('textbox', { name: 'Message #general' });
  await field.fill('Still here');
  // The route is lifted before "Retry", so that the second attempt reaches the server. The words
  // in the composer have to outlast the change from the error to the list.
  await page.unroute(messages);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('alert')).toBeHidden();
  await expect(field).toHaveValue('Still here');
});

test('what the server refuses comes back', async ({ page, server, signIn }) => {
  const { id, serverId } = channelNamed(server, 'photos');
  const ben = [...server.world.users.values()].find(({ userName }) => userName === 'ben');
  await signIn(page, 'ben');
  await openChannel(page, 'photos');
  await say(page, 'Mine');
  await row(page, 'Mine').waitFor();
  // The time-out begins after "Mine" has been posted, so there is a message to edit while both new
  // messages and changes are refused.
  await server.call('ada', 'PUT', `/api/servers/${serverId}/moderation/members/${ben?.id}/timeout`, {
    minutes: 5,
  });
  await field(page).fill('Unheard');
  await field(page).press('Enter');
  await expect(page.getByRole('alert')).toContainText('You are in a time-out for another');
  await expect(field(page)).toHaveValue('Unheard');

  await chooseFromMenu(row(page, 'Mine'), 'Edit');
  await page.getByLabel('Edit message').fill('Changed');
  await page.getByLabel('Edit message').press('Enter');
  await expect(list(page).getByRole('alert')).toBeVisible();
  await expect(page.getByLabel('Edit message')).toHaveValue('Changed');
  // The draft waits while its writer looks elsewhere, whose next Enter is meant for the change.
  await openChannel(page, 'memes');
  // Drafts belong to their channel: the words refused in "photos" must not turn up here.
  await expect(field(page)).toHaveValue('');
  await openChannel(page, 'photos');
  await expect(field(page)).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Edit message')).toBeFocused();
  // So does it while the page is loaded anew.
  await page.reload();
  await openChannel(page, 'photos');
  await expect(field(page)).toBeFocused();
  // Nothing is clicked before typing, so the result shows both that the draft is restored and that
  // the caret stands at its end.
  await page.keyboard.type(', and unfinished');
  await expect(field(page)).toHaveValue('Unheard, and unfinished');
  // Neither the refused message nor the refused edit may have changed what the server holds.
  expect(server.world.messages.in(id).at(-1)?.content).toBe('Mine');
});

test('a connection that breaks while sending loses nothing and repeats nothing', async ({
  page,
  server,
  signIn,
}) => {
  // Three switches for the line between page and hub: `isHeard` lets through what the page sends,
  // `isAnswered` what the hub sends, and `isCut` closes each new connection at once, so that the
  // page cannot come back too early. They are read for each message, so a change also affects a
  // line that is already open.
  let isHeard = true;
  let isAnswered = true;
  let isCut = false;
  let line: WebSocketRoute | undefined;
  await page.routeWebSocket(/\/hubs\/chat/, (socket) => {
    if (isCut) return void socket.close();
    // Each new connection replaces the one before, so the test closes the line that is in use.
    line = socket;
    const hub = socket.connectToServer();
    socket.onMessage((data) => isHeard && hub.send(data));
    hub.onMessage((data) => isAnswered && socket.send(data));
  });
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  const { id } = channelNamed(server, 'photos');
  const before = server.world.messages.in(id).length;
  const posted = () =>
    server.world.messages
      .in(id)
      .slice(before)
      .map(({ content }) => content);
  await say(page, 'Hello');
  await row(page, 'Hello').waitFor();

  // Both rounds look alike to the page: no answer, then a broken line. In the first, the server
  // has stored the text, and pressing Enter again must not post it twice. In the second, the text
  // never arrived, so it has to stay in the field until it is sent once more.
  for (const arrives of [true, false]) {
    const text = arrives ? 'Heard' : 'Unheard';
    isHeard = arrives;
    isAnswered = false;
    await say(page, text);
    // The line may be cut only after the text has been stored, or this round would turn into the
    // other one.
    if (arrives) await expect.poll(posted).toContain(text);
    isCut = true;
    await line?.close();
    await expect(field(page)).toHaveValue(text);
    await field(page).press('Enter');
    isHeard = isAnswered = true;
    isCut = false;
    // Reconnecting may take a while, hence the longer limit. "Heard" has to leave the field in the
    // end, although its second Enter was pressed while the line was cut.
    await expect(field(page)).toHaveValue(arrives ? '' : text, { timeout: 30_000 });
  }
  await expect(page.getByRole('alert')).toHaveText('The connection was lost, and the message was not sent.');
  await field(page).press('Enter');
  // The whole list is compared, so a text that was stored twice, left out or put in another order
  // would show.
  await expect.poll(posted).toEqual(['Hello', 'Heard', 'Unheard']);

  // The next page opens elsewhere, and leads back to the words.
  isHeard = false;
  await say(page, 'Lost');
  await page.reload();
  // Switched back only after the reload, so that the old page had no chance to get its words
  // through.
  isHeard = true;
  const notice = page.getByRole('status').filter({ hasText: 'Your message was not sent' });
  await notice.getByRole('button', { name: 'Show' }).click({ timeout: 30_000 });
  await expect(field(page)).toHaveValue('Lost');
});

/** In the page: what a press meets that was meant for a button, once that has gone and the next channel is there. */
const whatTakesItsPlace = (selector: string) =>
  new Promise<string | undefined>((resolve) => {
    // Runs inside the page through `page.evaluate`, so it can use its argument and what the
    // browser offers, but no variables of this module. The button is measured right away, because
    // it has no place on screen once it is removed.
    const button = document.querySelector(selector);
    const { x = 0, y = 0, width = 0, height = 0 } = button?.getBoundingClientRect() ?? {};
    new MutationObserver((_, watcher) => {
      // Waits for two things: the old button has left the document, and another that fits the
      // selector is there. If either does not happen, the promise stays open and the test runs
      // into its time limit.
      if (button?.isConnected || !document.querySelector(selector)) return;
      watcher.disconnect();
      resolve(document.elementFromPoint(x + width / 2, y + height / 2)?.tagName);
    }).observe(document, { childList: true, subtree: true });
  });

test('half a sentence goes to nobody else when its channel is gone', async ({ page, server, signIn }) => {
  const { id, serverId } = channelNamed(server, 'photos');
  const benId = [...server.world.users.values()].find(({ userName }) => userName === 'ben')?.id;
  await signIn(page, 'ben');
  // Copies, so that the permissions to give back stay known even if the server changes its own
  // objects in place.
  const roles = [...server.world.roles.values()]
    .filter((role) => role.serverId === serverId)
    .map((role) => ({ ...role }));
  const showChannels = async (areShown: boolean) => {
    for (const { id: roleId, permissions } of roles) {
      const body = { permissions: areShown ? permissions : 0 };
      await server.call('ada', 'PATCH', `/api/servers/${serverId}/roles/${roleId}`, body);
    }
  };
  // Waits for the empty state before giving the permissions back. Otherwise the page might get
  // them again without having shown that the channel was gone.
  const hideBriefly = async () => {
    await showChannels(false);
    await page.getByRole('heading', { name: 'No channels yet' }).waitFor();
    await showChannels(true);
    await list(page).waitFor();
  };
  // Three ways to lose a channel: hidden for a moment, deleted, and left behind when Ben is
  // removed from the server. The order matters: the first gives "photos" back, the second deletes
  // it, so the third needs "memes", and after that Ben is no longer a member.
  for (const [name, takeAway] of [
    ['photos', hideBriefly],
    ['photos', () => server.call('ada', 'DELETE', `/api/servers/${serverId}/channels/${id}`)],
    ['memes', () => server.call('ada', 'POST', `/api/users/${benId}/kick`, { serverId })],
  ] as const) {
    // Whoever goes somewhere can write there at once.
    await openChannel(page, name);
    await expect(field(page)).toBeFocused();
    await page.keyboard.type('Just between ');
    // Not awaited here, as the promise settles only after `takeAway` has removed the button, while
    // the observer has to be in place before that. "MAIN" then means that a late press meets the
    // plain area and not the next channel's "Send".
    const lateTap = page.evaluate(whatTakesItsPlace, 'main [aria-label="Send"]');
    await takeAway();
    expect(await lateTap).toBe('MAIN');
    await expect(page.getByRole('main')).toBeFocused();
    // Typed on as if the change had gone unnoticed. With the focus on the main area, these letters
    // must not end up in the next channel's field.
    await page.keyboard.type('us');
    await expect(field(page)).toHaveValue('');
    const notice = page
      .getByRole('status')
      .filter({ hasText: `#${name} takes no messages any more` })
      .last();
    // The last match is taken, as two of the rounds give a notice about "photos" and the earlier
    // one may still be there.
    await expect(notice).toContainText('Just between');
  }
});

test('one writes on after a press on "Send", and beside a file that is dropped', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  const send = page.getByRole('button', { name: 'Send', exact: true });
  await field(page).fill('Hello');
  await send.click();
  await row(page, 'Hello').waitFor();
  // The button is disabled once the field is empty. The letters typed next can reach the composer
  // only if the focus has gone back there after the click.
  await expect(send).toBeDisabled();
  await page.keyboard.type('again');
  await expect(field(page)).toHaveValue('again');

  // Moves the focus away from the composer, so that finding it in the comment box later is the
  // work of the drop.
  await page.getByRole('button', { name: 'Pinned messages' }).focus();
  // A `DataTransfer` exists only in the browser, so it is made in the page and handed to the event
  // as a handle.
  const dataTransfer = await page.evaluateHandle(() => {
    const dropped = new DataTransfer();
    dropped.items.add(new File(['Leek'], 'soup.txt'));
    return dropped;
  });
  await page.getByRole('region', { name: 'Messages in #photos' }).dispatchEvent('drop', { dataTransfer });
  await expect(page.getByRole('textbox', { name: 'Add a comment (optional)' })).toBeFocused();
});

test('a long text below waiting files leaves "Send" in a low window', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await page.getByRole('textbox', { name: 'Message #general' }).fill('Soup\n'.repeat(9));
  await page.getByLabel('Files to attach').setInputFiles('public/icon-192.png');
  // The field and the tray are filled before the window gets low, so the composer has to give way.
  // Ratio 1 asks for the whole button and not just an edge of it.
  await page.setViewportSize({ width: 844, height: 390 });
  await expect(page.getByRole('button', { name: 'Send', exact: true })).toBeInViewport({ ratio: 1 });
});

test('words written to a message outlive it', async ({ page, server, signIn }) => {
  const { id } = channelNamed(server, 'photos');
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  const ben = await server.openHub('ben');
  // The last two arguments are the attachment and the id of the message replied to, as the calls
  // in other tests show. Neither is given here.
  await ben.invoke('SendMessage', id, 'Any plans?', null, null);
  await row(page, 'Any plans?').getByTitle('Double-click to reply').dblclick();
  await field(page).fill('None');
  await ben.invoke('DeleteMessage', id, server.world.messages.in(id).at(-1)?.id);
  // Once the quote has gone, the page knows of the deletion. The words must still be in the field,
  // so that Enter can send them.
  await expect(page.getByText('Replying to')).toBeHidden();
  await field(page).press('Enter');

  await chooseFromMenu(row(page, 'None'), 'Edit');
  await page.getByLabel('Edit message').fill('None, and you?');
  // On another device.
  const ada = await server.openHub('ada');
  await ada.invoke('DeleteMessage', id, server.world.messages.in(id).at(-1)?.id);
  // The message has gone while its edit box was open, so the changed words have to move to the
  // composer.
  await expect(field(page)).toHaveValue('None, and you?');
});

test('changes by keys and picker are taken back like typed ones', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  await field(page).pressSequentially('so good');
  await page.keyboard.press('ControlOrMeta+Shift+ArrowLeft');
  // Only the selected word gets the stars, and a single undo has to take off both pairs at once.
  await page.keyboard.press('ControlOrMeta+b');
  await expect(field(page)).toHaveValue('so **good**');
  await page.keyboard.press('ControlOrMeta+z');
  await expect(field(page)).toHaveValue('so good');

  await page.keyboard.press('End');
  await page.getByRole('button', { name: 'Emoji, GIFs & stickers' }).click();
  await page.getByLabel('Search emoji').fill('pumpkin');
  await page.keyboard.press('Enter');
  await page.keyboard.type(' <3');
  await expect(field(page)).toHaveValue('so good🎃 ❤️');
  // The undo takes back only the last replacement: the heart becomes "<3" again, while the pumpkin
  // stays. Typing on must not turn it into a heart once more.
  await page.keyboard.press('ControlOrMeta+z');
  await page.keyboard.type(' you');
  await expect(field(page)).toHaveValue('so good🎃 <3 you');
  await page.keyboard.press('Enter');
  await expect(row(page, 'so good🎃')).toContainText('you');

  // A command before words that are there already.
  await page.keyboard.type('soup song');
  await page.keyboard.press('Home');
  await page.keyboard.type('/pl');
  // The field reads "/plsoup song" at this point. The completion has to go by what stands before
  // the caret and to put in the blank that parts the command from the words.
  await page.keyboard.press('Tab');
  await expect(field(page)).toHaveValue('/play soup song');

  // One that was only gone back into.
  await field(page).fill('');
  await page.keyboard.type('/skip');
  await page.keyboard.press('ArrowLeft');
  // The caret stands before the "p", within a command that is already complete. The whole word has
  // to be replaced, as completing only "/ski" would leave a second "p" behind.
  await page.keyboard.press('Tab');
  await expect(field(page)).toHaveValue('/skip ');
});

test('a stranger’s server is called only by those who want its picture', async ({ page, server, signIn }) => {
  const { id } = channelNamed(server, 'photos');
  const calls: string[] = [];
  // Answered within the test, so no request leaves for the network, and each one is written down
  // to be counted.
  await page.route('https://elsewhere.example/**', (route) => {
    calls.push(route.request().url());
    return route.fulfill({ body: PIXEL, contentType: 'image/png' });
  });
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  const ben = await server.openHub('ben');
  const attachment = { url: 'https://elsewhere.example/a.png', name: 'a.png', type: 'image/png', size: 1 };
  await ben.invoke('SendMessage', id, 'Look', attachment, null);
  const ask = row(page, 'Look').getByRole('button', { name: /Show picture/ });
  await expect(ask).toContainText('elsewhere.example');
  // By now the row is shown with its question, and nothing may have been fetched for it. After the
  // click, exactly one request is expected.
  expect(calls).toEqual([]);
  await ask.click();
  await expect(row(page, 'Look').getByRole('img', { name: 'a.png' })).toBeVisible();
  expect(calls).toHaveLength(1);
});

test('messages are reached and left by keyboard alone', async ({ page, server, signIn }) => {
  const { id } = channelNamed(server, 'photos');
  fillChannel(server, 'photos', 60);
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  const ben = await server.openHub('ben');
  await ben.invoke('SendMessage', id, 'It was ||the cat||', null, null);
  const message = row(page, 'It was');
  await expect(page.getByText('Ben: It was')).toBeAttached();
  await page.getByRole('button', { name: 'Jump to Present' }).click();
  await message.focus();
  await page.keyboard.press('ArrowUp');
  await expect(row(page, 'Message 60.')).toBeFocused();
  await page.keyboard.press('ArrowDown');
  // The whole list is one stop of the Tab key, from which the arrows lead to the messages and what they hold.
  await page.keyboard.press('Tab');
  // This looks at what lies inside the list and not at the list itself. The next step settles the
  // rest: Shift+Tab leads back to the list as a whole, and not to the message that was left.
  await expect(list(page).locator(':focus')).toHaveCount(0);
  await page.keyboard.press('Shift+Tab');
  await expect(list(page)).toBeFocused();
  await page.keyboard.press('Shift+Tab');
  await expect(page.getByRole('main').locator('header :focus')).toHaveCount(1);
  await page.keyboard.press('Tab');
  await page.keyboard.press('ArrowUp');
  await expect(message).toBeFocused();
  await page.keyboard.press('ArrowRight');
  await expect(message.getByRole('button', { name: 'React 👍' })).toBeFocused();
  // From one of a message's buttons, a single Tab leaves the message instead of going through the
  // other buttons.
  await page.keyboard.press('Tab');
  await expect(message.locator(':focus')).toHaveCount(0);
  await message.getByTitle(/^Spoiler/).press('Enter');
  await message.focus();
  await message.getByRole('button', { name: 'Add reaction' }).press('Enter');
  // The first Escape closes the picker and gives the focus back to the button that opened it. The
  // second, pressed on that button, leads on to the composer.
  await page.getByLabel('Search emoji').press('Escape');
  await expect(message.getByRole('button', { name: 'Add reaction' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(field(page)).toBeFocused();

  // What was uncovered stays so, however far one scrolls.
  await list(page).evaluate((scroller) => scroller.scrollTo(0, 0));
  // At the top of the list the row is no longer in the document and has to be built anew on the
  // way back, so what was uncovered cannot be remembered by the row alone.
  await expect(message).toHaveCount(0);
  await list(page).evaluate((scroller) => scroller.scrollTo(0, scroller.scrollHeight));
  await expect(message.getByText('the cat')).toBeVisible();

  // In an empty field, the arrow leads to what one wrote last, however far up, and back into a box that is still open.
  await say(page, 'Meow');
  for (let n = 0; n < 40; n++) await ben.invoke('SendMessage', id, `Purr ${n}`, null, null);
  await expect(row(page, 'Purr 39')).toBeVisible();
  const edit = page.getByLabel('Edit message');
  // In the first round, ArrowUp opens the edit box for "Meow", which 40 messages have pushed up.
  // In the second, the box is still open and has to get the focus back, and to be in sight, after
  // a click elsewhere.
  for (const _ of ['first', 'again']) {
    await field(page).click();
    await page.keyboard.press('ArrowUp');
    await expect(edit).toBeFocused();
    await expect(edit).toBeInViewport();
  }
});

/** How far a message has moved on screen since, in pixels. */
async function watchPlace(message: Locator) {
  // Without a box there is no number to compare, and NaN fails the later check, so a message that
  // has vanished does not pass for one that has not moved.
  const place = async () => (await message.boundingBox())?.y ?? Number.NaN;
  const start = await place();
  return async () => Math.abs((await place()) - start);
}

test('a narrow window keeps what can be done with a message in reach of mouse and keyboard', async ({
  page,
  signIn,
}) => {
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  await page.setViewportSize({ width: 700, height: 800 });
  await say(page, 'Soup');
  await row(page, 'Soup').hover();
  await row(page, 'Soup').getByRole('button', { name: 'React 🎉' }).click();
  await expect(row(page, 'Soup').getByTitle('🎉 You')).toBeVisible();
  // Takes the pointer off the row, so that the buttons have to come out for the keyboard alone.
  await page.mouse.move(0, 0);
  await row(page, 'Soup').press('ArrowRight');
  await expect(row(page, 'Soup').getByRole('button', { name: 'React 👍' })).toBeFocused();

  // Whoever reads with the mouse there still sees the words.
  await say(page, 'Salad');
  await row(page, 'Salad').hover();
  const button = await row(page, 'Salad').getByRole('button', { name: 'React 👍' }).boundingBox();
  const words = await row(page, 'Salad').getByText('Salad').boundingBox();
  // The button's lower edge may touch the top of the words but not reach below it, since y grows
  // downwards.
  expect((button?.y ?? 0) + (button?.height ?? 0)).toBeLessThanOrEqual(words?.y ?? 0);
});

test('what someone reads stays in its place', async ({ page, server, signIn }) => {
  fillChannel(server, 'photos', 400);
  const { id } = channelNamed(server, 'photos');
  const messages = server.world.messages.in(id);
  // Index 383 is "Message 384.", as the numbers begin at 1. It stands right above the message that
  // is scrolled to next, so its picture grows above what is being read.
  const late = messages[383];
  if (!late) throw new Error('The channel is shorter than it was made');
  late.attachment = { url: '/late.svg', name: 'late', type: 'image/svg+xml', size: 9 };
  const held: Route[] = [];
  await page.route('**/late.svg', (route) => void held.push(route));

  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  await list(page).evaluate((scroller) => {
    scroller.scrollTop = scroller.scrollHeight;
  });
  await row(page, 'Message 400.').waitFor();
  // The picture must have been asked for, and held, before the list is scrolled. Otherwise there
  // would be nothing left to arrive late.
  await expect.poll(() => held.length).toBe(1);

  // A picture above that loads late, and a new message below.
  await row(page, 'Message 385.').evaluate((message) => message.scrollIntoView());
  await page.waitForTimeout(100);
  // The place is taken after the scrolling has settled, because later positions are compared with
  // it. The one pixel allowed below leaves room for rounding.
  const moved = await watchPlace(row(page, 'Message 387.'));
  await held[0]?.fulfill({
    contentType: 'image/svg+xml',
    body: '<svg xmlns="http://www.w3.org/2000/svg" width="300" height="900"/>',
  });
  const hub = await server.openHub('ben');
  await hub.invoke('SendMessage', id, 'Something new', null, null);
  await page.waitForTimeout(400);
  expect(await moved()).toBeLessThanOrEqual(1);

  // An older page, slow enough to be watched.
  await page.route('**/messages?before=*', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 300));
    await route.continue();
  });
  await list(page).evaluate((scroller) => {
    scroller.scrollTop = 60;
  });
  await expect(row(page, 'Message 351.')).toBeVisible();
  // Measured while the older page is still held back. "Message 350." belongs to that page, so its
  // arrival tells when to compare.
  const movedByPage = await watchPlace(row(page, 'Message 353.'));
  await expect(row(page, 'Message 350.')).toBeAttached();
  expect(await movedByPage()).toBeLessThanOrEqual(1);
});

test('a leap far back, and the way home', async ({ page, server, signIn }) => {
  fillChannel(server, 'photos', 400);
  const { id } = channelNamed(server, 'photos');
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  await expect(list(page).locator('[data-mid]').last()).toBeInViewport();
  await list(page).evaluate((scroller) => scroller.scrollTo(0, 0));
  const hub = await server.openHub('ben');
  // The reply points to index 20, which is "Message 21.", some 380 messages before the end.
  await hub.invoke('SendMessage', id, 'Remember?', null, server.world.messages.in(id)[20]?.id);
  await page.getByRole('button', { name: 'Jump to Present' }).click();
  await expect(row(page, 'Remember?')).toBeInViewport();
  await row(page, 'Remember?').getByTitle('Jump to replied message').click();
  // The answer quotes it and stays on the page, as the focus is there.
  const old = list(page)
    .locator('[data-mid]')
    .filter({ has: page.getByTitle('Double-click to reply').filter({ hasText: 'Message 21.' }) });
  await expect(old).toHaveClass(/flash/);
  await expect(old).toBeInViewport();
  const movedAfterJump = await watchPlace(old);
  // The first place is where the jump has led. Half a second later, nothing that has loaded or
  // settled around the message may have pushed it away.
  await page.waitForTimeout(500);
  expect(await movedAfterJump()).toBeLessThanOrEqual(1);
});

test('what gets the focus comes into view', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  await list(page).evaluate((scroller) => {
    scroller.scrollTop = scroller.scrollHeight;
  });
  await page.waitForTimeout(100);
  const face = list(page)
    .getByRole('button', { name: /^Profile of / })
    .first();
  await expect(face).not.toBeInViewport();
  // The handle stays with this very button, while the locator would look up the first one anew,
  // which may be another once the list has changed.
  const author = await face.elementHandle();
  await author?.focus();
  await page.waitForTimeout(200);
  expect(await author?.evaluate((button) => button === document.activeElement)).toBe(true);
  // `toJSON` turns the rectangle into plain values that can leave the page. If there is none,
  // `top` becomes 0 and the check fails.
  const { top = 0 } = (await author?.evaluate((button) => button.getBoundingClientRect().toJSON())) ?? {};
  expect(top).toBeGreaterThan(0);
});

test('a channel opens where it was left', async ({ page, server, signIn }) => {
  const { id } = channelNamed(server, 'photos');
  fillChannel(server, 'photos', 60);
  await signIn(page, 'ada');
  await openChannel(page, 'photos');
  await openChannel(page, 'memes');
  const hub = await server.openHub('ben');
  // Each message is awaited before the next is sent, which keeps them in order. They arrive while
  // Ada is in another channel and so count as unread.
  for (let n = 1; n <= 40; n++) await hub.invoke('SendMessage', id, `News ${n}`, null, null);
  await openChannel(page, 'photos');
  const place = () =>
    list(page).evaluate((scroller) => {
      // The first unread message is the one right after the element that reads "NEW". As long as
      // there is none, `top` is NaN and the text undefined, so the poll tries again.
      const first = [...scroller.querySelectorAll('[data-mid]')].find(
        ({ previousElementSibling }) => previousElementSibling?.textContent === 'NEW',
      );
      const top = first && first.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
      return {
        top: Math.round(top ?? Number.NaN),
        text: first?.querySelector('[title="Double-click to reply"]')?.textContent,
      };
    });
  // The channel opens at the first unread message, 12 pixels below the upper edge of the list, and
  // not at the end, where "News 40" stands.
  await expect.poll(place).toEqual({ top: 12, text: 'News 1' });
  await page.getByRole('button', { name: 'Jump to Present' }).click();
  await expect(row(page, 'News 40')).toBeInViewport();

  // Few unread ones leave the end in sight, and whoever sees the end goes on seeing it.
  await openChannel(page, 'memes');
  await hub.invoke('SendMessage', id, 'One more', null, null);
  await openChannel(page, 'photos');
  await expect(row(page, 'One more')).toBeInViewport();
  // The lower window takes height from the list while its end is in sight. The last message has to
  // stay there in full and not be cut off at the bottom.
  await page.setViewportSize({ width: 1440, height: 600 });
  await expect(row(page, 'One more')).toBeInViewport({ ratio: 1 });
  // The view is still at the end, so it has to move along with these messages without a press on
  // "Jump to Present".
  for (let n = 1; n <= 8; n++) await hub.invoke('SendMessage', id, `Follow ${n}`, null, null);
  await expect(row(page, 'Follow 8')).toBeInViewport();
});
