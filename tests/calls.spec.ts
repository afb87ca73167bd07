/*
 * Drives calls between browser pages through the call store that each page offers as `lab`,
 * without clicking anything, and checks what both sides are told and what stays live. `openPair`
 * supplies two pages and a way to call; `act` triggers a step, and `status`, `notice` and `live`
 * read what came of it. What has to travel through the server is polled, while what must hold as
 * soon as an action has settled is read once. Two of the tests also cut and mend the hub line to
 * see what survives it.
 */
import type { Browser, Page } from '@playwright/test';
import type { Conversation } from '@/core/wire/social';
import { watchHubLine } from './support/hubLine';
import { openTalker, waitUntilAllHear } from './support/talkers';
import type { TalkLab } from './support/talkLab';
import { expect, type TestServer, test } from './support/test';

/**
 * It exists inside the page, so it can be used only in functions that are handed to `evaluate`.
 */
declare const lab: TalkLab;

/** Ada's page and Ben's, and what Ada needs to call Ben. */
async function openPair(browser: Browser, server: TestServer, prepare?: (page: Page) => Promise<void>) {
  // Only Ada's page gets `prepare`, so a line that is watched through it is hers.
  const ada = await openTalker(browser, server, 'ada', prepare);
  const ben = await openTalker(browser, server, 'ben');
  const benId = [...server.world.users.values()].find(({ userName }) => userName === 'ben')?.id;
  const { id, user } = (await server.call('ada', 'POST', '/api/dms', { userId: benId })) as Conversation;
  // The function runs in the page and can't see the variables around it, which is why the
  // conversation, the user and the video flag are passed as an argument.
  const call = (video = false) =>
    ada.evaluate((given) => lab.call.getState().startCall(given.id, given.user, given.video), {
      id,
      user,
      video,
    });
  return { ada, ben, call };
}

/**
 * Calls the store's action by its name. `evaluate` waits for a promise that the action returns, so
 * callers put `void` before `act` where the action can't finish yet.
 */
const act = (
  page: Page,
  action: 'acceptIncoming' | 'declineIncoming' | 'cancelOutgoing' | 'endCall' | 'transferHere',
) => page.evaluate((name) => lab.call.getState()[name](), action);
const status = (page: Page) => page.evaluate(() => lab.call.getState().status);
const notice = (page: Page) => page.evaluate(() => lab.call.getState().endNotice);
const live = (page: Page) => page.evaluate(() => lab.live());

test('two people call, hear and see each other, and hang up', async ({ browser, server }) => {
  const { ada, ben, call } = await openPair(browser, server);
  await call(true);
  await expect.poll(() => status(ben)).toBe('incoming');
  // A second click must not answer twice.
  await Promise.all([act(ben, 'acceptIncoming'), act(ben, 'acceptIncoming')]);
  await waitUntilAllHear([ada, ben]);
  for (const page of [ada, ben]) {
    await expect
      .poll(() => page.evaluate(() => Object.keys(lab.call.getState().videoStreams).length))
      .toBe(1);
  }

  // Leaving doesn't end the call for the one who stays: Ada sees that the other left, and Ben
  // still has the call as `elsewhere`, marked as left. That entry goes once Ada has hung up too.
  await act(ben, 'endCall');
  await expect.poll(() => ada.evaluate(() => lab.call.getState().otherLeft)).toBe(true);
  expect(await ben.evaluate(() => lab.call.getState().elsewhere?.left)).toBe(true);
  await act(ada, 'endCall');
  // Read once and not polled: nothing may be live any more by the time `endCall` has settled.
  for (const page of [ada, ben]) expect(await live(page)).toEqual([]);
  await expect.poll(() => ben.evaluate(() => lab.call.getState().elsewhere)).toBeNull();
});

