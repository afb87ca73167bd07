/*
 * Drives the real chat store with a fake hub, faked requests and a fake clock, then checks what
 * the store holds, what was requested and which notifications were shown. The store, the
 * connection and its handlers live on from case to case, so order matters: the first case makes
 * the connection that the later ones use. Before each case the answers of the api and the hub are
 * set anew, and the cases under "once connected" also start from reset stores. A typical case
 * pushes events, moves the clock and looks at the state.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { UnreadCounts } from '@/core/wire/account';
import type { ChatMessage } from '@/core/wire/messages';
import type { CurrentUser } from '@/core/wire/people';
import type { Channel, Server } from '@/core/wire/servers';
import { useChatStore } from './chatStore';

// The store gets the same module that exports fakeHub, so what a case pushes reaches the handlers
// the store attached.
vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));
vi.mock('@/core/sounds/uiSounds', () => ({
  uiSounds: { message: vi.fn(), mention: vi.fn(), notify: vi.fn() },
}));

/**
 * Asks for the state at each call, since a state kept in a variable would not show later changes.
 */
const chat = () => useChatStore.getState();
/**
 * Ben is somebody else to Ada, who is signed in. Cases that want her own messages pass authorId
 * 'ada'.
 */
const message = (id: number, more: Partial<ChatMessage> = {}) =>
  ({
    id,
    channelId: 'general',
    authorId: 'ben',
    authorDisplayName: 'Ben',
    content: 'hi',
    replyToId: null,
    replyCount: 0,
    ...more,
  }) as ChatMessage;
const idsIn = (channelId: string) => chat().messages[channelId]?.map(({ id }) => id);

/**
 * The faked requests read pages and counts when they are called, so a case can change them midway
 * as if the server had moved on.
 */
let pages: Record<string, ChatMessage[]>;
let counts: UnreadCounts;
let shown: string[];

/**
 * Taken before any case runs, so spreading it later puts back the fields the store began with.
 */
const initial = useChatStore.getState();
/**
 * Also lets promises settle between timers, so wait(0) is enough for answers that are already
 * there.
 */
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);

// One clock for the whole page: it must never go back between cases.
beforeAll(() => void vi.useFakeTimers());

beforeEach(() => {
  pages = {};
  counts = {};
  shown = [];
  window.velmora = { notifications: { show: ({ title, body }) => shown.push(`${title}: ${body}`) } };
  // Each case starts with the window out of focus.
  window.dispatchEvent(new Event('blur'));
  vi.spyOn(api, 'history').mockImplementation(async (id) => pages[id] ?? []);
  vi.spyOn(api, 'getUnread').mockImplementation(async () => counts);
  vi.spyOn(api, 'markChannelRead').mockResolvedValue(undefined);
  vi.spyOn(api, 'muted').mockResolvedValue([]);
  vi.spyOn(api, 'setMuted').mockResolvedValue(undefined);
  vi.spyOn(api, 'servers').mockResolvedValue([]);
  vi.spyOn(api, 'conversations').mockResolvedValue([]);
  vi.spyOn(api, 'friends').mockResolvedValue([]);
  vi.spyOn(api, 'pendingFriends').mockResolvedValue([]);

  useAuthStore.setState({
    status: 'authenticated',
    user: { id: 'ada', userName: 'ada', displayName: 'Ada' } as CurrentUser,
  });
  fakeHub.calls = [];
  // What hub methods answer. Cases put a pending promise here to play a slow or dead line.
  fakeHub.answer = () => null;
  fakeHub.isReachable = true;
});

// The handlers live as long as the page, so the first case is the page's first connection.
it('repeats a failed first connection, then becomes ready and learns the counts', async () => {
  counts = { channels: { news: 3 }, conversations: { dm: 2 } };
  fakeHub.isReachable = false;
  await chat().init();
  await wait(11_000);
  // init has returned although no connection came about, and the counts have not been taken over
  // yet.
  expect(chat()).toMatchObject({ connected: false, ready: false, unread: {} });

  fakeHub.isReachable = true;
  // Nobody calls init again: the next attempt comes by itself within this time.
  await wait(5000);
  expect(chat()).toMatchObject({ connected: true, ready: true, unread: { news: 3 } });
  // One answer holds both kinds of counts; those of conversations go to the social store.
  expect(useSocialStore.getState().unread).toEqual({ dm: 2 });
});

