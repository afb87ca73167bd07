/*
 * Plays voice channels through the visible page: joining, sharing and watching screens, leaving,
 * clips, soundboard, invitations, and voice that fails to load or finds no microphone. Tests with
 * two people give each a browser context of their own through openPage, which also records the
 * page's peer connections. From these the frame counters tell whether a picture really moves,
 * which a visible video element alone would not prove. Elsewhere the roles, names and titles on
 * the page are the evidence, while the server is used directly to act as another device or person.
 */
import type { Browser, Page } from '@playwright/test';
import { channelNamed, openChannel, openServer, pressChannel } from './support/channels';
import { watchHubLine } from './support/hubLine';
import { expect, type TestServer, test } from './support/test';

const controls = (page: Page) => page.getByRole('toolbar', { name: 'Voice controls' });
const tile = (page: Page, name: string) => page.getByRole('figure').filter({ hasText: name });

/**
 * A context of its own keeps one person's session apart from the other's, so two can be signed in
 * at once. Microphone and camera are granted beforehand, since nobody is there to answer a prompt.
 */
async function openPage(browser: Browser, server: TestServer): Promise<Page> {
  const context = await browser.newContext({
    baseURL: server.url,
    permissions: ['microphone', 'camera'],
    reducedMotion: 'reduce',
  });
  const page = await context.newPage();
  // Runs before the page's own scripts, so that connections they make later go through the
  // recording class. The extends clause is evaluated before the assignment, hence the class
  // extends the browser's constructor and not itself.
  await page.addInitScript(() => {
    const links: RTCPeerConnection[] = [];
    window.RTCPeerConnection = class extends RTCPeerConnection {
      constructor(configuration?: RTCConfiguration) {
        super(configuration);
        links.push(this);
      }
    };
    Object.assign(window, { links });
  });
  return page;
}

/** Pictures of others that the page has decoded so far. */
const framesDecoded = (page: Page) =>
  page.evaluate(async () => {
    const { links } = window as unknown as { links: RTCPeerConnection[] };
    let frames = 0;
    for (const link of links) {
      // A stats report iterates like a map, in pairs of id and entry. Only incoming video counts;
      // audio and what the page itself sends are left out.
      for (const [, entry] of await link.getStats()) {
        if (entry.type === 'inbound-rtp' && entry.kind === 'video') frames += entry.framesDecoded;
      }
    }
    return frames;
  });

/**
 * The counters only add up, so the difference of two readings tells whether pictures still arrive:
 * 120 and then 150 decoded frames give 30, a picture at rest gives 0.
 */
async function framesWithinASecond(page: Page): Promise<number> {
  const before = await framesDecoded(page);
  await page.waitForTimeout(1000);
  return (await framesDecoded(page)) - before;
}

test('people meet in a voice channel, and watch a shared screen', async ({ browser, server, signIn }) => {
  const [ada, ben] = [await openPage(browser, server), await openPage(browser, server)];
  for (const [page, name] of [
    [ada, 'ada'],
    [ben, 'ben'],
  ] as const) {
    await signIn(page, name);
    await pressChannel(page, 'Living room');
  }
  await expect(tile(ada, 'Ada (you)')).toBeVisible();
  await expect(tile(ada, 'Ben')).toBeVisible();

  await controls(ben).getByRole('button', { name: 'Share screen' }).click();
  const watch = ada.getByRole('button', { name: 'Watch Now' });
  await watch.waitFor();
  // A screen that nobody watches is soon not even sent.
  const newFrames = () => framesWithinASecond(ada);
  // Sending may go on briefly after the button appears, so the first readings may be above 0. One
  // reading takes at least a second, because it waits between its two counts.
  await expect.poll(newFrames).toBe(0);

  await watch.click();
  // More than one frame within the second is asked for, so that a single late picture does not
  // pass for a running screen.
  await expect.poll(newFrames).toBeGreaterThan(1);
  await expect(ben.getByTitle('Watching: Ada')).toBeVisible();

  await ada.getByRole('button', { name: 'Ben: screen' }).click();
  await ada.getByTitle('Hide other participants').click();
  await expect(ada.getByTitle('Show other participants')).toHaveText('Show 1 other');
  await controls(ada).getByRole('button', { name: 'Stop watching screen' }).click();
  await expect(watch).toBeVisible();

  // From the list of channels, straight into the spotlight.
  await ada.getByTitle('Show everyone in this call').click();
  await ada.getByTitle('Sharing their screen').hover();
  await ada.getByRole('button', { name: 'Watch Stream' }).click();
  await expect(ada.getByTitle('Show other participants')).toBeVisible();
  await expect(ben.getByTitle('Watching: Ada')).toBeVisible();
});

