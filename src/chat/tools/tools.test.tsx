/*
 * Tests the chat tools as a user meets them: threads, pins, saved messages, search and reminders,
 * along with the store of saved messages. The real components and stores run, while requests are
 * replaced by spies on `api` and live events are pushed through `fakeHub`. Many cases are about
 * order: late answers, refused requests, fast presses and a lost connection. The stores are
 * modules shared by the tests, so a test that depends on their content sets it first.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useChatStore } from '@/core/chat/chatStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import type { ChatHubConnection } from '@/core/hub/hub';
import { followFeatures } from '@/core/hub/liveFeatures';
import { usePageNotices } from '@/core/notifications/pageNotices';
import type { ChatMessage, Reminder } from '@/core/wire/messages';
import type { CurrentUser } from '@/core/wire/people';
import type { Channel } from '@/core/wire/servers';
import { RemindersList } from '../reminders/RemindersList';
import { ChatToolsPanel } from './ChatToolsPanel';
import { MessageSearchTab } from './MessageSearchTab';
import { PinnedMessagesList } from './PinnedMessagesList';
import { SavedMessagesList } from './SavedMessagesList';
import { ThreadView } from './ThreadView';
import { threadMessages } from './threadMessages';
import { useSavedMessagesStore } from './useSavedMessagesStore';

// Vitest moves this call above the imports, so the modules imported above get the fake connection
// too.
vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

/**
 * Builds a message with just the fields these tests need, hence the cast. `more` is spread last
 * and so wins over the defaults.
 */
const message = (id: number, more: Partial<ChatMessage> = {}) =>
  ({
    id,
    content: `text ${id}`,
    replyToId: null,
    authorDisplayName: 'Ben',
    createdAt: '2026-01-01',
    ...more,
  }) as ChatMessage;
/**
 * The props shared by the lists; with empty maps, names come from the messages themselves.
 */
const list = { usersById: new Map(), channelNames: new Map(), onJump: () => undefined };

afterEach(cleanup);

/** Promises that the test settles, in the order in which they were asked for. */
function answers<T>() {
  const waiting: { resolve: (value: T) => void; reject: (reason: Error) => void }[] = [];
  // The function given to a promise runs at once, so `waiting[0]` exists as soon as the first
  // request has been made, and can be settled after later ones.
  const ask = () => new Promise<T>((resolve, reject) => waiting.push({ resolve, reject }));
  return { waiting, ask };
}

// The channel has loaded 10 to 21. Within that range it decides alone, so 11 is dropped and 12 has
// its new text; outside it the server's 4 and 30 are kept. Message 21 replies to nothing and stays
// out.
it('keeps a thread in step with its channel', () => {
  const reply = (id: number, content = 'old') => message(id, { replyToId: 3, content });
  const root = message(3);
  const answer = [root, reply(4), reply(11), reply(12), reply(30)];
  // 11 was deleted, 12 edited and 20 came live; 4 and 30 are beyond what the channel has loaded.
  const loaded = [message(10), reply(12, 'new'), reply(20), message(21)];
  const shown = threadMessages(root, answer, loaded).map(({ id, content }) => `${id} ${content}`);
  expect(shown).toEqual(['3 text 3', '4 old', '12 new', '20 old', '30 old']);
  // With neither an answer nor loaded messages, the first message still makes a thread.
  expect(threadMessages(root, [], [])).toEqual([root]);
});

/**
 * Opens a thread whose answer holds nothing but its first message. The observers are replaced by
 * empty ones, as the test environment does not bring its own.
 */
function openThread(root: ChatMessage, onClose: () => void) {
  const observer = class {
    observe() {}
    disconnect() {}
  };
  vi.stubGlobal('ResizeObserver', observer);
  vi.stubGlobal('IntersectionObserver', observer);
  vi.spyOn(api, 'thread').mockResolvedValue([root]);
  const currentUser = { id: 'me', displayName: 'Ada' } as CurrentUser;
  return render(<ThreadView {...list} {...{ root, currentUser, onClose }} channelName="plans" />);
}

