/*
 * Runs the real social store against a fake hub and a mocked `api`, and checks what direct
 * messages do to counts, notifications and read marks. A test first puts the person somewhere, by
 * the window's focus, the visible view and the open conversation, then pushes hub events or calls
 * actions. Time is faked, so postponed work runs only when a test advances it. The store outlives
 * each test, which is why several take a conversation id of their own.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { startLive } from '@/core/hub/startLive';
import { setDmViewVisible } from '@/core/notifications/coverFlags';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { CurrentUser } from '@/core/wire/people';
import type { Conversation, DirectMessage } from '@/core/wire/social';
import { useSocialStore } from './socialStore';

// Vitest moves this above the imports, so the store already gets the fake hub when it loads.
vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));
vi.mock('@/core/sounds/uiSounds', () => ({
  uiSounds: { message: vi.fn(), mention: vi.fn(), notify: vi.fn() },
}));

const social = () => useSocialStore.getState();
/**
 * Taken before any test has changed the store, to put its state back each time. What the store's
 * closures hold, such as the message core, is not part of it.
 */
const initial = social();
const talk = { id: 'talk', user: { id: 'ben', displayName: 'Ben' } } as Conversation;
/**
 * From ben by default, so from the other person; `authorId: 'ada'` makes it the signed-in person's
 * own.
 */
const message = (id: number, more: Partial<DirectMessage> = {}) =>
  ({
    id,
    conversationId: 'talk',
    authorId: 'ben',
    content: 'hi',
    replyToId: null,
    replyCount: 0,
    ...more,
  }) as DirectMessage;

let shown: string[];
/**
 * Never set back, so no two rows of the table share a message id and no two tests a conversation
 * id.
 */
let nextId = 1;

beforeEach(async () => {
  vi.useFakeTimers();
  shown = [];
  // Stands in for the desktop's notifications: each one shown becomes a line in `shown`.
  window.velmora = { notifications: { show: ({ title, body }) => shown.push(`${title}: ${body}`) } };
  useAuthStore.setState({ user: { id: 'ada', userName: 'ada', displayName: 'Ada' } as CurrentUser });
  vi.spyOn(api, 'friends').mockResolvedValue([]);
  vi.spyOn(api, 'pendingFriends').mockResolvedValue([]);
  vi.spyOn(api, 'conversations').mockResolvedValue([talk]);
  vi.spyOn(api, 'dmHistory').mockResolvedValue([]);
  vi.spyOn(api, 'markDirectRead').mockResolvedValue(undefined);
  vi.spyOn(api, 'markDirectUnread').mockResolvedValue(undefined);
  await startLive();
  // Follows `startLive`, so that whatever starting wrote to these fields is replaced too.
  useSocialStore.setState({ ...initial, conversations: [talk] });
  useSettingsStore.setState({ mutedChannels: [], groupNotifications: false });
  await fakeHub.start();
});

/**
 * A flag left out counts as false: not muted, not open, window not focused.
 */
interface Scene {
  isMuted?: boolean;
  isOpen?: boolean;
  isFocused?: boolean;
}

describe('a direct message', () => {
  // Each row gives the scene, what differs in the message, and the outcome. An open conversation
  // behind another window notifies but does not count, since `directAttention` counts only what is
  // not open, not visible or kept unread. For an invitation, the third part of `attachmentUrl`
  // decides: "voice:garden:attic" gives "attic", which is not muted, so it notifies;
  // "voice:garden:muted" gives "muted" and only counts.
  it.each<[string, Scene, Partial<DirectMessage>, object]>([
    ['in another conversation', {}, {}, { unread: 1, shown: 1, read: false }],
    ['in a muted conversation', { isMuted: true }, {}, { unread: 0, shown: 0, read: false }],
    ['open, with the window elsewhere', { isOpen: true }, {}, { unread: 0, shown: 1, read: false }],
    ['on screen', { isOpen: true, isFocused: true }, {}, { unread: 0, shown: 0, read: true }],
    [
      'that is a buzz',
      {},
      { attachmentType: 'application/velmora.buzz' },
      { unread: 1, shown: 0, read: false },
    ],
    [
      'that invites me to a voice channel',
      {},
      { attachmentUrl: 'voice:garden:attic' },
      { unread: 1, shown: 1, read: false },
    ],
    [
      'that invites me to a muted voice channel',
      {},
      { attachmentUrl: 'voice:garden:muted' },
      { unread: 1, shown: 0, read: false },
    ],
    [
      'that tells of a call I took',
      {},
      { systemType: 'call', callDurationSeconds: 9 },
      { unread: 0, shown: 0, read: false },
    ],
    [
      'that tells of a call I declined',
      {},
      { systemType: 'call-declined' },
      { unread: 0, shown: 0, read: false },
    ],
    ['that tells of a call I missed', {}, { systemType: 'call' }, { unread: 1, shown: 0, read: false }],
    ['of my own', {}, { authorId: 'ada' }, { unread: 0, shown: 0, read: false }],
  ])('%s', async (_name, { isMuted = false, isOpen = false, isFocused = false }, more, expected) => {
    // The id "muted" belongs to the voice channel of the invitation row; in the other unmuted rows
    // it matches nothing.
    useSettingsStore.setState({ mutedChannels: isMuted ? ['talk'] : ['muted'] });
    useSocialStore.setState({ activeConvoId: isOpen ? 'talk' : null });
    setDmViewVisible(isOpen);
    window.dispatchEvent(new Event(isFocused ? 'focus' : 'blur'));
    const arrived = message(nextId++, more);
    // Events may be repeated, and count once.
    for (let times = 0; times < 3; times += 1) fakeHub.push('DirectMessageReceived', arrived);
    // Lets postponed work such as the read mark happen before the outcome is compared.
    await vi.advanceTimersByTimeAsync(1000);
    expect({
      unread: social().unread.talk ?? 0,
      shown: shown.length,
      read: vi.mocked(api.markDirectRead).mock.calls.length > 0,
    }).toEqual(expected);
    // Holds for muted and own messages too: they are stored once, whatever they ask of attention.
    expect(social().dmMessages.talk).toHaveLength(1);
  });
});

