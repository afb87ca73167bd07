/*
 * Runs the real stores and startServerSync against a mocked api, and checks which channels,
 * selection, unread counts and overlays result. Channel answers are held back in asked, so a test
 * decides when and in which order they arrive. Each test starts with server a open and its channel
 * request waiting as asked[0]; settled lets the work that follows an answer finish before anything
 * is checked.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useChatStore } from '@/core/chat/chatStore';
import { serverLayout, serverMembers } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import type { Channel, Server, ServerMember } from '@/core/wire/servers';
import { openOverlay, useOverlaysStore } from './overlaysStore';
import { startServerSync } from './serverSync';
import { openChannel, openServer, selectedChannelId, useWorkspaceStore } from './workspaceStore';

/**
 * Only the fields these tests need; the cast stands in for the rest.
 */
const channel = (id: string, type: Channel['type'] = 'Text') => ({ id, type, name: id }) as Channel;
const named = (id: string) => ({ id, name: id }) as Server;
const ids = (serverId: string) => serverLayout.get(serverId).value.channels.map(({ id }) => id);
/**
 * A timer runs after the promise callbacks already queued, so chains of resolved answers are
 * through by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

/** The channel answers still to be given, in the order they were asked for. */
let asked: { serverId: string; answer: (channels: Channel[]) => void; fail: () => void }[];
/**
 * Does nothing until a sync has started, so the cleanup can call it in any case.
 */
let stop = () => {};
let round = 0;
/** Ids of this test's own, because what is known of a server is kept. */
let [a, b] = ['', ''];

beforeEach(async () => {
  asked = [];
  // The first test works with a1 and b1, the second with a2 and b2.
  round += 1;
  [a, b] = [`a${round}`, `b${round}`];
  vi.spyOn(api, 'servers').mockResolvedValue([named(a), named(b)]);
  vi.spyOn(api, 'serverMembers').mockImplementation(async (id) => [{ id: `${id}-member` } as ServerMember]);
  // Categories fail throughout, and the layouts are still expected to become ready without them.
  vi.spyOn(api, 'serverCategories').mockRejectedValue(new Error('down'));
  // Each request stays open until its test calls answer or fail.
  vi.spyOn(api, 'serverChannels').mockImplementation(
    (serverId) =>
      new Promise((answer, reject) =>
        asked.push({ serverId, answer, fail: () => reject(new Error('down')) }),
      ),
  );
  useServersStore.setState({ servers: [named(a), named(b)], currentId: a });
  useWorkspaceStore.setState({ selection: null });
  stop = startServerSync();
  await settled();
});

// Wrapped in a function because stop is assigned anew for each sync; passing it directly would
// keep the empty one from above.
afterEach(() => stop());

test('a late answer stays with its own server', async () => {
  openServer(b);
  // One request for each server entered, so asked[0] belongs to a and asked[1] to b.
  expect(asked.map(({ serverId }) => serverId)).toEqual([a, b]);
  expect(ids(b)).toEqual([]);

  asked[1]?.answer([channel('b-voice', 'Voice'), channel('b-text')]);
  await settled();
  asked[0]?.answer([channel('a-text')]);
  await settled();
  expect(ids(b)).toEqual(['b-voice', 'b-text']);
  expect(serverLayout.get(b).state).toBe('ready');
  expect(serverMembers.get(b)).toMatchObject({ state: 'ready', value: [{ id: `${b}-member` }] });
  // The voice channel stands first in the list, yet the text channel is selected, and the late
  // answer for a has not moved the selection.
  expect(selectedChannelId()).toBe('b-text');

  // Back again: what is known shows at once, and the newest answer wins whatever comes later.
  openServer(a);
  // Checked before any new answer, so this comes from what the earlier visit left.
  expect(selectedChannelId()).toBe('a-text');
  await settled();
  // Coming back has asked as asked[2]; this makes the watched layout ask once more, as asked[3].
  // The newer one is answered first.
  serverLayout.outdate();
  asked[3]?.answer([channel('a-new')]);
  await settled();
  asked[2]?.answer([channel('a-text')]);
  await settled();
  expect(ids(a)).toEqual(['a-new']);
  expect(selectedChannelId()).toBe('a-new');
});