describe('once connected', () => {
  beforeEach(async () => {
    // Lets work left over from the case before run out before the stores are reset.
    await wait(1000);
    // The initial state dates from before the first connection, so connected and ready have to be
    // set by hand.
    useChatStore.setState({ ...initial, connected: true, ready: true, activeChannelId: null });
    useServersStore.setState({ servers: [{ id: 'garden', name: 'Garden' } as Server] });
    useSettingsStore.setState({ mutedChannels: [] });
    chat().registerChannels('garden', ['general', 'news']);
  });

  it('counts and announces a message elsewhere once, however often it is sent', async () => {
    const hello = message(1001);
    fakeHub.push('MessageReceived', hello);
    fakeHub.push('MessageReceived', hello);
    // Arrivals reach the store in batches, so it is looked at a moment later.
    await wait(100);
    expect(chat().unread.general).toBe(1);
    expect(idsIn('general')).toEqual([1001]);
    expect(shown).toEqual(['Ben · Garden: hi']);
  });

  it('marks the open channel read as messages come, without a request for each', async () => {
    chat().setActiveChannel('news');
    for (let id = 1; id <= 100; id += 1) fakeHub.push('MessageReceived', message(id, { channelId: 'news' }));
    await wait(5000);
    expect(chat().unread.news).toBe(0);
    // The last request has to name the newest message, however many were left out before it.
    expect(api.markChannelRead).toHaveBeenLastCalledWith('news', 100);
    expect(vi.mocked(api.markChannelRead).mock.calls.length).toBeLessThan(4);
  });

  it('marks an open table read as entries come, which would wait there again after a reload', async () => {
    chat().setActiveChannel('news');
    await wait(1000);
    // Forgets the requests that opening the channel made, so the entry's own is the only one
    // counted below.
    vi.mocked(api.markChannelRead).mockClear();
    const names = { channelName: 'news', serverName: 'Garden', authorName: 'Ben', entryTitle: 'Kites' };
    fakeHub.push('ChannelTableEntryAdded', {
      serverId: 'garden',
      channelId: 'news',
      rowId: 'kites',
      ...names,
    });
    // Checked without waiting: the request goes out while the event is handled.
    expect(api.markChannelRead).toHaveBeenCalledOnce();
  });

  // The number is that of all requests, the failed one included. A chat repeats its request, as it
  // still holds that message 7 was read. A table does not, as a late request would cover entries
  // nobody has seen.
  it.each([
    ['tells later how far a chat was read', false, 2],
    ['leaves a table’s entries unread that came meanwhile', true, 1],
  ])('on a lost line, %s', async (_what, isTable, posts) => {
    const id = isTable ? 'films' : 'plans';
    serverLayout.edit('garden', () => ({ channels: [{ id, isTable } as Channel], categories: [] }));
    chat().registerChannels('garden', [id]);
    pages[id] = [message(7, { channelId: id })];
    await chat().loadHistory(id);
    // Only the first request fails, so a repeat would get through.
    vi.mocked(api.markChannelRead).mockRejectedValueOnce(new TypeError('Failed to fetch'));
    chat().setActiveChannel(id);
    chat().setActiveChannel(null);
    await wait(20_000);
    expect(vi.mocked(api.markChannelRead).mock.calls).toEqual(Array(posts).fill([id, 7]));
  });

  it('draws a flood in few steps and keeps the order of events', async () => {
    let draws = 0;
    const stop = useChatStore.subscribe(() => {
      draws += 1;
    });
    // 200 messages at 5 ms each take a second, so fewer than 30 draws means that many messages
    // share one. They are Ada's own, which keeps notifications out of it.
    for (let id = 2001; id <= 2200; id += 1) {
      fakeHub.push('MessageReceived', message(id, { authorId: 'ada' }));
      await wait(5);
    }
    stop();
    expect(draws).toBeLessThan(30);

    // The edit and the deletion follow in the same moment as their messages, so they must be
    // applied after them and in order: 2201 goes, and 2202 stays with its new text.
    fakeHub.push('MessageReceived', message(2201, { authorId: 'ada' }));
    fakeHub.push('MessageReceived', message(2202, { authorId: 'ada' }));
    fakeHub.push('MessageEdited', message(2202, { content: 'edited' }));
    fakeHub.push('MessageDeleted', { channelId: 'general', messageId: 2201 });
    await wait(100);
    expect(
      chat()
        .messages.general?.slice(-2)
        .map(({ id }) => id),
    ).toEqual([2200, 2202]);
    expect(chat().messages.general?.at(-1)?.content).toBe('edited');
  });

  it('trims only when another channel opens, not when the window loses the focus', async () => {
    const long = Array.from({ length: 300 }, (_, i) => message(i + 1));
    chat().setActiveChannel('general');
    useChatStore.setState({ messages: { general: long }, historyComplete: { general: true } });
    // Plays the window losing the focus: no channel is active, but none has taken the place of
    // this one.
    chat().setActiveChannel(null);
    fakeHub.push('MessageReceived', message(301));
    chat().setActiveChannel('general');
    expect(idsIn('general')).toHaveLength(301);
    chat().setActiveChannel('news');
    expect(idsIn('general')).toHaveLength(50);
    // The cut leaves 50 of 301 messages, so the history is no longer complete and the older ones
    // must be loadable again.
    expect(chat().historyComplete.general).toBe(false);
  });

  it('does not bring back the count of a channel opened while the counts were on their way', async () => {
    let answer = (_counts: UnreadCounts) => {};
    // Holds the answer back until the case gives it, so that the channel opens and closes in
    // between.
    vi.mocked(api.getUnread).mockReturnValueOnce(
      new Promise((resolve) => {
        answer = resolve;
      }),
    );
    const seeding = chat().seedUnread();
    chat().setActiveChannel('news');
    chat().setActiveChannel(null);
    answer({ channels: { news: 4, general: 1 } });
    await seeding;
    // The answer still says 4 for news, from before it was opened. The count for general was not
    // touched meanwhile and is taken over.
    expect(chat().unread).toEqual({ general: 1 });
  });

  it('tells of unseen channels unless they are joined or muted', async () => {
    await chat().join('general');
    useSettingsStore.setState({ mutedChannels: ['news'] });
    // General is joined, news is muted and den is new. Den comes twice with the same message id
    // and counts once.
    for (const channelId of ['general', 'news', 'den', 'den']) {
      fakeHub.push('ServerActivity', { serverId: 'garden', channelId, messageId: 1 });
    }
    expect(chat().unread).toEqual({ den: 1 });
    expect(shown).toEqual(['New message · Garden: New activity in a channel']);
    // The event itself registered the channel, which is how the title above knows the server.
    expect(chat().channelServer.den).toBe('garden');
  });

  it('shows a second refusal for its full time', async () => {
    fakeHub.push('MessageRejected', { channelId: 'general', reason: 'Slow down.' });
    await wait(3000);
    fakeHub.push('MessageRejected', { channelId: 'general', reason: 'Still too fast.' });
    // Now 7.9 s after the first refusal and 4.9 s after the second: the first one's timer has
    // fired at 5 s and must have left this notice alone.
    await wait(4900);
    expect(chat().sendNotice?.text).toBe('Still too fast.');
    await wait(100);
    expect(chat().sendNotice).toBeNull();
  });

  it('shows somebody typing until 4 s after the last sign of it', async () => {
    fakeHub.push('UserTyping', { channelId: 'general', userId: 'ben' });
    await wait(3000);
    fakeHub.push('UserTyping', { channelId: 'general', userId: 'ben' });
    // The second sign came at 3 s and starts the 4 s anew, so Ben still types at 6.9 s and stops
    // at 7 s.
    await wait(3900);
    expect(chat().typing.general).toEqual(['ben']);
    await wait(100);
    expect(chat().typing.general).toEqual([]);
  });

  it('redraws nothing for a repeated presence snapshot', () => {
    fakeHub.push('PresenceChanged', ['ada', 'ben']);
    const before = chat();
    fakeHub.push('PresenceChanged', ['ada', 'ben']);
    // Compares identity, not content: a new state object would make subscribers run even with
    // equal values.
    expect(chat()).toBe(before);
  });

  it('shows no message as pinned again that was unpinned after the one before', async () => {
    const answers: ((pins: ChatMessage[]) => void)[] = [];
    vi.spyOn(api, 'channelPins').mockImplementation(() => new Promise((answer) => answers.push(answer)));
    const loading = chat().loadPins('general');
    answers[0]?.([message(1), message(2)]);
    await loading;
    // Each unpinning asks for the pins again, so answers[1] belongs to the first and answers[2] to
    // the second.
    for (const messageId of [1, 2])
      fakeHub.push('MessagePinChanged', { channelId: 'general', messageId, isPinned: false });
    answers[2]?.([]);
    await wait(0);
    // The older request is answered last and still lists message 2. Taking it over would undo the
    // newer, empty answer.
    answers[1]?.([message(2)]);
    await wait(0);
    expect(chat().pinned.general).toEqual([]);
  });

  it('misses nothing that is posted while it joins a channel on a slow line', async () => {
    let hear = () => {};
    const heard = new Promise<void>((resolve) => {
      hear = resolve;
    });
    // Holds both joins open until hear is called.
    fakeHub.answer = (method) => (method === 'JoinChannel' ? heard : null);
    const joining = chat().join('pond');
    void chat().join('den');
    pages.pond = [message(1, { channelId: 'pond' })];
    await chat().loadHistory('pond');
    // Message 2 is posted after the history was read and before the join is through, so no event
    // brings it. Only another read after joining can find it.
    pages.pond = [message(1, { channelId: 'pond' }), message(2, { channelId: 'pond' })];
    // Den is not joined until the hub answers, so its activity still has to be counted here.
    fakeHub.push('ServerActivity', { serverId: 'garden', channelId: 'den', messageId: 3 });
    hear();
    await joining;
    expect(idsIn('pond')).toEqual([1, 2]);
    expect(chat().unread).toEqual({ den: 1 });
  });

  it('joins its channels again and catches up after a reconnect', async () => {
    await chat().join('general');
    pages.general = [message(1)];
    await chat().loadHistory('general');
    fakeHub.lose();
    expect(chat().connected).toBe(false);
    // Emptied so that a JoinChannel found below can only come from the reconnect.
    fakeHub.calls = [];
    pages.general = [message(1), message(2)];
    fakeHub.comeBack();
    await wait(0);
    expect(chat().connected).toBe(true);
    expect(fakeHub.calls).toContainEqual(['JoinChannel', 'general']);
    expect(idsIn('general')).toEqual([1, 2]);
  });

  it('joins its channels again when rights change, and reads those of other servers anew once opened', async () => {
    // Moves news to a server that is not the open one, whose channels are marked as left behind
    // when rights change.
    chat().registerChannels('other', ['news']);
    await chat().join('news');
    pages.news = [message(1, { channelId: 'news' })];
    await chat().loadHistory('news');
    fakeHub.calls = [];
    pages.news = [...pages.news, message(2, { channelId: 'news' })];
    counts = { channels: { news: 1 } };
    fakeHub.push('RolesChanged');
    // Checked right after the push, so the join has to go out before anything is awaited.
    expect(fakeHub.calls).toContainEqual(['JoinChannel', 'news']);
    await wait(0);
    expect(chat().unread).toEqual({ news: 1 });
    // The channel was loaded before. Message 2 shows up only if this reads it anew instead of
    // keeping what is there.
    await chat().loadHistory('news');
    expect(idsIn('news')).toEqual([1, 2]);
  });
});