// Forwarding and editing hand on the hub's rejection so the caller can show it, while voting ends
// in `catch(ignore)` and resolves to undefined.
it('passes on a refused forward and a refused edit, and swallows a refused vote', async () => {
  fakeHub.answer = () => {
    throw new Error('You are not friends.');
  };
  await expect(social().forwardDm('talk', 'hi', null, 'Cleo')).rejects.toThrow('You are not friends.');
  await expect(social().editDm(1, 'hi')).rejects.toThrow('You are not friends.');
  await expect(social().voteDmPoll('film', 'lake')).resolves.toBeUndefined();
  // The fake hub is shared, so later tests need a harmless answer again.
  fakeHub.answer = () => null;
});

it('counts from the message marked unread, without my own, and no earlier read undoes it', async () => {
  const order: string[] = [];
  // Makes the read slow on purpose. If the unread mark did not wait for it, the order would be
  // unread, then read, and the server would end up with the conversation read.
  vi.mocked(api.markDirectRead).mockImplementation(async () => {
    await new Promise((resolve) => setTimeout(resolve, 50));
    order.push('read');
  });
  vi.mocked(api.markDirectUnread).mockImplementation(async () => void order.push('unread'));
  useSocialStore.setState({
    dmMessages: { talk: [1, 2, 3, 4, 5].map((id) => message(id, id === 5 ? { authorId: 'ada' } : {})) },
  });
  social().markRead('talk');
  void social().markDmUnread('talk', 4);
  // Of the messages from 4 on, 4 is ben's and 5 is ada's own, so 1 remains.
  expect(social().unread.talk).toBe(1);
  await vi.advanceTimersByTimeAsync(2000);
  expect(order).toEqual(['read', 'unread']);
});

it('leaves a conversation unread that was marked so on screen, until it is opened anew', async () => {
  window.dispatchEvent(new Event('focus'));
  setDmViewVisible(true);
  useSocialStore.setState({ activeConvoId: 'talk', dmMessages: { talk: [message(900), message(901)] } });
  // The conversation is open, so this also sets `keptUnreadId`, which makes `markConvoSeen` below
  // do nothing.
  void social().markDmUnread('talk', 901);
  social().markConvoSeen('talk');
  fakeHub.push('DirectMessageReceived', message(902));
  await vi.advanceTimersByTimeAsync(1000);
  // The server's 2 stands for messages 901 and 902. Taking it over must not read the conversation,
  // although it is on screen.
  social().setUnread({ talk: 2 }, Date.now());
  expect(social().unread.talk).toBe(2);
  expect(api.markDirectRead).not.toHaveBeenCalled();
  // Opening clears `keptUnreadId`, so everything up to the newest message, 902, is read.
  void social().selectConvo('talk');
  await vi.advanceTimersByTimeAsync(1000);
  expect(social().unread.talk).toBe(0);
  expect(api.markDirectRead).toHaveBeenCalledWith('talk', 902);
});

