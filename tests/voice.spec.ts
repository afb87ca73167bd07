/*
 * Checks voice beneath the visible page, by calling the stores that the lab object offers in each
 * talker's page and reading their state back. A typical test opens talkers, joins them to the
 * voice channel, waits until all hear each other, disturbs something and compares. Counting the
 * links made tells whether a conversation went on or was merely rebuilt. The server runs within
 * reach of the test, which restarts it, reads its world and changes its roles directly. Functions
 * given to page.evaluate run in the browser, so values from the test have to be passed as
 * arguments.
 */
import type { Page } from '@playwright/test';
import { Permission, setPermissionBit } from '@/core/wire/permissions';
import type { Conversation } from '@/core/wire/social';
import { watchHubLine } from './support/hubLine';
import { openTalker, voiceChannel, waitUntilAllHear } from './support/talkers';
import type { TalkLab } from './support/talkLab';
import { expect, test } from './support/test';

declare const lab: TalkLab;

/**
 * Settles when the store's own join has, because evaluate waits for a returned promise. Without
 * the argument, the id would be unknown in the page.
 */
const join = (page: Page, channelId: string) =>
  page.evaluate((id) => lab.voice.getState().join(id), channelId);
const peerIds = (page: Page) => page.evaluate(() => Object.keys(lab.voice.getState().peers));
const live = (page: Page) => page.evaluate(() => lab.live());

test('three people hear each other once, over the same links also after the server was restarted twice', async ({
  browser,
  server,
}) => {
  const people = await Promise.all(['ada', 'ben', 'cleo'].map((name) => openTalker(browser, server, name)));
  const [ada] = people as [Page];
  await Promise.all(people.map((page) => join(page, voiceChannel(server))));
  await waitUntilAllHear(people);

  // One count for each person. If the three still show the same numbers at the end, no link was
  // replaced during the two restarts.
  const linksMade = () => Promise.all(people.map((page) => page.evaluate(() => lab.linksMade())));
  const links = await linksMade();
  // Peers are listed under ids that change with a restart. Ada has two peers, so the second
  // restart is overcome once two ids appear that are not among these.
  const before = await peerIds(ada);
  const hubIds = () => Promise.all(people.map((page) => page.evaluate(() => lab.hub().connectionId)));
  const formerHubIds = await hubIds();
  // Waiting for one new hub id between the restarts makes the second fall into the middle of the
  // recovery. An id that is missing during reconnection does not count as new.
  await server.restart();
  // The first has found it again, and others perhaps not yet, when it falls once more.
  await expect.poll(async () => (await hubIds()).some((id) => id && !formerHubIds.includes(id))).toBe(true);
  await server.restart();
  await expect.poll(async () => (await peerIds(ada)).filter((id) => !before.includes(id)).length).toBe(2);
  await waitUntilAllHear(people);
  expect(await linksMade()).toEqual(links);
});

test('whoever loses the server for a while goes on talking over the same links', async ({
  browser,
  server,
}) => {
  const ada = await openTalker(browser, server, 'ada');
  // Assigned inside the callback that openTalker is given, which the type checker cannot follow;
  // hence the undefined in its type and the question marks at its uses.
  let line: Awaited<ReturnType<typeof watchHubLine>> | undefined;
  const ben = await openTalker(browser, server, 'ben', async (page) => {
    line = await watchHubLine(page);
  });
  const people = [ada, ben];
  for (const page of people) await join(page, voiceChannel(server));
  await waitUntilAllHear(people);
  // Ben is the only peer, so the first id is his. It is kept to tell his old entry from the new
  // one after the line is mended.
  const [former] = await peerIds(ada);
  const linksMade = () => ada.evaluate(() => lab.linksMade());
  const before = await linksMade();
  const sharers = () => ada.evaluate(() => Object.values(lab.voice.getState().screenSharers).flat().length);
  await ben.evaluate(() => lab.voice.getState().toggleScreen());
  await expect.poll(sharers).toBe(1);

  line?.cut();
  // Without this wait, the next check could pass while the line still seemed whole, and would
  // prove nothing about talking without the server.
  await expect.poll(() => ben.evaluate(() => lab.hub().state)).not.toBe('Connected');
  await waitUntilAllHear(people);
  // What changes meanwhile is told afterwards.
  await ben.evaluate(async () => {
    // The screen was on, so this ends it, while mute and camera go on. Afterwards Ada should
    // therefore see him muted, with one picture and no sharer.
    lab.voice.getState().toggleMute();
    await lab.voice.getState().toggleScreen();
    await lab.voice.getState().toggleCamera();
  });
  // Ada still has the server, but Ben cannot be told of her camera until his line is mended. Thus
  // each of the two has one picture to catch up on.
  await ada.evaluate(() => lab.voice.getState().toggleCamera());
  line?.mend();

  const peer = () =>
    ada.evaluate(() => Object.entries(lab.voice.getState().peers).map(([id, { muted }]) => [id, muted]));
  // The whole list is compared, so Ben's former entry lingering beside the new one would fail as
  // well.
  await expect.poll(peer).toEqual([[expect.not.stringMatching(former ?? ''), true]]);
  const pictures = (page: Page) => () =>
    page.evaluate(() => Object.keys(lab.voice.getState().videoStreams).length);
  for (const page of people) await expect.poll(pictures(page)).toBe(1);
  await expect.poll(sharers).toBe(0);
  await waitUntilAllHear(people);
  expect(await linksMade()).toBe(before);
});

