// @vitest-environment node
import { expect, onTestFinished, test, vi } from 'vitest';
import type { ServerEvent } from '@/core/wire/events';
import { firstChannel, startServer } from '../testServer';

test('an event is run by its maker and starts by itself', async () => {
  // Only setInterval is faked, and before the server starts, so that its event clock can be moved
  // by hand. Date stays real, which is why start times are set relative to now.
  vi.useFakeTimers({ toFake: ['setInterval'] });
  const { signIn, app } = await startServer();
  const [ben, dan] = [await signIn('ben'), await signIn('dan')];
  const server = [...app.world.servers.values()].find(({ name }) => name === 'Trail Runners');
  const path = `/api/servers/${server?.id}/events`;
  const plan = {
    name: 'Hill repeats',
    description: null,
    locationType: 'External',
    channelId: null,
    externalLocation: 'The old mill',
    startTime: new Date().toISOString(),
    frequency: 'DoesNotRepeat',
    coverImageUrl: null,
  };
  const event = await ben.call<ServerEvent>('POST', path, plan);

  // The event was due when it was made, so the first 15-second tick within this minute starts it.
  vi.advanceTimersByTime(60_000);
  expect(await dan.call('GET', path)).toMatchObject([{ status: 'Active', isInterested: false }]);
  // It began while its maker was putting it off.
  const startTime = new Date(Date.now() + 3_600_000).toISOString();
  const putOff = () => ben.call('PATCH', `/api/events/${event.id}`, { ...plan, startTime });
  expect(await putOff()).toMatchObject({ status: 'Scheduled', startTime });
  await ben.call('POST', `/api/events/${event.id}/start`);
  vi.useRealTimers();
  // Dan neither made the event nor holds the right to manage it, so his call must fail.
  await expect(dan.call('POST', `/api/events/${event.id}/end`)).rejects.toThrow();
  await ben.call('POST', `/api/events/${event.id}/end`);
  // A single event stays ended, and the list leaves ended ones out.
  expect(await dan.call('GET', path)).toEqual([]);
});

test('a weekly event comes round again, and outlives its channel', async () => {
  vi.useFakeTimers({ toFake: ['setInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  const { signIn, base, app } = await startServer();
  const ada = await signIn('ada');
  const { server } = await firstChannel(ada);
  const channels = `/api/servers/${server.id}/channels`;
  const { id: channelId } = await ada.call<{ id: string }>('POST', channels, {
    name: 'Attic',
    type: 'Voice',
  });
  const startTime = new Date(Date.now() + 3_600_000).toISOString();
  const event = await ada.call<ServerEvent>('POST', `/api/servers/${server.id}/events`, {
    name: 'Attic concert',
    locationType: 'Voice',
    channelId,
    startTime,
    frequency: 'Weekly',
  });
  const path = `/api/events/${event.id}`;

  await expect(ada.call('POST', `${path}/end`)).rejects.toThrow('not live');
  await ada.call('POST', `${path}/start`);
  // The answer is a copy taken before the next round is planned, so it says Ended while the stored
  // event is already Scheduled again.
  expect(await ada.call('POST', `${path}/end`)).toMatchObject({ status: 'Ended', startTime });
  // It was started too early, and its date is still to come.
  expect(await ada.call('GET', path)).toMatchObject({ status: 'Scheduled', startTime });

  const record = app.world.events.get(event.id);
  // Seven hours is past the six that an event may be live or overdue, so a single tick ends it.
  const began = new Date(Date.now() - 7 * 3_600_000);
  const next = new Date(began);
  next.setDate(next.getDate() + 7);
  // Forgotten while live, or missed because the server was down.
  for (const left of [{ status: 'Active', liveSince: began.getTime() }, { status: 'Scheduled' }] as const) {
    // Changes the stored record itself, so the server's next tick sees it.
    Object.assign(record ?? {}, left, { startTime: began.toISOString() });
    vi.advanceTimersByTime(15_000);
    expect(await ada.call('GET', path), left.status).toMatchObject({
      status: 'Scheduled',
      startTime: next.toISOString(),
      channelName: 'Attic',
    });
  }

  await ada.call('DELETE', `${channels}/${channelId}`);
  expect(await ada.call('GET', path)).toMatchObject({ channelId: null, channelName: 'Attic' });
  await expect(ada.call('POST', `${path}/start`)).rejects.toThrow('choose another');
  // Without following the redirect, its location header can be read.
  const shared = await fetch(`${base}/events/${event.id}`, { redirect: 'manual' });
  expect(shared.headers.get('location')).toBe(`/?event=${event.id}`);
});