it('marks unread on a lost line once that is back, unless it has been read by then', async () => {
  window.dispatchEvent(new Event('focus'));
  setDmViewVisible(true);
  useSocialStore.setState({ activeConvoId: 'talk', dmMessages: { talk: [message(900), message(901)] } });
  // Clears the earlier calls and lets the next one fail with a `TypeError`, as `fetch` does
  // without a connection. Later calls succeed.
  const lose = () => vi.mocked(api.markDirectUnread).mockClear().mockRejectedValueOnce(new TypeError());
  lose();
  void social().markDmUnread('talk', 901);
  await vi.advanceTimersByTimeAsync(100);
  // These counts lack the mark that has not reached the server yet, so the local 1 must outlast
  // them.
  social().setUnread({}, Date.now());
  expect(social().unread.talk).toBe(1);
  await vi.advanceTimersByTimeAsync(10_000);
  // One failed call and one repeat.
  expect(api.markDirectUnread).toHaveBeenCalledTimes(2);

  lose();
  void social().markDmUnread('talk', 901);
  await vi.advanceTimersByTimeAsync(100);
  // Opening reads the conversation, so the waiting repeat must be dropped: sent later, it would
  // mark as unread what has been read.
  void social().selectConvo('talk');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(api.markDirectUnread).toHaveBeenCalledTimes(1);
});