describe('watchdog', () => {
  // Sets the clock forward without running timers, as a sleeping computer does: the next timer to
  // fire finds far more time gone than it waited for.
  const sleep = (ms: number) => vi.setSystemTime(Date.now() + ms);

  it('restarts a connection that only looks alive after a sleep, and tries until it works', async () => {
    await wait(10_000);
    // Calls now hang forever while the hub reports no loss, and a restart fails as well until it
    // can be reached again.
    fakeHub.answer = () => new Promise(() => undefined);
    fakeHub.isReachable = false;
    sleep(60_000);
    await wait(20_000);
    expect(chat().connected).toBe(false);
    fakeHub.isReachable = true;
    fakeHub.answer = () => null;
    await wait(5000);
    expect(fakeHub.state).toBe('Connected');
    expect(chat().connected).toBe(true);
  });

  it('asks nothing of a connection while time passes as it should', async () => {
    // Lets whatever the case before set off come to rest, so the calls recorded below belong to a
    // quiet minute.
    await wait(20_000);
    fakeHub.calls = [];
    await wait(60_000);
    expect(fakeHub.calls).toEqual([]);
  });

  it('catches up when the person returns, at most every 8 s', async () => {
    // Puts earlier catching up more than 8 s into the past. A request for the servers then serves
    // as the sign of each new one.
    await wait(20_000);
    vi.mocked(api.servers).mockClear();
    // The focus returns at 0, 5 and 10 s. The second comes too soon after the first, the third is
    // past the 8 s, which makes two.
    for (const pause of [5000, 5000, 0]) {
      window.dispatchEvent(new Event('focus'));
      await wait(pause);
    }
    expect(api.servers).toHaveBeenCalledTimes(2);
  });
});