test('whoever hangs up while the server is away is gone for the others as soon as it is back', async ({
  browser,
  server,
}) => {
  const [ada, ben] = [await openTalker(browser, server, 'ada'), await openTalker(browser, server, 'ben')];
  for (const page of [ada, ben]) await join(page, voiceChannel(server));
  await waitUntilAllHear([ada, ben]);
  // Not awaited here, since Ada has to hang up while the server is still away. The promise is
  // awaited once she has left.
  const isBack = server.restart();
  await expect.poll(() => ada.evaluate(() => lab.hub().state)).not.toBe('Connected');
  await ada.evaluate(() => lab.voice.getState().leave());
  await isBack;
  await expect.poll(() => ben.evaluate(() => lab.hub().state)).toBe('Connected');
  // The short limit is the point: Ada must vanish upon the server's return, not after some long
  // wait for her.
  await expect.poll(() => peerIds(ben), { timeout: 3000 }).toEqual([]);
});

test('a music bot is heard beside the people, whoever was there first', async ({ browser, server }) => {
  const [ada, ben] = [await openTalker(browser, server, 'ada'), await openTalker(browser, server, 'ben')];
  const channelId = voiceChannel(server);
  await join(ada, channelId);
  // A second connection of Ada's, used to write the bot's commands into a text channel of the same
  // server without touching her page's voice.
  const inside = await server.openHub('ada');
  const serverId = server.world.channels.get(channelId)?.serverId;
  const text = [...server.world.channels.values()].find(
    (channel) => channel.serverId === serverId && channel.type === 'Text',
  );
  // Ada has to be fully inside before the bot is called. So she is there before it, and Ben comes
  // after it; both orders are covered.
  await expect.poll(() => ada.evaluate(() => lab.voice.getState().connecting)).toBe(false);
  await inside.invoke('SendMessage', text?.id, '/play something', null, null);
  const heard = (page: Page) => () => page.evaluate(() => lab.heard());
  await expect.poll(heard(ada)).toBe(1);
  await join(ben, channelId);
  // Two sources for Ben are Ada and the bot, and for Ada they are Ben and the bot. Once the bot
  // has left, one remains.
  await expect.poll(heard(ben)).toBe(2);
  await expect.poll(heard(ada)).toBe(2);
  await inside.invoke('SendMessage', text?.id, '/leave', null, null);
  await expect.poll(heard(ben)).toBe(1);
});

test('muted before joining means muted inside, for everyone', async ({ browser, server }) => {
  const [ada, ben] = [await openTalker(browser, server, 'ada'), await openTalker(browser, server, 'ben')];
  // With the threshold at zero, the gate is no reason for Ada's silence, so the 0 below has to
  // come from the mute.
  await ada.evaluate(() => lab.settings.getState().update({ micGateThreshold: 0 }));
  await ada.evaluate(() => lab.voice.getState().toggleMute());
  await join(ada, voiceChannel(server));
  await join(ben, voiceChannel(server));
  await waitUntilAllHear([ada, ben]);
  expect(await ada.evaluate(() => lab.speaksTo())).toBe(0);
  await expect
    .poll(() => ben.evaluate(() => Object.values(lab.voice.getState().peers).map(({ muted }) => muted)))
    .toEqual([true]);
  await ada.evaluate(() => lab.voice.getState().toggleMute());
  // Read once, without polling: unmuting has to take effect by the time toggleMute has finished.
  expect(await ada.evaluate(() => lab.speaksTo())).toBe(1);
});