// Each way of leaving breaks another condition in `selectConvo`: the first changes
// `activeConvoId`, the second makes `isDmViewSeen` false.
it.each([
  ['another one is open', () => void social().selectConvo('talk')],
  ['a server is shown', () => setDmViewVisible(false)],
])('leaves a conversation unread whose messages come only when %s', async (_place, leave) => {
  let answer = (_: DirectMessage[]) => {};
  // Holds back only the next page asked for, the one of `slow`; the test delivers it through
  // `answer` after the person has left.
  vi.mocked(api.dmHistory).mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const slow = `slow ${nextId++}`;
  // `selectConvo` asks for these counts when the conversation is no longer seen, and so puts the 2
  // back.
  vi.spyOn(api, 'getUnread').mockResolvedValue({ channels: {}, conversations: { [slow]: 2 } });
  window.dispatchEvent(new Event('focus'));
  setDmViewVisible(true);
  useSocialStore.setState({ unread: { [slow]: 2 } });
  // Not awaited, because it cannot end before `answer` is called below.
  void social().selectConvo(slow);
  leave();
  vi.mocked(api.markDirectRead).mockClear();
  answer([message(920, { conversationId: slow })]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(social().dmMessages[slow]).toHaveLength(1);
  expect(api.markDirectRead).not.toHaveBeenCalledWith(slow, 920);
  expect(social().unread[slow]).toBe(2);
});

it('reads a conversation opened on a lost line only once its messages are there', async () => {
  const late = `late ${nextId++}`;
  // With no counts from the server, nothing but reading can change the number here.
  vi.spyOn(api, 'getUnread').mockRejectedValue(new TypeError('Failed to fetch'));
  vi.mocked(api.dmHistory).mockRejectedValueOnce(new TypeError('Failed to fetch'));
  window.dispatchEvent(new Event('focus'));
  setDmViewVisible(true);
  // One that has arrived live says nothing of those before it.
  fakeHub.push('DirectMessageReceived', message(929, { conversationId: late }));
  await vi.advanceTimersByTimeAsync(1000);
  await social().selectConvo(late);

  social().setUnread({ [late]: 2 }, Date.now());
  // The page has failed, so looking must not clear the 2: the person has not been shown those
  // messages.
  social().markConvoSeen(late);
  expect(social().unread[late]).toBe(2);
  vi.mocked(api.dmHistory).mockResolvedValue([message(930, { conversationId: late })]);
  // Refreshes the open conversation. Its newest page arrives now, and with it the read up to 930.
  await social().resyncDms();
  expect(social().unread[late]).toBe(0);
  expect(api.markDirectRead).toHaveBeenCalledWith(late, 930);
});

it('tells the server what is read once a second try has brought it', async () => {
  const retried = `retried ${nextId++}`;
  vi.spyOn(api, 'getUnread').mockRejectedValue(new TypeError('Failed to fetch'));
  vi.mocked(api.dmHistory).mockRejectedValueOnce(new TypeError('Failed to fetch'));
  window.dispatchEvent(new Event('focus'));
  setDmViewVisible(true);
  await social().selectConvo(retried);
  vi.mocked(api.dmHistory).mockResolvedValue([message(940, { conversationId: retried })]);
  // The first opening failed, so this one reports the history as new, and `loadDmHistory` marks it
  // seen.
  await social().loadDmHistory(retried);
  expect(api.markDirectRead).toHaveBeenCalledWith(retried, 940);
});

it('tells the server what is read of a lost time, though its count came first', async () => {
  const missed = `missed ${nextId++}`;
  // Sets which messages the server has from now on.
  const upTo = (...ids: number[]) =>
    vi.mocked(api.dmHistory).mockResolvedValue(ids.map((id) => message(id, { conversationId: missed })));
  window.dispatchEvent(new Event('focus'));
  setDmViewVisible(true);
  upTo(950);
  await social().selectConvo(missed);
  await vi.advanceTimersByTimeAsync(1000);
  upTo(950, 951);
  // The count knows of 951 before the message itself is loaded. The read sent for 950 must not
  // pass for this one, so 951 has to be sent after the refresh.
  social().setUnread({ [missed]: 1 }, Date.now());
  await social().resyncDms();
  await vi.advanceTimersByTimeAsync(1000);
  expect(api.markDirectRead).toHaveBeenLastCalledWith(missed, 951);
});

it('reads a conversation whose newest page failed once an older one joins on to what arrived', async () => {
  const joined = `joined ${nextId++}`;
  vi.spyOn(api, 'getUnread').mockResolvedValue({ channels: {}, conversations: { [joined]: 2 } });
  vi.mocked(api.dmHistory).mockRejectedValueOnce(new TypeError('Failed to fetch'));
  window.dispatchEvent(new Event('focus'));
  setDmViewVisible(true);
  // Arrives live before any page is loaded, so there may be a gap before it.
  fakeHub.push('DirectMessageReceived', message(961, { conversationId: joined }));
  await vi.advanceTimersByTimeAsync(1000);
  await social().selectConvo(joined);
  expect(social().unread[joined]).toBe(2);
  vi.mocked(api.dmHistory).mockResolvedValue([message(960, { conversationId: joined })]);
  // The older page brings 960, which closes that gap: nothing unread is left out, and the read
  // goes up to 961, the newest.
  await social().loadOlderDm(joined);
  expect(social().unread[joined]).toBe(0);
  expect(api.markDirectRead).toHaveBeenCalledWith(joined, 961);
});

it('keeps the count of what a lost line has left out, though an older page has come', async () => {
  const torn = `torn ${nextId++}`;
  vi.spyOn(api, 'getUnread').mockResolvedValue({ channels: {}, conversations: { [torn]: 2 } });
  // Fails until replaced, so catching up after the loss below brings no page either.
  vi.mocked(api.dmHistory).mockRejectedValue(new TypeError('Failed to fetch'));
  window.dispatchEvent(new Event('focus'));
  setDmViewVisible(true);
  fakeHub.push('DirectMessageReceived', message(971, { conversationId: torn }));
  await vi.advanceTimersByTimeAsync(1000);
  // Whatever was sent during the loss would come after 971. The older page with 970 says nothing
  // about that, so the count has to stay at 2.
  fakeHub.lose();
  fakeHub.comeBack();
  await vi.advanceTimersByTimeAsync(1000);
  await social().selectConvo(torn);
  expect(social().unread[torn]).toBe(2);
  vi.mocked(api.dmHistory).mockResolvedValue([message(970, { conversationId: torn })]);
  await social().loadOlderDm(torn);
  expect(social().unread[torn]).toBe(2);
});

it('follows the newest message and the counts that the server tells, without loading anything', async () => {
  const cleos = { ...talk, id: 'cleos', lastAt: '2026-01-01T12:00' };
  useSocialStore.setState({ conversations: [cleos, { ...talk, lastAt: '2026-01-01T11:00' }] });
  // Forgets the loading done at the start, so that the last check sees only what the events cause.
  vi.mocked(api.conversations).mockClear();
  const say = (lastMessage: string, lastAt: string) =>
    fakeHub.push('ConversationUpdated', {
      conversationId: 'talk',
      lastMessage,
      lastAt,
      lastIsMissedCall: false,
      backgroundUrl: null,
    });
  const rows = () => social().conversations.map(({ id, lastMessage }) => [id, lastMessage]);

  say('oops my password', '2026-01-01T13:00');
  // The change above still waits in its burst. An arriving message flushes it, which is why the
  // row is right without any time passing.
  fakeHub.push('DirectMessageReceived', message(910));
  expect(rows()[0]).toEqual(['talk', 'oops my password']);
  expect(social().unread.talk).toBe(1);

  fakeHub.push('DirectMessageDeleted', { conversationId: 'talk', messageId: 910 });
  // The newest message is gone, so `lastAt` goes back to 11:00. Cleo's conversation, at 12:00,
  // moves ahead and talk becomes the second row.
  say('Dinner?', '2026-01-01T11:00');
  fakeHub.push('DirectUnreadChanged', { conversationId: 'talk', count: 0 });
  // No message flushes the burst this time, so it needs its delay.
  await vi.advanceTimersByTimeAsync(100);
  expect(rows()[1]).toEqual(['talk', 'Dinner?']);
  expect(social().unread.talk).toBe(0);
  expect(api.conversations).not.toHaveBeenCalled();
});

// An unknown id makes `selectConvo` load the list, which here brings the conversation.
it('opens the conversation of whoever calls without ever having written', async () => {
  useSocialStore.setState({ conversations: [] });
  await social().selectConvo('talk');
  expect(social().conversations).toEqual([talk]);
});
