/*
 * Drives the dialog through its buttons and fields, with the stores' sending functions and the api
 * replaced. Most sends end up as lines in one shared list, which shows what went where and in
 * which order; sharing is watched through onShare instead. The delivery code between dialog and
 * stores is the real one and runs on a fake hub, so lost connections and unreadable histories can
 * be played through. State set in the stores outlives a test, and beforeEach sets anew what the
 * tests rely on.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import { clearWindows } from '@/core/ui/leaveWindows';
import type { MessageRecord } from '@/core/wire/messages';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import type { Channel, Server } from '@/core/wire/servers';
import type { Conversation, DirectMessage } from '@/core/wire/social';
import { forwardSource } from './forwardSource';
import { ShareForwardDialog } from './ShareForwardDialog';

// Vitest moves this above the imports, so the stores get the fake connection when they load.
vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

const person = (id: string) => ({ id, userName: id, displayName: id.toUpperCase() }) as PersonSummary;
const channel = (id: string, type = 'Text') => ({ id, name: id, type }) as Channel;
const source = { content: 'Soup at eight', attachment: null, authorName: 'Lena', isImage: false };
const sent: string[] = [];
/**
 * The place whose copies fail, while comments still get through to it.
 */
let refusedPlace: string | null;

beforeEach(async () => {
  await fakeHub.start();
  // Emptied in place, because the functions below hold on to this very array.
  sent.length = 0;
  refusedPlace = null;
  const post = (kind: string) => async (place: string, text: string) => {
    // Refusing the copy but not the comment makes the half-finished state that a second attempt
    // has to complete.
    if (place === refusedPlace && kind === 'forward') throw new Error('You can’t send messages here.');
    sent.push(`${kind} ${place}: ${text}`);
  };
  useServersStore.setState({ servers: [{ id: 's', name: 'Sunday Society' } as Server] });
  useSocialStore.setState({
    conversations: [{ id: 'with-ben', user: person('ben') } as Conversation],
    friends: [person('ben'), person('cleo')],
    sendDm: post('send'),
    forwardDm: post('forward'),
  });
  useChatStore.setState({ send: post('send'), forward: post('forward') });
  // Delivery reads the history before it sends, so both kinds need one that answers, or nothing
  // would go out.
  vi.spyOn(api, 'history').mockResolvedValue([]);
  vi.spyOn(api, 'dmHistory').mockResolvedValue([]);
  // Two text channels that can be chosen, and a voice channel and a table that must not be
  // offered.
  vi.spyOn(api, 'serverChannels').mockResolvedValue([
    channel('plans'),
    channel('photos'),
    channel('Den', 'Voice'),
    { ...channel('Watchlist'), isTable: true },
  ]);
});
afterEach(cleanup);

const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }));
const comment = (value: string) =>
  fireEvent.change(screen.getByPlaceholderText('Add an optional message…'), { target: { value } });

it('keeps a picture covered and described wherever it is forwarded to', () => {
  const message = { attachmentUrl: '/end.png', attachmentAlt: 'The last page', attachmentSpoiler: true };
  expect(forwardSource({ content: '', ...message } as MessageRecord, 'Lena').attachment).toMatchObject({
    alt: 'The last page',
    spoiler: true,
  });
});

it('chooses nobody whom a new message has just moved to where somebody else was', async () => {
  const ben = { id: 'with-ben', user: person('ben') } as Conversation;
  const cleo = { id: 'with-cleo', user: person('cleo') } as Conversation;
  useSocialStore.setState({ conversations: [ben, cleo] });
  render(<ShareForwardDialog source={source} onClose={vi.fn()} />);
  await screen.findByText('plans');
  const settle = vi.fn();
  // The two conversations change places, so both rows move and two animations are expected in all.
  for (const name of [/^BEN/, /^CLEO/]) screen.getByRole('button', { name }).animate = settle;
  act(() => useSocialStore.setState({ conversations: [cleo, ben] }));
  await waitFor(() => expect(settle).toHaveBeenCalledTimes(2));
});

it('makes way for an accepted call only until somebody is chosen', async () => {
  const onClose = vi.fn();
  render(<ShareForwardDialog source={source} onClose={onClose} />);
  fireEvent.click(await screen.findByText('plans'));
  // The first call meets a chosen place and must leave the dialog open. Pressing the row again
  // empties the selection, and the second call may close it.
  act(clearWindows);
  expect(onClose).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('plans'));
  act(clearWindows);
  expect(onClose).toHaveBeenCalledOnce();
});

it('sends nothing of a message that was deleted since', async () => {
  render(<ShareForwardDialog source={source} isDeleted onClose={vi.fn()} />);
  comment('Look');
  press(/^BEN/);
  press('Send (1)');
  await screen.findByText('The message was deleted.');
  // Empty means that the comment was held back too, not just the copy.
  expect(sent).toEqual([]);
});

it('shows the comment again only when the view goes under it', async () => {
  usePageNotices.setState({ notices: [] });
  // Opens the dialog, types a comment and returns what takes the view away without closing it.
  const write = () => {
    const { unmount } = render(<ShareForwardDialog source={source} onClose={vi.fn()} />);
    comment('Bring bowls');
    return unmount;
  };
  const notices = () => usePageNotices.getState().notices.map(({ body }) => body);
  const leave = write();
  press('Close');
  press('Discard');
  leave();
  // Gives a notice that comes a moment later the chance to appear before its absence is checked.
  await Promise.resolve();
  expect(notices()).toEqual([]);
  // This time the view goes without Close or Discard, so the words must come back both as a notice
  // and in the field of the next dialog.
  write()();
  await vi.waitFor(() => expect(notices()).toEqual(['You were writing: “Bring bowls”']));
  render(<ShareForwardDialog source={source} onClose={vi.fn()} />);
  expect(screen.getByDisplayValue('Bring bowls')).toBeTruthy();
  // Discards the kept comment, which would otherwise turn up in later tests, as they use the same
  // source.
  press('Close');
  press('Discard');
});