test('a shared screen arrives as such, and sounds only for those who watch it', async ({
  browser,
  server,
}) => {
  const [ada, ben] = [await openTalker(browser, server, 'ada'), await openTalker(browser, server, 'ben')];
  for (const page of [ada, ben]) await join(page, voiceChannel(server));
  await ada.evaluate(async () => {
    await lab.voice.getState().toggleCamera();
    await lab.voice.getState().toggleScreen();
  });
  // A pair of counts, cameras first and screens second: [1, 1] means that both arrived and were
  // told apart, [1, 0] that the camera alone is left.
  const pictures = () =>
    ben.evaluate(() => {
      const { videoStreams, screenStreams } = lab.voice.getState();
      return [videoStreams, screenStreams].map((streams) => Object.values(streams).length);
    });
  await expect.poll(pictures).toEqual([1, 1]);
  const watch = () =>
    ben.evaluate(() => {
      const { screenStreams, watchScreenAudio } = lab.voice.getState();
      for (const { id } of Object.values(screenStreams)) watchScreenAudio(id);
      // Read from a fresh state, because the one taken apart above dates from before the watching
      // began.
      return lab.voice.getState().watchedScreenIds.length;
    });
  expect(await watch()).toBe(1);
  const screenTracks = () =>
    ben.evaluate(() =>
      Object.values(lab.voice.getState().screenStreams)
        .flatMap((stream) => stream.getTracks().map(({ kind }) => kind))
        .sort(),
    );
  // No sound of the shared screen is expected yet; the setting for it is turned on only before the
  // second sharing.
  expect(await screenTracks()).toEqual(['video']);
  // Stopped and shared again, it must be watched again; and sound that is new belongs to the same screen.
  await ada.evaluate(() => lab.voice.getState().toggleScreen());
  await expect.poll(pictures).toEqual([1, 0]);
  await expect.poll(() => ben.evaluate(() => lab.pictures())).toBe(0);
  await ada.evaluate(async () => {
    lab.settings.getState().update({ shareAppAudio: true });
    await lab.voice.getState().toggleScreen();
  });
  await expect.poll(pictures).toEqual([1, 1]);
  await expect.poll(screenTracks).toEqual(['audio', 'video']);
  // Watching is not carried over from the first sharing to the second, although Ben watched the
  // first and never stopped by himself.
  expect(await ben.evaluate(() => lab.voice.getState().watchedScreenIds)).toEqual([]);
});

test('nothing stays live after leaving, whatever was on its way', async ({ browser, server }) => {
  let line: Awaited<ReturnType<typeof watchHubLine>> | undefined;
  const page = await openTalker(browser, server, 'ada', async (opened) => {
    line = await watchHubLine(opened);
  });
  const channelId = voiceChannel(server);
  // These functions are sent to the page as text, so they may use nothing from the test around
  // them: just their own id and the page's globals.
  const waysOut: Record<string, (id: string) => unknown> = {
    'with everything on': async (id) => {
      const { join, toggleCamera, toggleScreen, leave } = lab.voice.getState();
      await join(id);
      await Promise.all([toggleCamera(), toggleScreen()]);
      void leave();
    },
    'while the microphone opens': (id) => {
      // Holding the devices first keeps the join waiting for the microphone, so that the leaving
      // after 50 ms falls into that wait.
      lab.holdDevices();
      void lab.voice.getState().join(id);
      setTimeout(() => void lab.voice.getState().leave(), 50);
    },
    'while camera and picker are open': async (id) => {
      const { join, toggleCamera, toggleScreen, leave } = lab.voice.getState();
      await join(id);
      lab.holdDevices();
      // Neither call is awaited, as both would wait for devices that are held back. Leaving
      // overtakes them, and whatever they obtain later has to be stopped.
      void toggleCamera();
      void toggleScreen();
      void leave();
    },
    'after clicking in and out': (id) => {
      // In, out and in again happen within one turn, before any of them can finish. The last word
      // is the leaving after 100 ms, so nobody may be inside at the end.
      const { join, leave } = lab.voice.getState();
      void join(id);
      void leave();
      void join(id);
      setTimeout(() => void leave(), 100);
    },
  };
  for (const [how, leave] of Object.entries(waysOut)) {
    await test.step(how, async () => {
      // Putting a function into a template gives its source, and JSON.stringify quotes the id, so
      // the page receives a complete call.
      await page.evaluate(`(${leave})(${JSON.stringify(channelId)})`);
      // The first pause outlasts the timers of 50 and 100 ms above. The second gives devices
      // released only now time to arrive, since those too must not stay live.
      await page.waitForTimeout(300);
      await page.evaluate(() => lab.freeDevices());
      await page.waitForTimeout(300);
      expect(await live(page)).toEqual([]);
      expect(await page.evaluate(() => lab.voice.getState().channelId)).toBeNull();
    });
  }

  // The server's answer must not be waited for: on a dead line it takes half a minute.
  await join(page, channelId);
  line?.freeze();
  // void keeps the leaving from being awaited, and the next check does not poll. So everything
  // must have stopped before any answer from the server.
  await page.evaluate(() => void lab.voice.getState().leave());
  expect(await live(page)).toEqual([]);
});