// Two ways to learn of the deletion: an event from the hub, or loaded messages 2 and 4 with a gap
// where 3 should be.
it.each([
  ['deleted', () => fakeHub.push('MessageDeleted', { channelId: 'c', messageId: 3 })],
  ['gone when the line is back', () => useChatStore.setState({ messages: { c: [message(2), message(4)] } })],
])('asks before a reply is left in a thread whose first message is %s', async (_, happen) => {
  const onClose = vi.fn();
  openThread(message(3, { channelId: 'c' }), onClose);
  fireEvent.change(await screen.findByLabelText('Reply in thread'), { target: { value: 'Bring the' } });
  const close = screen.getByRole('button', { name: 'Close' });
  fireEvent.click(close);
  // While the first message exists, written words do not hold the dialog open, since the thread
  // can be opened again and its draft is kept.
  expect(onClose).toHaveBeenCalledOnce();

  act(happen);
  fireEvent.click(close);
  // Still one call: this second press only brings up the question.
  expect(onClose).toHaveBeenCalledOnce();
  fireEvent.click(screen.getByRole('button', { name: 'Discard' }));
  expect(onClose).toHaveBeenCalledTimes(2);
});

// The view is gone before the failure arrives, so the notice has to come from something that
// outlives it.
it('says that it was a reply in a thread which failed once that is closed', async () => {
  const thread = openThread(message(5, { channelId: 'c' }), () => undefined);
  const field = await screen.findByLabelText('Reply in thread');
  fireEvent.change(field, { target: { value: 'Me too' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  thread.unmount();
  // The channel's own field is empty.
  await waitFor(() => expect(usePageNotices.getState().notices[0]?.title).toContain('in a thread'));
});

// Three searches overlap, and their answers are settled out of order through `waiting`.
it('shows the answer to the latest search only, and follows its messages', async () => {
  const { waiting, ask } = answers<ChatMessage[]>();
  const search = vi.spyOn(api, 'searchMessages').mockImplementation(ask);
  render(<MessageSearchTab {...list} serverId="s" channels={[]} />);
  const field = screen.getByLabelText('Search text');
  const submit = (value: string) => {
    fireEvent.change(field, { target: { value } });
    if (field instanceof HTMLInputElement && field.form) fireEvent.submit(field.form);
  };
  submit(' soup ');
  submit('stew');
  // The words are trimmed before they are sent, and unset filters go along as empty values.
  expect(search.mock.calls[0]).toEqual(['s', { q: 'soup', from: '', channelId: '', hasAttachment: false }]);
  // The second search is answered before the first.
  waiting[1]?.resolve([message(2)]);
  await screen.findByText('text 2');
  // This answer belongs to a search that has been replaced, and must not show.
  waiting[0]?.resolve([message(1)]);
  submit('bread');
  waiting[2]?.reject(new Error('offline'));
  await screen.findByText('Search failed. Please try again.');
  // A failed search leaves the earlier results standing beside the error.
  expect(screen.getByText('text 2')).toBeTruthy();

  // Results follow the hub: an edit changes the text in place, a deletion takes the message out.
  act(() => fakeHub.push('MessageEdited', message(2, { content: 'thick stew' })));
  screen.getByText('thick stew');
  act(() => fakeHub.push('MessageDeleted', { channelId: 'c', messageId: 2 }));
  expect(screen.queryByText('thick stew')).toBeNull();
  // Checked at the end, when the late answer has had time to do harm.
  expect(screen.queryByText('text 1')).toBeNull();
});

it('offers a retry for what could not be loaded, and brings back what could not be removed', async () => {
  // The first request fails and the later ones succeed, so the list can only appear through Retry.
  vi.spyOn(api, 'savedMessages')
    .mockRejectedValueOnce(new Error('No luck'))
    .mockResolvedValue([message(1)]);
  const unsave = vi.spyOn(api, 'unsaveMessage').mockRejectedValueOnce(new Error('offline'));
  const { unmount } = render(<SavedMessagesList {...list} />);
  await screen.findByText('No luck');
  fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
  fireEvent.click(await screen.findByRole('button', { name: 'Remove' }));
  // The card goes with the press, before the refusal is known; the wait below is for its return.
  expect(screen.queryByText('text 1')).toBeNull();
  await screen.findByText('text 1');
  expect(unsave).toHaveBeenCalledOnce();
  // Leaves only the reminders on the page for the second half.
  unmount();

  const reminder = { id: 'r', remindAt: '2026-01-02', message: message(5) } as Reminder;
  vi.spyOn(api, 'reminders').mockResolvedValue([reminder]);
  // Refuses each time, so the reminder has to come back and the note has to appear.
  vi.spyOn(api, 'deleteReminder').mockRejectedValue(new Error('offline'));
  render(<RemindersList {...list} />);
  fireEvent.click(await screen.findByRole('button', { name: 'Cancel' }));
  expect(screen.queryByText('text 5')).toBeNull();
  await screen.findByText('The reminder could not be cancelled.');
  expect(screen.getByText('text 5')).toBeTruthy();
});

it('removes no saved message by a press meant for the one above, which its author has just deleted', async () => {
  // Collects the text of each element that is animated, in order.
  const settling: (string | null)[] = [];
  // Replaces the browser's animation with one that is finished at once.
  Element.prototype.animate = function (this: Element) {
    settling.push(this.textContent);
    return { finished: Promise.resolve() } as unknown as Animation;
  };
  const media = { matches: false, addEventListener() {}, removeEventListener() {} };
  vi.stubGlobal('matchMedia', () => media);
  vi.spyOn(api, 'savedMessages').mockResolvedValue([message(1), message(2)]);
  vi.spyOn(api, 'reminders').mockResolvedValue([]);
  // Holds the clock at one moment, a second ahead, until `mockRestore`.
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  render(
    <ChatToolsPanel {...list} serverId="s" channels={[]} initialTab="saved" onClose={() => undefined} />,
  );
  await screen.findByText('text 2');
  // Forgets the animations of the first drawing, so that what follows can only come from the
  // removal.
  settling.length = 0;
  // Message 1 goes without a press, as when it is deleted elsewhere, and 2 moves up into its
  // place.
  act(() => useSavedMessagesStore.setState({ ids: new Set([2]) }));
  await waitFor(() => expect(settling.join()).toContain('text 2'));
  now.mockRestore();
});

it('shows in open pins what others have pinned while the line was lost', async () => {
  const pins = vi.spyOn(api, 'channelPins').mockResolvedValue([message(1)]);
  render(<PinnedMessagesList {...list} channelId="c" />);
  await screen.findByText('text 1');
  // What the server would say after the connection was lost: 2 has been pinned, and no event told
  // of it.
  pins.mockResolvedValue([message(2), message(1)]);
  // Plays the reconnect by calling `catchUp` on the last feature registered, here that of the list
  // just drawn.
  act(() => void [...followFeatures(() => {})].at(-1)?.catchUp?.());
  await screen.findByText('text 2');
});

// The same message with one reply is shown twice, first in an ordinary channel and then with the
// channel marked as a table. Only the mark changes, so it alone must make the button go.
it('offers no thread beside a table, where none can open', () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  useChatStore.setState({ messages: { t: [message(1, { replyCount: 1 })] } });
  const panel = (isTable: boolean) => (
    <ChatToolsPanel
      {...list}
      serverId="s"
      channelId="t"
      channels={[{ id: 't', isTable } as Channel]}
      initialTab="threads"
      onClose={() => undefined}
    />
  );
  const { rerender } = render(panel(false));
  screen.getByRole('button', { name: 'Open thread' });
  rerender(panel(true));
  expect(screen.queryByRole('button', { name: 'Open thread' })).toBeNull();
});

// Two presses save and then unsave message 9. The second request must wait for the first, or the
// server could handle them the other way round and keep the message saved.
it('tells the server the last of several fast presses last', async () => {
  const { waiting, ask } = answers<undefined>();
  const save = vi.spyOn(api, 'saveMessage').mockImplementation(ask);
  const unsave = vi.spyOn(api, 'unsaveMessage').mockResolvedValue(undefined);
  useSavedMessagesStore.setState({ ids: new Set() });
  const { toggle } = useSavedMessagesStore.getState();
  void toggle(9);
  void toggle(9);
  // The save is still unanswered, so nothing else may have been sent.
  expect(unsave).not.toHaveBeenCalled();
  waiting[0]?.resolve(undefined);
  await waitFor(() => expect(unsave).toHaveBeenCalledOnce());
  expect(save).toHaveBeenCalledOnce();
  expect(useSavedMessagesStore.getState().ids.has(9)).toBe(false);
});

// The fetch starts before message 9 is saved and its answer is therefore out of date.
it('shows a message as saved, whatever a slow answer from before says', async () => {
  const { waiting, ask } = answers<ChatMessage[]>();
  vi.spyOn(api, 'savedMessages').mockImplementation(ask);
  vi.spyOn(api, 'saveMessage').mockResolvedValue(undefined);
  useSavedMessagesStore.setState({ ids: new Set() });
  const { fetch, toggle } = useSavedMessagesStore.getState();
  const fetched = fetch();
  await toggle(9);
  // Taken at its word, this empty answer would drop 9 again. Instead a second request is expected,
  // whose answer includes it.
  waiting[0]?.resolve([]);
  await waitFor(() => expect(waiting).toHaveLength(2));
  waiting[1]?.resolve([message(9)]);
  await fetched;
  expect(useSavedMessagesStore.getState().ids.has(9)).toBe(true);
});

// A reply is sent, the page goes before the outcome is known, and the next page finds the reply
// already in the history. The draft must then stay empty and not offer the same words again.
it('offers no reply again that had arrived as the page was reloaded', async () => {
  // Imports the store on each call, because after `resetModules` it is a new instance that needs
  // its user set again.
  const enter = async () => (await import('@/core/auth/authStore')).useAuthStore.setState({ user });
  const user = { id: 'me' } as CurrentUser;
  await enter();
  // Never settles, so the reply is still under way when the page goes.
  vi.spyOn(useChatStore.getState(), 'send').mockReturnValue(new Promise(() => undefined));
  openThread(message(6, { channelId: 'c' }), () => undefined);
  const field = await screen.findByLabelText('Reply in thread');
  fireEvent.change(field, { target: { value: 'Both' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  window.dispatchEvent(new Event('pagehide'));

  // Stands for the reload: modules imported from here on start afresh, while storage remains. The
  // imports at the top still point to the old instances, hence the dynamic ones below.
  vi.resetModules();
  await enter();
  const { api: nextApi } = await import('@/core/api/api');
  vi.spyOn(nextApi, 'thread').mockResolvedValue([message(6)]);
  // The reply as the server kept it: same author and words, with a time of just now.
  const reply = message(7, { authorId: 'me', content: 'Both', createdAt: new Date().toISOString() });
  vi.spyOn(nextApi, 'history').mockResolvedValue([{ ...reply, attachmentUrl: null }]);
  const { threadDraft } = await import('../composer/useLostWords');
  const { followFeatures } = await import('@/core/hub/liveFeatures');
  const leftThreads = [...followFeatures(() => undefined)].at(-1);
  leftThreads?.attach?.(fakeHub as unknown as ChatHubConnection);
  // Only after this has the new page compared what was left behind with the history.
  await leftThreads?.catchUp?.();
  const { draftFor } = await import('../composer/draft');
  await waitFor(() => expect(draftFor(threadDraft(6)).getState().text).toBe(''));
});
