/*
 * Watches the home page while friends move about, and counts what the page asks for. Friends act
 * through hub connections without a page, and the lists at home are expected to follow. The
 * connections stay open until a test stops them, since leaving a channel does not end them. The
 * last test works with an installed clock, so that minutes pass at once.
 */
import { LOUNGE_HUB_PATH } from '@/core/wire/lounge';
import { expect, type TestServer, test } from './support/test';

interface Place {
  id: string;
  name: string;
}

/** A friend goes into a voice channel of Sunday Society. */
async function enterVoice(server: TestServer, userName: string, name: string) {
  // Ids are looked up by name through the API, as the person who enters, so that person must be a
  // member of the server. The connection is handed back open: "leave" gives up the channel, and
  // stopping the hub is left to the caller.
  const servers = (await server.call(userName, 'GET', '/api/servers')) as Place[];
  const home = servers.find((one) => one.name === 'Sunday Society');
  const channels = (await server.call(userName, 'GET', `/api/servers/${home?.id}/channels`)) as Place[];
  const hub = await server.openHub(userName);
  const channelId = channels.find((channel) => channel.name === name)?.id;
  await hub.invoke('JoinVoice', channelId);
  return { hub, leave: () => hub.invoke('LeaveVoice', channelId) };
}

test('home shows where friends are as they come and go, and leads there', async ({
  page,
  server,
  signIn,
}) => {
  await signIn(page, 'ada');
  const live = page.getByRole('region', { name: 'Live now' });
  const online = page.getByRole('region', { name: 'Friends online' });
  await expect(live.getByRole('listitem')).toContainText('The Long Ferry');
  await expect(online).not.toContainText('Ben');
  // The height is taken while the list has one entry and compared when it has two. Friends who
  // come in must not push down what lies below.
  const height = async () => (await live.boundingBox())?.height;
  const emptyHeight = await height();

  const ben = await enterVoice(server, 'ben', 'Living room');
  const dan = await enterVoice(server, 'dan', 'Late night');
  // The event and "Living room" make two. Dan goes to where the event is, so he adds no entry of
  // his own.
  await expect(live.getByRole('listitem')).toHaveCount(2);
  await expect(online.getByRole('listitem').filter({ hasText: 'Ben' })).toContainText('In Living room');
  await ben.hub.invoke('SetActivity', 'Corner Kart');
  await expect(online.getByRole('listitem').filter({ hasText: 'Ben' })).toContainText('Playing Corner Kart');
  expect(await height()).toBe(emptyHeight);

  const benAtHome = await server.openHub('ben', LOUNGE_HUB_PATH);
  // Ben enters his own room: the id passed is his, taken from the server's data by his user name.
  // This is a second connection beside the one for voice.
  await benAtHome.invoke(
    'JoinDen',
    [...server.world.users.values()].find((one) => one.userName === 'ben')?.id,
  );
  await online.getByText('Ben', { exact: true }).click();
  await page.getByRole('button', { name: "Join Ben's room" }).click();
  await expect(page.getByRole('dialog', { name: 'Profile of Ben' })).toBeHidden();
  // The button shows that the join has become a request still waiting for an answer. Taking it
  // back leaves nothing open before Ben's connection is stopped.
  await page.getByRole('button', { name: 'Cancel request' }).click();
  await benAtHome.stop();
  await expect(online).not.toContainText('In My Room');

  await dan.leave();
  // The event in there goes on without anybody.
  await expect(live.getByRole('listitem')).toHaveCount(2);
  await live.getByRole('button', { name: 'Join Living room' }).click();
  await expect(page.getByRole('heading', { name: 'Living room' })).toBeVisible();
  await Promise.all([ben.hub.stop(), dan.hub.stop()]);
});

test('in a narrow window, the activity of friends keeps its filters in view', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 800, height: 900 });
  await signIn(page, 'ada');
  await page.getByRole('button', { name: 'Show activity' }).click();
  await expect(page.getByRole('radio', { name: 'Watched' })).toBeInViewport({ ratio: 1 });
});

test('home follows the news only while somebody can see it', async ({ page, signIn }) => {
  // The clock has to be installed before the page loads, or its timers would run on real time and
  // runFor would not move them.
  await page.clock.install();
  await signIn(page, 'ada');
  const highlights = page.getByRole('region', { name: 'Friend highlights' }).getByRole('listitem');
  await expect(highlights.first()).toBeVisible();
  // Counting starts when the first highlights are on the screen, so that the requests of the first
  // load stay out of it.
  let asked = 0;
  page.on('request', (request) => {
    if (/highlights|friends-now/.test(request.url())) asked++;
  });
  // Just over a minute brings two requests, counted together over both addresses. The count is
  // polled because the clock jumps while the requests take real time.
  await page.clock.runFor(61_000);
  await expect.poll(() => asked).toBe(2);

  await page.evaluate(() => {
    // A property on the document itself hides the built-in one. It must be configurable to be
    // redefined below, and the event is sent by hand because the change of value fires none.
    Object.defineProperty(document, 'hidden', { configurable: true, get: () => true });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await page.clock.runFor(120_000);
  // Two minutes unseen would have brought further requests at the earlier pace, but the count
  // stays at 2.
  expect(asked).toBe(2);
  await page.evaluate(() => {
    Object.defineProperty(document, 'hidden', { get: () => false });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  // Being visible again is enough: the clock is not moved, and two more requests make 4.
  await expect.poll(() => asked).toBe(4);
});
