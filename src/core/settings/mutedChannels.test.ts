/*
 * Runs the muted-channel synchronisation against an in-memory server, with fake timers driving the
 * push delay. Toggles go through the real settings store, whose listener marks them in
 * localStorage and schedules a push. The tests then compare three things: the server's list, the
 * list here and the mark for unsent changes.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { applyTokens, currentGeneration } from '@/core/api/tokens';
import type { AuthSession } from '@/core/wire/account';
import { syncMutedChannels } from './mutedChannels';
import { useSettingsStore } from './settingsStore';

/** The server's list, with answers that can be held back. */
const server = vi.hoisted(() => ({
  list: [] as string[],
  pushes: [] as string[][],
  hold: undefined as Promise<void> | undefined,
  down: false,
}));

vi.mock('@/core/api/api', () => ({
  api: {
    muted: async () => {
      // Taken before the wait, so a held answer describes the list as it was when asked, like a
      // slow response.
      const answer = server.list;
      await server.hold;
      return answer;
    },
    setMuted: async (ids: string[]) => {
      if (server.down) throw new Error('unreachable');
      // A push is recorded on arrival, but changes the list only once the hold ends.
      server.pushes.push(ids);
      await server.hold;
      server.list = ids;
    },
  },
}));

const mutedHere = () => useSettingsStore.getState().mutedChannels;
const toggle = (id: string) => useSettingsStore.getState().toggleMuteChannel(id);
const isDirty = () => localStorage.getItem('velmora:mutesDirty') !== null;
/**
 * As long as the push delay; the async variant also lets promise callbacks run between timers.
 */
const pushDelay = () => vi.advanceTimersByTimeAsync(300);

function holdServer(): () => Promise<void> {
  let resolve = () => {};
  server.hold = new Promise((done) => {
    resolve = done;
  });
  // Clears the hold before resolving, so later requests pass straight through, then advances by
  // zero to let the waiting promises settle.
  return async () => {
    server.hold = undefined;
    resolve();
    await vi.advanceTimersByTimeAsync(0);
  };
}

beforeEach(() => {
  vi.useFakeTimers();
  // Also removes the synced mark, so a test starts as a new device unless it sets that mark
  // itself.
  localStorage.clear();
  useSettingsStore.setState({ mutedChannels: [] });
  Object.assign(server, { list: [], pushes: [], hold: undefined, down: false });
});

// Each toggle restarts the timer, so one push goes out; "a" was muted and unmuted again, which
// leaves only "b".
it('sends quick toggles as one list', async () => {
  toggle('a');
  toggle('b');
  toggle('a');
  await pushDelay();
  expect(server.pushes).toEqual([['b']]);
  expect(isDirty()).toBe(false);
});

// The list is set without a toggle, so nothing is marked unsent. The first synchronisation pushes
// it because the server has none; by the second the device counts as synced, and the server's
// empty list wins.
it('offers a new device’s list to an empty server, and later follows the server', async () => {
  useSettingsStore.setState({ mutedChannels: ['a'] });
  await syncMutedChannels();
  expect(server.list).toEqual(['a']);

  server.list = [];
  await syncMutedChannels();
  expect(mutedHere()).toEqual([]);
});

it('keeps a change that could not be sent for the next synchronisation', async () => {
  server.down = true;
  toggle('a');
  await pushDelay();
  await syncMutedChannels();
  expect(isDirty()).toBe(true);

  server.down = false;
  await syncMutedChannels();
  expect([server.list, isDirty()]).toEqual([['a'], false]);
});

// The mark begins with the id of whoever toggled. For "ben" it therefore reads as no unsent
// changes, and the server's list is taken over.
it('never sends it for somebody else who signs in here by then', async () => {
  const signIn = (id: string) =>
    applyTokens({ refreshToken: 'r', accessToken: 'a', user: { id } } as AuthSession, currentGeneration());
  await signIn('ada');
  server.down = true;
  toggle('a');
  await pushDelay();

  await signIn('ben');
  Object.assign(server, { list: ['b'], down: false });
  await syncMutedChannels();
  expect([server.list, mutedHere()]).toEqual([['b'], ['b']]);
});

it('keeps toggles made while the server’s list is on its way', async () => {
  localStorage.setItem('velmora:mutesSynced', '1');
  useSettingsStore.setState({ mutedChannels: ['a'] });
  server.list = ['a', 'b'];
  const release = holdServer();
  const synced = syncMutedChannels();
  // Lets the synchronisation start its request first. Otherwise it would find the toggles already
  // marked and push instead of merging.
  await vi.advanceTimersByTimeAsync(0);
  toggle('a');
  toggle('c');
  await pushDelay();
  await release();
  await synced;
  await vi.advanceTimersByTimeAsync(0);

  expect(mutedHere()).toEqual(['b', 'c']);
  expect(server.list).toEqual(['b', 'c']);
});

// "b" ends up unmuted here and was toggled, so that decision beats the server's entry; "a" and "c"
// were never touched here and stay.
it('adds to what other devices have muted when a new device mutes something first', async () => {
  server.list = ['a', 'b', 'c'];
  toggle('d');
  toggle('b');
  toggle('b');
  await pushDelay();
  expect([server.list, mutedHere()]).toEqual([
    ['a', 'c', 'd'],
    ['a', 'c', 'd'],
  ]);
});

// Here the list is a, b, d and only "d" was toggled. "a" is gone from the server and is dropped,
// "c" is new there and goes first, then come "b" and "d".
it('leaves what other devices have muted and unmuted since the last synchronisation', async () => {
  server.list = ['a', 'b'];
  await syncMutedChannels();
  server.list = ['b', 'c'];
  toggle('d');
  await pushDelay();
  expect([server.list, mutedHere()]).toEqual([
    ['c', 'b', 'd'],
    ['c', 'b', 'd'],
  ]);
});

it('keeps the list, and a change that waits to be sent, when the settings are reset', async () => {
  localStorage.setItem('velmora:mutesSynced', '1');
  useSettingsStore.setState({ mutedChannels: ['a'] });
  server.list = ['a'];
  toggle('b');
  useSettingsStore.getState().reset();
  await pushDelay();
  expect(server.list).toEqual(['a', 'b']);

  useSettingsStore.getState().reset();
  toggle('c');
  await pushDelay();
  expect(server.list).toEqual(['a', 'b', 'c']);
});

// The push compares the list's identity before and after its requests; the toggle of "b" replaced
// the array, so the mark survives for the second push.
it('keeps a toggle made while a push is on its way marked until it is sent too', async () => {
  localStorage.setItem('velmora:mutesSynced', '1');
  toggle('a');
  const release = holdServer();
  await pushDelay();
  toggle('b');
  await release();
  expect(isDirty()).toBe(true);
  await pushDelay();
  expect([server.list, isDirty()]).toEqual([['a', 'b'], false]);
});