test('every ring ends on both sides, and lets go of the microphone', async ({ browser, server }) => {
  const { ada, ben, call } = await openPair(browser, server);
  const ring = async () => {
    await call();
    await expect.poll(() => status(ben)).toBe('incoming');
    // Nothing that was said of the call before.
    expect(await notice(ada)).toBeNull();
  };
  // Both pages must be idle and have nothing live before the caller's notice is compared. The next
  // ring relies on this, as it starts from two idle pages.
  const isOver = async (text: string | null) => {
    for (const page of [ada, ben]) await expect.poll(() => status(page)).toBe('idle');
    for (const page of [ada, ben]) await expect.poll(() => live(page)).toEqual([]);
    expect(await notice(ada)).toBe(text);
  };

  await ring();
  await act(ben, 'declineIncoming');
  await isOver('Ben declined the call.');

  await ring();
  await act(ada, 'cancelOutgoing');
  await isOver(null);

  // The caller gives up while the other's microphone is still opening.
  await ring();
  await ben.evaluate(() => {
    lab.holdDevices();
    void lab.call.getState().acceptIncoming();
  });
  await act(ada, 'cancelOutgoing');
  await expect.poll(() => status(ben)).toBe('idle');
  await ben.evaluate(() => lab.freeDevices());
  // Gives the microphone that was held back time to open late, so that `isOver` would notice if it
  // stayed open or brought the call back.
  await ben.waitForTimeout(300);
  await isOver(null);

  await ben.evaluate(() => {
    // From here on Ben's page has no microphone. An attempt to answer then reaches Ada as a
    // decline, while Ben reads the reason. The device is not put back, so this case comes last.
    lab.device = Promise.reject(new DOMException('', 'NotFoundError'));
  });
  await ring();
  await act(ben, 'acceptIncoming');
  await isOver('Ben declined the call.');
  expect(await notice(ben)).toContain('No microphone was found.');
});

test('on a lost line, a declined call stays declined, and every other rings', async ({ browser, server }) => {
  let line: Awaited<ReturnType<typeof watchHubLine>> | undefined;
  const ben = await openTalker(browser, server, 'ben', async (page) => {
    line = await watchHubLine(page);
  });
  const ada = await server.openHub('ada');
  // Listens before anything is declined, so the event can't be missed. The promise settles once
  // and therefore serves the first decline only.
  const declined = new Promise((resolve) => ada.on('CallDeclined', resolve));
  const benId = [...server.world.users.values()].find(({ userName }) => userName === 'ben')?.id;
  const { id } = (await server.call('ada', 'POST', '/api/dms', { userId: benId })) as Conversation;
  const isUp = () => ben.evaluate(() => lab.hub().state === 'Connected');
  // Cuts the line once the ring has arrived, and returns when the page has noticed the loss, so
  // that whatever Ben does next happens offline.
  const ringThenCut = async () => {
    await ada.invoke('StartCall', id, false);
    await expect.poll(() => status(ben)).toBe('incoming');
    line?.cut();
    await expect.poll(isUp).toBe(false);
  };

  await ringThenCut();
  await act(ben, 'declineIncoming');
  // Records each status in the page, as a ring that flashed up briefly after the line is mended
  // could slip between two polls.
  const statuses = await ben.evaluateHandle(() => {
    const seen: string[] = [];
    lab.call.subscribe((call) => void seen.push(call.status));
    return seen;
  });
  await line?.mend();
  await declined;
  expect(await statuses.jsonValue()).not.toContain('incoming');

  // The decline is meant for the first call. By the time the line is back, that one is cancelled
  // and a second rings in the same conversation, which the late decline must not touch.
  await ringThenCut();
  await act(ben, 'declineIncoming');
  await ada.invoke('CancelCall', id);
  await ada.invoke('StartCall', id, false);
  await line?.mend();
  await expect.poll(() => status(ben)).toBe('incoming');

  // The same call rings on, so nothing was cancelled.
  line?.cut();
  // Waiting for the loss first matters: otherwise the next check for a connection could pass on
  // the old one.
  await expect.poll(isUp).toBe(false);
  await line?.mend();
  await expect.poll(isUp).toBe(true);
  await expect.poll(() => status(ben)).toBe('incoming');
  expect(await notice(ben)).toBeNull();

  // The line breaks once more while the page asks what became of the call, and the next one ends meanwhile.
  let answer = () => {};
  // Takes `resolve` out of the promise, so that the test decides when the held request for
  // messages may go on.
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await ben.route(`**/api/dms/${id}/messages*`, async (route) => {
    await answered;
    await route.continue();
  });
  line?.cut();
  await expect.poll(isUp).toBe(false);
  await act(ben, 'declineIncoming');
  await ada.invoke('CancelCall', id);
  await ada.invoke('StartCall', id, false);
  // Starts waiting before the line is mended, since the request may follow at once.
  const asked = ben.waitForRequest(`**/api/dms/${id}/messages*`);
  await line?.mend();
  await asked;
  // Whatever the server sent before this answer has arrived with it.
  await ben.evaluate(() => lab.hub().invoke('GetActiveCall'));
  // The page still waits for its messages while the line drops again, the second call is
  // cancelled, and the line returns. The answer it then gets is about a state that has passed.
  line?.cut();
  await expect.poll(isUp).toBe(false);
  await ada.invoke('CancelCall', id);
  await line?.mend();
  await expect.poll(isUp).toBe(true);
  const heard = ben.waitForResponse(`**/api/dms/${id}/messages*`);
  answer();
  await (await heard).finished();
  // One more round trip gives the late answer time to take effect; it must not bring back the ring
  // of a call that has ended.
  await ben.evaluate(() => lab.hub().invoke('GetActiveCall'));
  expect(await status(ben)).toBe('idle');
});

