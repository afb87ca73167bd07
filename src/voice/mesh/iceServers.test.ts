/*
 * Checks how the server list is shared, renewed and kept when a fetch goes wrong, and when a
 * connection is held to relays. The list, its age and the running request live in the module's
 * scope, so each test loads its own copy. Tests that fetch replace `ice` on the API object loaded
 * along with that copy, as a spy on an earlier one would not be called.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { voiceApi } from '@/core/api/voiceApi';

const turn = [{ urls: ['stun:a.test', 'TURN:a.test'], username: 'u', credential: 'c' }];
const stun = [{ urls: 'stun:b.test' }];

/** The list lives as long as the page. */
async function freshPage() {
  vi.resetModules();
  const { voiceApi: api } = await import('@/core/api/voiceApi');
  return { api, ...(await import('./iceServers')) };
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

it('asks once for all who wait, and again half an hour later', async () => {
  vi.useFakeTimers();
  const { api, fetchIceServers, currentIceServers } = await freshPage();
  const ice = vi.spyOn(api, 'ice').mockResolvedValue({ iceServers: turn });
  await Promise.all([fetchIceServers(), fetchIceServers()]);
  expect(currentIceServers()).toEqual(turn);
  expect(ice).toHaveBeenCalledTimes(1);
  // One millisecond past the limit, as the age must exceed it. The renewal calls `ice` before it
  // first waits, so the count is right without an await.
  vi.setSystemTime(Date.now() + 30 * 60_000 + 1);
  currentIceServers();
  expect(ice).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});

it.each<[string, () => ReturnType<typeof voiceApi.ice>]>([
  ['is empty', async () => ({ iceServers: [] })],
  ['fails', () => Promise.reject(new Error('down'))],
  ['does not come', () => new Promise(() => {})],
])('keeps the last list when the answer %s', async (_, answer) => {
  vi.useFakeTimers();
  const { api, fetchIceServers } = await freshPage();
  const ice = vi.spyOn(api, 'ice').mockResolvedValueOnce({ iceServers: stun });
  await fetchIceServers();
  ice.mockImplementationOnce(answer);
  const kept = fetchIceServers();
  // The fetch's own time limit, which only the answer that never comes needs.
  await vi.advanceTimersByTimeAsync(4000);
  expect(await kept).toEqual(stun);
  vi.useRealTimers();
});

it('limits a connection to relays only where there is one', async () => {
  const { rtcConfiguration } = await freshPage();
  expect(rtcConfiguration(turn, true).iceTransportPolicy).toBe('relay');
  expect(rtcConfiguration(stun, true).iceTransportPolicy).toBe('all');
  expect(rtcConfiguration(turn, false).iceTransportPolicy).toBe('all');
});