it('says so when a chosen place is gone, and keeps the comment', async () => {
  const onClose = vi.fn();
  render(<ShareForwardDialog source={source} onClose={onClose} />);
  comment('Look');
  press(/^BEN/);
  // The selection holds keys, so the button still counts Ben after his row has gone. He does not
  // return as a friend, since friends are not offered when forwarding.
  act(() => useSocialStore.setState({ conversations: [] }));
  press('Send (1)');
  await screen.findByText(/no longer available/);
  expect(onClose).not.toHaveBeenCalled();
});

it('sends a comment and the message to each place once, over a failure too', async () => {
  const onClose = vi.fn();
  render(<ShareForwardDialog source={source} onClose={onClose} />);
  await screen.findByText('plans');
  // Cleo is a friend without a conversation, and those are listed only for sharing.
  expect(screen.queryByText('CLEO')).toBeNull();
  expect(screen.queryByText('Den')).toBeNull();
  expect(screen.queryByText('Watchlist')).toBeNull();
  // The order of these presses is the order expected in the sent list.
  for (const name of [/^BEN/, /plans/, /photos/]) press(name);
  comment(' Look ');
  refusedPlace = 'plans';
  press('Send (3)');
  await screen.findByText('You can’t send messages here.');
  // Ben has both messages, plans has the comment without its copy, and photos was not reached
  // because the run stops at the failure.
  expect(sent).toEqual(['send with-ben: Look', 'forward with-ben: Soup at eight', 'send plans: Look']);
  expect(onClose).not.toHaveBeenCalled();

  sent.length = 0;
  refusedPlace = null;
  // Two are left, as Ben was dropped once served. For plans the comment is remembered and skipped,
  // while photos gets both.
  press('Send (2)');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(sent).toEqual([
    'forward plans: Soup at eight',
    'send photos: Look',
    'forward photos: Soup at eight',
  ]);
});

// Two attempts with the same outcome on the line but a different one on the server. Sending fails
// both times as the connection breaks, and what the history holds afterwards decides whether the
// message counts as sent.
it('waits to learn whether a message arrived that the connection broke under', async () => {
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  const said = (id: number) =>
    ({ id, authorId: 'ada', content: source.content, attachmentUrl: null }) as DirectMessage;
  // An older message of the same author with the same text, which must not be taken for the new
  // one.
  const history = vi.mocked(api.dmHistory).mockResolvedValue([said(1)]);
  const forwardDm = vi.fn(async () => {
    fakeHub.lose();
    throw new Error('closed');
  });
  useSocialStore.setState({ forwardDm });
  const onClose = vi.fn();
  render(<ShareForwardDialog source={source} onClose={onClose} />);
  press(/^BEN/);
  press('Send (1)');
  await waitFor(() => expect(forwardDm).toHaveBeenCalled());
  // Answers by page: the newest page and those before an id above 1 hold message 1, and before 1
  // there is nothing. No new message is found, so the first attempt has failed.
  history.mockImplementation(async (_id, before) => ((before ?? 9) > 1 ? [said(1)] : []));
  fakeHub.comeBack();
  await screen.findByText('The connection was lost, and the message was not sent.');

  press('Send (1)');
  await waitFor(() => expect(forwardDm).toHaveBeenCalledTimes(2));
  // Message 2 is new since the second attempt began, so it counts as arrived although the call
  // threw. The dialog closes without a third call.
  history.mockResolvedValue([said(1), said(2)]);
  fakeHub.comeBack();
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(forwardDm).toHaveBeenCalledTimes(2);
});

it('sends nothing on a dead line, after which something older could pass for it', async () => {
  // Fails the reading that comes before the send. The copy is then not attempted at all, which the
  // empty list shows.
  vi.mocked(api.dmHistory).mockRejectedValue(new TypeError('Failed to fetch'));
  render(<ShareForwardDialog source={source} onClose={vi.fn()} />);
  press(/^BEN/);
  press('Send (1)');
  await screen.findByText('Cannot reach the Velmora server.');
  expect(sent).toEqual([]);
});

it('shares with a friend in a conversation that it opens first', async () => {
  const openDm = vi.spyOn(api, 'openDm').mockResolvedValue({ id: 'with-cleo' } as Conversation);
  const onShare = vi.fn().mockResolvedValue(undefined);
  const onClose = vi.fn();
  render(<ShareForwardDialog source={source} onClose={onClose} onShare={onShare} />);
  fireEvent.change(await screen.findByPlaceholderText('Search'), { target: { value: ' @CL' } });
  press(/CLEO/);
  press('Send (1)');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(openDm).toHaveBeenCalledOnce();
  // The id is the one that openDm returned; the friend's row itself had none.
  expect(onShare).toHaveBeenCalledWith('dm', 'with-cleo', source.content);
});

it('shares with a chosen friend who has begun the conversation meanwhile', async () => {
  const onShare = vi.fn().mockResolvedValue(undefined);
  render(<ShareForwardDialog source={source} onClose={vi.fn()} onShare={onShare} />);
  press(/CLEO/);
  // The new row has the same key, person:cleo, so the choice made before still finds it. It brings
  // the conversation's id and no userId, and share() uses that id without opening anything.
  act(() =>
    useSocialStore.setState({ conversations: [{ id: 'with-cleo', user: person('cleo') } as Conversation] }),
  );
  press('Send (1)');
  await waitFor(() => expect(onShare).toHaveBeenCalledWith('dm', 'with-cleo', source.content));
});