test('a screen that ends while somebody has lost the server does not stand still there', async ({
  browser,
  server,
  signIn,
}) => {
  const [ada, ben] = [await openPage(browser, server), await openPage(browser, server)];
  // Taken in hand before Ada signs in, so that it is in place by the time her page talks to the
  // hub.
  const line = await watchHubLine(ada);
  await Promise.all([signIn(ada, 'ada'), signIn(ben, 'ben')]);
  for (const page of [ada, ben]) await pressChannel(page, 'Living room');
  await controls(ben).getByRole('button', { name: 'Share screen' }).click();
  await ada.getByRole('button', { name: 'Watch Now' }).click();
  const picture = ada.locator('video[data-orient]');
  await expect(picture).toBeVisible();

  // From here on the hub cannot tell Ada that Ben has stopped. The picture has to go by what her
  // page can still notice itself.
  line.cut();
  await controls(ben).getByRole('button', { name: 'Stop sharing' }).click();
  // Later, the links end as well.
  await expect(picture).toBeHidden({ timeout: 10_000 });
});

test('whoever has left voice is back in it only by choosing the channel', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await pressChannel(page, 'Living room');
  // The same word stands on a button in the toolbar, so this one is looked up inside the Voice
  // region. Locators are resolved anew at each use, and so serve both rounds below.
  const disconnect = page.getByRole('region', { name: 'Voice', exact: true }).getByTitle(/^Disconnect/);
  const home = page.getByRole('button', { name: /^Friends & Direct Messages/ });
  await expect(controls(page).getByRole('button', { name: 'Disconnect' })).toBeVisible();
  await home.click();
  await disconnect.click();
  await openServer(page);
  // Coming back to the server shows the channel with an offer to join, which proves that opening
  // it did not join again by itself.
  await expect(controls(page).getByRole('button', { name: 'Join Voice' })).toBeVisible();
  await expect(disconnect).toBeHidden();

  await pressChannel(page, 'Living room');
  await expect(disconnect).toBeVisible();
  // The second round leaves by keyboard while the channel is open, and goes elsewhere only
  // afterwards. The outcome has to be the same as with the button.
  await page.keyboard.press('Control+Shift+KeyH');
  await home.click();
  await openServer(page);
  await expect(controls(page).getByRole('button', { name: 'Join Voice' })).toBeVisible();
  await expect(disconnect).toBeHidden();
});

test('voice in full screen uncovers the page once another device has taken it over', async ({
  page,
  server,
  signIn,
}) => {
  await signIn(page, 'ada');
  await pressChannel(page, 'Living room');
  await controls(page).getByRole('button', { name: 'Full screen' }).click();
  await expect(controls(page).getByRole('button', { name: 'Exit full screen' })).toBeVisible();
  // A second hub connection under Ada's name stands in for her other device, and its joining takes
  // voice away from the page.
  await (await server.openHub('ada')).invoke('JoinVoice', channelNamed(server, 'Living room').id);
  await expect(controls(page).getByRole('button', { name: 'Join Voice' })).toBeVisible();
  // The click is itself the check: it waits until the button would really receive the press, and
  // fails after ten seconds if something still covers it.
  await page.getByRole('button', { name: /^Friends & Direct Messages/ }).click({ timeout: 10_000 });
});