test('nobody hears a person who may not speak, whatever their page sends', async ({ browser, server }) => {
  const ada = await openTalker(browser, server, 'ada', async (page) => {
    await page.addInitScript(() => {
      // Audio elements created by script need not be part of the document, where a locator would
      // look. Recording them as they are made lets the test read whether they are muted.
      const players: HTMLAudioElement[] = [];
      Object.assign(window, { players });
      window.Audio = class extends Audio {
        constructor() {
          super();
          players.push(this);
        }
      };
    });
  });
  const ben = await openTalker(browser, server, 'ben');
  const channelId = voiceChannel(server);
  const serverId = server.world.channels.get(channelId)?.serverId;
  for (const page of [ada, ben]) {
    await page.evaluate((to) => lab.voice.getState().join(to.channelId, null, to.serverId), {
      channelId,
      serverId,
    });
  }
  await waitUntilAllHear([ada, ben]);
  const isBenSilent = () =>
    ada.evaluate(() => {
      const { players } = window as unknown as { players: HTMLAudioElement[] };
      // Players without a stream do not count. On an empty list this would be true, which is why
      // the check right after first demands false while everyone is heard.
      return players.filter(({ srcObject }) => srcObject).every(({ muted }) => muted);
    });
  expect(await isBenSilent()).toBe(false);

  // Writes straight into the server's world, past the requests that would normally change a role,
  // so another request has to follow before anyone is affected.
  async function letSpeak(on: boolean): Promise<void> {
    for (const role of server.world.roles.values()) {
      role.permissions = setPermissionBit(role.permissions, Permission.Speak, on);
    }
    // The server looks at everyone's rights after each change that it is asked for.
    await ada.request.post('/api/auth/login', { data: {} });
  }
  await letSpeak(false);
  await expect.poll(isBenSilent).toBe(true);
  // Without the right, pressing the button must not open the microphone: Ben stays muted and is
  // told why.
  await ben.evaluate(() => lab.voice.getState().toggleMute());
  expect(await ben.evaluate(() => lab.voice.getState())).toMatchObject({
    muted: true,
    notice: 'You are not allowed to speak here.',
  });
  await letSpeak(true);
  // This looks at Ada's players and not at Ben's microphone. It turns false as soon as the right
  // is back, although he still has to unmute himself, which comes next.
  await expect.poll(isBenSilent).toBe(false);
  await ben.evaluate(() => lab.voice.getState().toggleMute());
  expect(await ben.evaluate(() => lab.voice.getState().muted)).toBe(false);

  // Whoever may not show video any more is told so, and is not seen again until they want to be.
  await ben.evaluate(() => lab.voice.getState().toggleCamera());
  // This time the roles are changed through the server's own request, one for each role of this
  // server, and no additional nudge is needed.
  const roles = [...server.world.roles.values()].filter((role) => role.serverId === serverId);
  for (const { id, permissions } of roles) {
    await server.call('ada', 'PATCH', `/api/servers/${serverId}/roles/${id}`, {
      permissions: setPermissionBit(permissions, Permission.Video, false),
    });
  }
  // Ben presses nothing here: losing the right has to turn his camera off by itself.
  await expect.poll(() => ben.evaluate(() => lab.voice.getState().cameraOn)).toBe(false);
  expect(await ben.evaluate(() => lab.voice.getState().notice)).toContain('not allowed to show video');

  // In a call between the two, Ben is heard there; once he has left it, in the channel again.
  const adaId = [...server.world.users.values()].find(({ userName }) => userName === 'ada')?.id;
  const { id, user } = (await server.call('ben', 'POST', '/api/dms', { userId: adaId })) as Conversation;
  await ben.evaluate((given) => lab.call.getState().startCall(given.id, given.user, false), { id, user });
  await expect.poll(() => ada.evaluate(() => lab.call.getState().status)).toBe('incoming');
  await ada.evaluate(() => lab.call.getState().acceptIncoming());
  const bensInCall = () => ada.evaluate(() => Object.keys(lab.call.getState().peers).length);
  await expect.poll(bensInCall).toBe(1);
  await ben.evaluate(() => lab.call.getState().endCall());
  await expect.poll(bensInCall).toBe(0);
  // Not polled: once the call's peer is gone, Ben's sound in the channel must already be back.
  expect(await isBenSilent()).toBe(false);
});