test('whoever hangs up before they are in leaves nobody waiting', async ({ browser, server }) => {
  const { ada, ben, call } = await openPair(browser, server);
  // Each side quits once: first Ben, who was called, then Ada, who calls.
  for (const [quitter, other, text] of [
    [ben, ada, 'Call with Ben ended'],
    [ada, ben, 'Call with Ada ended'],
  ] as const) {
    // What a call needs to know before it can begin.
    await quitter.route('**/api/ice', () => undefined);
    await call();
    await expect.poll(() => status(ben)).toBe('incoming');
    // Not awaited, because in the first round Ben's own request is never answered and accepting
    // might not finish.
    void act(ben, 'acceptIncoming');
    // The route neither answers nor passes on the request, so the quitter stays connecting while
    // the other gets through. Hanging up at this point is what the test is about.
    await expect.poll(() => quitter.evaluate(() => lab.call.getState().connecting)).toBe(true);
    await expect.poll(() => other.evaluate(() => lab.call.getState().connecting)).toBe(false);
    await act(quitter, 'endCall');
    await expect.poll(() => notice(other)).toBe(text);
    expect(await quitter.evaluate(() => lab.call.getState().elsewhere)).toBeNull();
    // In the next round this page is the one that has to get through.
    await quitter.unroute('**/api/ice');
  }
});