test('a server that cannot be loaded shows nothing of the one before', async () => {
  asked[0]?.answer([channel('a-text')]);
  await settled();
  openServer(b);
  asked[1]?.fail();
  await settled();
  expect(serverLayout.get(b)).toMatchObject({ state: 'failed', value: { channels: [] } });
  // Nothing is selected, rather than a channel of the server just left.
  expect(selectedChannelId()).toBeNull();
});

test('news of a server that was never opened count for it', async () => {
  asked[0]?.answer([channel('a-text')]);
  await settled();
  // No server is known for this channel, which makes the sync ask for b's layout although a is
  // open.
  useChatStore.setState({ unread: { [`${b}-text`]: 2 } });
  asked[1]?.answer([channel(`${b}-text`)]);
  await settled();
  expect(useChatStore.getState().channelServer[`${b}-text`]).toBe(b);
});

test('what is unread in a channel that goes away counts no more', async () => {
  // With nothing unread on the server's side, reading the counts anew has to clear the stale one.
  vi.spyOn(api, 'getUnread').mockResolvedValue({ channels: {}, conversations: {} });
  asked[0]?.answer([channel(`${a}-text`), channel(`${a}-old`)]);
  await settled();
  useChatStore.setState({ unread: { [`${a}-old`]: 2 } });
  serverLayout.outdate();
  asked.at(-1)?.answer([channel(`${a}-text`)]);
  await settled();
  expect(useChatStore.getState().unread).toEqual({});

  // With its whole server.
  useChatStore.setState({ unread: { [`${a}-text`]: 1 } });
  // Server a leaves the list, so its channels are gone without any new layout for it.
  useServersStore.setState({ servers: [named(b)], currentId: b });
  await settled();
  expect(useChatStore.getState().unread).toEqual({});
});

test('a channel opened together with its server stays selected', async () => {
  useWorkspaceStore.setState({ channelSearch: 'gen' });
  // Selects the second channel before the list is known; when the list arrives, the first one must
  // not take over.
  openChannel('b-second', b);
  expect(useWorkspaceStore.getState().channelSearch).toBe('');
  asked[1]?.answer([channel('b-first'), channel('b-second')]);
  await settled();
  expect(selectedChannelId()).toBe('b-second');

  // The workspace can be taken away for a while.
  stop();
  stop = startServerSync();
  expect(selectedChannelId()).toBe('b-second');

  // Deleted elsewhere.
  serverLayout.outdate();
  // The restart has asked as well, so the newest request is taken from the end. Without b-second
  // in the list, the selection falls back to b-first.
  asked.at(-1)?.answer([channel('b-first')]);
  await settled();
  expect(selectedChannelId()).toBe('b-first');
});

test('what belongs to a server closes with it, in place of changing the next one', () => {
  openOverlay('serverSettings', { tab: 'members' });
  openOverlay('voiceInvite', { id: 'sofa', name: 'Sofa' });
  openOverlay('prompt', 'create-channel');
  openOverlay('serverMenu', { x: 0, y: 0, serverId: a });
  useWorkspaceStore.setState({ membersOpen: true });
  // Closing happens within this call, so the checks follow without waiting.
  useServersStore.setState({ servers: [named(b)], currentId: b });
  expect(useWorkspaceStore.getState().membersOpen).toBe(false);
  expect(Object.values(useOverlaysStore.getState()).filter(Boolean)).toEqual([]);

  // This prompt belongs to no server, so a switch leaves it open.
  openOverlay('prompt', 'create-server');
  useServersStore.setState({ servers: [named(a)], currentId: a });
  expect(useOverlaysStore.getState().prompt).toBe('create-server');
});
