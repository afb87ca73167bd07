// @vitest-environment node
import { expect, test, vi } from 'vitest';
import type { ServerEvent } from '@/core/wire/events';
import { startServer } from '../testServer';

test('an event is run by its maker and starts by itself', async () => {
  vi.useFakeTimers({ toFake: ['setInterval'] });
  const { signIn, app } = await startServer();
  const [ben, dan] = [await signIn('ben'), await signIn('dan')];
  const server = [...app.world.servers.values()].find(({ name }) => name === 'Trail Runners');
  const path = `/api/servers/${server?.id}/events`;
  const event = await ben.call<ServerEvent>('POST', path, {
    name: 'Hill repeats',
    description: null,
    locationType: 'External',
    channelId: null,
    externalLocation: 'The old mill',
    startTime: new Date().toISOString(),
    frequency: 'DoesNotRepeat',
    coverImageUrl: null,
  });

  vi.advanceTimersByTime(60_000);
  vi.useRealTimers();
  expect(await dan.call('GET', path)).toMatchObject([{ status: 'Active', isInterested: false }]);
  await expect(dan.call('POST', `/api/events/${event.id}/end`)).rejects.toThrow();
  await ben.call('POST', `/api/events/${event.id}/end`);
  expect(await dan.call('GET', path)).toEqual([]);
});