test('whoever stayed alone in a call can be called, and leaves it only by taking the new one', async ({
  browser,
  server,
}) => {
  const { ada, ben, call } = await openPair(browser, server);
  await call();
  await expect.poll(() => status(ben)).toBe('incoming');
  await act(ben, 'acceptIncoming');
  await waitUntilAllHear([ada, ben]);
  await act(ada, 'endCall');

  const cleo = await server.openHub('cleo');
  const ids = new Map([...server.world.users.values()].map(({ userName, id }) => [userName, id]));
  const { id } = (await server.call('cleo', 'POST', '/api/dms', { userId: ids.get('ben') })) as Conversation;
  // A call that comes in during another is kept in `waiting`, so `status` stays active and tells
  // nothing about it.
  const caller = () => ben.evaluate(() => lab.call.getState().waiting?.other.userName);
  // Declining has to come first: it leaves Ben in the call with Ada, where Cleo can ring once
  // more. Accepting then replaces that call, and `other` changes from Ada to Cleo.
  for (const answer of ['declineIncoming', 'acceptIncoming'] as const) {
    await cleo.invoke('StartCall', id, false);
    await expect.poll(caller).toBe('cleo');
    expect(await status(ben)).toBe('active');
    await act(ben, answer);
    expect(await caller()).toBeUndefined();
    expect(await ben.evaluate(() => lab.call.getState().other?.userName)).toBe(
      answer === 'acceptIncoming' ? 'cleo' : 'ada',
    );
  }
  // As Ben moves on to Cleo, nobody is left in the call that Ada had hung up, so it is no longer
  // offered to her.
  await expect.poll(() => ada.evaluate(() => lab.call.getState().elsewhere)).toBeNull();
  await act(ben, 'endCall');
  expect(await live(ben)).toEqual([]);
});

test('a call goes on through a lost connection and a restarted server, and moves between devices', async ({
  browser,
  server,
}) => {
  let line: Awaited<ReturnType<typeof watchHubLine>> | undefined;
  const { ada, ben, call } = await openPair(browser, server, async (page) => {
    line = await watchHubLine(page);
  });
  await call();
  await expect.poll(() => status(ben)).toBe('incoming');
  await act(ben, 'acceptIncoming');
  await waitUntilAllHear([ada, ben]);

  // The ids of everyone Ben is connected to, joined by commas; with Ada alone it is just her id.
  const peerId = () => ben.evaluate(() => Object.keys(lab.call.getState().peers).join());
  const isBackUnderAnotherId = async (disturb: () => unknown) => {
    const before = await peerId();
    await disturb();
    // Matches exactly one id that doesn't begin with the old one. If that was `a1`, then `b2`
    // passes, but an empty text, `a1` and `a1,b2` don't.
    await expect.poll(peerId).toMatch(new RegExp(`^(?!${before})[^,]+$`));
    await waitUntilAllHear([ada, ben]);
  };
  const linksMade = () => ada.evaluate(() => lab.linksMade());
  const before = await linksMade();
  await isBackUnderAnotherId(async () => {
    line?.cut();
    // Both must hear each other while the line is still cut: the talk itself may not depend on the
    // hub.
    await waitUntilAllHear([ada, ben]);
    line?.mend();
  });
  await isBackUnderAnotherId(() => server.restart());
  // Ada came back under two new ids, yet her page made no further link, so the talk was carried on
  // and not set up anew.
  expect(await linksMade()).toBe(before);

  await ada.evaluate(() => lab.call.getState().toggleMute());
  const adasPhone = await openTalker(browser, server, 'ada');
  await adasPhone.evaluate(() => lab.settings.getState().update({ micGateThreshold: 0 }));
  // The second device must know of the call before it can take it over.
  await expect
    .poll(() => adasPhone.evaluate(() => lab.call.getState().elsewhere?.other.userName))
    .toBe('ben');
  await act(adasPhone, 'transferHere');
  await expect.poll(() => notice(ada)).toBe('Call moved to your other device');
  expect(await live(ada)).toEqual([]);
  await waitUntilAllHear([adasPhone, ben]);
  // Muted there, muted here.
  expect(await adasPhone.evaluate(() => lab.speaksTo())).toBe(0);
  await adasPhone.evaluate(() => lab.call.getState().toggleMute());
  expect(await adasPhone.evaluate(() => lab.speaksTo())).toBe(1);

  // Whoever takes over a call that the other has left is not told that it rings.
  await act(ben, 'endCall');
  // Ada's first page takes the call back from her phone and must learn that Ben is no longer in
  // it.
  await act(ada, 'transferHere');
  await expect.poll(() => ada.evaluate(() => lab.call.getState().otherLeft)).toBe(true);
});