test('in a low window, inviting friends turns on nothing', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await pressChannel(page, 'Living room');
  // Made low only after joining, so that the controls have to rearrange themselves with voice
  // already running.
  await page.setViewportSize({ width: 800, height: 360 });
  await page.getByRole('button', { name: 'Invite friends', exact: true }).click();
  await expect(page.getByRole('dialog', { name: 'Invite to Voice' })).toBeVisible();
});

test('in a low window, an invitation does not cover the question that it leads to', async ({
  page,
  server,
  signIn,
}) => {
  await signIn(page, 'ben');
  await openChannel(page, 'general');
  await page.setViewportSize({ width: 844, height: 390 });
  await page.getByRole('button', { name: 'User Settings' }).click();
  await page.getByRole('button', { name: 'Profile', exact: true }).click();
  // An unsaved change is what makes the page ask before it leaves the settings. Without it, Join
  // would raise no question.
  await page.getByLabel('Custom status').fill('Back at nine');
  const ada = await server.openHub('ada');
  // The server's world is readable from the test, so Ben's id is looked up there instead of on the
  // page.
  const [ben] = [...server.world.users.values()].filter(({ userName }) => userName === 'ben');
  await ada.invoke('InviteToVoice', channelNamed(server, 'Living room').id, ben?.id);
  const join = page.getByLabel('Voice invite').getByText('Join');
  await join.click();
  // This press would fail if the invitation lay over the question. Staying must then keep both the
  // invitation and the typed text, as the last two checks show.
  await page.getByRole('button', { name: 'Keep editing' }).click();
  await expect(join).toBeVisible();
  await expect(page.getByLabel('Custom status')).toHaveValue('Back at nine');
});

test('a look elsewhere ends neither the watching of a screen nor its clips', async ({
  browser,
  server,
  signIn,
}) => {
  const [ada, ben] = [await openPage(browser, server), await openPage(browser, server)];
  // Ben's threshold is set to zero for the check of the ring further down, which needs him to
  // count as speaking.
  await Promise.all([signIn(ada, 'ada'), signIn(ben, 'ben', { micGateThreshold: 0 })]);
  for (const page of [ada, ben]) await pressChannel(page, 'Living room');
  await controls(ben).getByRole('button', { name: 'Share screen' }).click();
  await ada.getByRole('button', { name: 'Watch Now' }).click();
  await ada.getByRole('button', { name: 'Turn on clips' }).click();
  await openChannel(ada, 'general');
  // Ada is looking at a text channel now, yet frames must still be decoded; had the watching
  // ended, the count would fall to 0.
  await expect.poll(() => framesWithinASecond(ada)).toBeGreaterThan(1);
  await pressChannel(ada, 'Living room');
  // This button instead of "Turn on clips" shows that clips have stayed on during the absence.
  await expect(ada.getByRole('button', { name: 'Save the last 30 seconds' })).toBeVisible();
  // Ben has no other tile on which he could be seen to speak.
  const ring = () =>
    ada.locator('[data-screen]').evaluate((place) => Number(getComputedStyle(place, '::after').opacity));
  // The ring is a pseudo-element, which no locator can reach, so its computed opacity is read. It
  // may come and go with the voice, hence a look every 100 ms.
  await expect.poll(ring, { intervals: [100] }).toBeGreaterThan(0);

  // In contrast to looking elsewhere, stopping does end the clips: after watching anew they have
  // to be turned on again.
  await controls(ada).getByRole('button', { name: 'Stop watching screen' }).click();
  await ada.getByRole('button', { name: 'Watch Now' }).click();
  await expect(ada.getByRole('button', { name: 'Turn on clips' })).toBeVisible();
});

test('a clip of the soundboard lights up whoever plays it, for everyone', async ({
  browser,
  server,
  signIn,
}) => {
  const [ada, ben] = [await openPage(browser, server), await openPage(browser, server)];
  await signIn(ada, 'ada');
  await signIn(ben, 'ben');
  for (const page of [ada, ben]) await pressChannel(page, 'Living room');
  // Ben must already see Ada before she plays anything, or the short time in which her tile lights
  // up could pass unseen.
  await expect(tile(ben, 'Ada')).toBeVisible();
  await controls(ada).getByRole('button', { name: 'Soundboard' }).click();
  // A sound that is being added survives the panel, which any press beside it closes.
  await ada.getByRole('button', { name: 'Add', exact: true }).click();
  await ada.getByLabel('Sound name').fill('Kettle');
  await ada.keyboard.press('Escape');
  await expect(ada.getByLabel('Sound name')).toBeHidden();
  await controls(ada).getByRole('button', { name: 'Soundboard' }).click();
  await expect(ada.getByLabel('Sound name')).toHaveValue('Kettle');
  await ada.getByRole('button', { name: 'Cancel', exact: true }).click();
  // Written in capitals on purpose: the search has to find "Rimshot" regardless of case.
  await ada.getByPlaceholder('Find the perfect sound').fill('RIM');
  await ada.getByRole('button', { name: 'Rimshot', exact: true }).click();
  // The mark sits on an element around the tile, so it is found by the tile that it contains.
  await expect(ben.locator('[data-sounding]').filter({ has: tile(ben, 'Ada') })).toBeVisible();
});

test('voice whose code is missing offers a restart, and can be joined once it is there', async ({
  page,
  signIn,
}) => {
  // Must be in place before the page asks for the code, or the real file would be loaded and
  // nothing would fail.
  await page.route('**/assets/talkCode*', (route) => route.fulfill({ status: 404 }));
  await signIn(page, 'ada');
  await pressChannel(page, 'Living room');
  await expect(page.getByText('Voice could not be loaded.').first()).toBeVisible();
  const restart = page.getByRole('alert').getByRole('button', { name: 'Restart app' });
  await expect(restart).toBeVisible();
  await page.unroute('**/assets/talkCode*');
  // Nothing has been pressed since the route was lifted, so the page has to find out by itself
  // that the code is there again, and withdraw the offer.
  await expect(restart).toBeHidden();
  await controls(page).getByRole('button', { name: 'Join Voice' }).click();
  await expect(controls(page).getByRole('button', { name: 'Disconnect' })).toBeVisible();
});

test('a voice message begun while voice is still loading goes on, unheard there', async ({
  page,
  signIn,
}) => {
  // The promise's callback runs at once, so load already holds the real resolver when the route is
  // set up. Requests for the code wait until it is called.
  let load = () => {};
  const isLoaded = new Promise<void>((resolve) => {
    load = resolve;
  });
  await page.route('**/talkCode*', (route) => isLoaded.then(() => route.continue()));
  await signIn(page, 'ada');
  await pressChannel(page, 'Living room');
  await openChannel(page, 'general');
  await page.getByRole('button', { name: 'Record a voice message' }).click();
  const recording = page.getByRole('timer');
  // Seen before the code is let through, which makes sure that the recording began while voice was
  // still loading. The same check at the end shows that connecting did not stop it.
  await expect(recording).toBeVisible();
  load();
  await expect(page.getByRole('region', { name: 'Voice', exact: true })).toContainText('Voice Connected');
  await expect(recording).toBeVisible();
});

test('whoever may not use the microphone reads why, and can try again', async ({ page, signIn }) => {
  await page.addInitScript(() => {
    // Replaced before the page's scripts run. The error's name is the one browsers use when no
    // matching device exists, and the message expected below has to follow from it.
    navigator.mediaDevices.getUserMedia = async () => {
      throw new DOMException('', 'NotFoundError');
    };
  });
  await signIn(page, 'ada');
  await pressChannel(page, 'Living room');
  await expect(page.getByText(/^No microphone was found/).first()).toBeVisible();
  // An enabled button is the way to try again; a failed attempt must not leave it stuck in
  // joining.
  await expect(controls(page).getByRole('button', { name: 'Join Voice' })).toBeEnabled();
});
