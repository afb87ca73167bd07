/*
 * Tests the room chat as a whole, with its real composer and history, against a fake session whose
 * chat methods each test can make succeed, fail or wait. The stores are the real ones and are set
 * directly to stand for messages arriving, a film, the tablet or a lost server. Drafts are kept by
 * room, and each test opens the same room, so words can outlast a closed panel and even a test.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { useRoomStore } from '@/core/rooms/roomStore';
import { serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import type { Channel, Server } from '@/core/wire/servers';
import type { VisitScene } from '@/rooms/scene/visitScene';
import type { VisitSession } from '@/rooms/session/visitSession';
import { useVoiceStore } from '@/voice/voiceStore';
import { resetVisit, useVisitStore } from '../visitStore';
import { RoomChatPanel } from './RoomChatPanel';

const message = (id: number, userId: string) => ({
  ...{ id, userId, content: `Message ${id}` },
  sentAt: '2026-05-01T12:00:00Z',
});

/**
 * Renders the panel and returns the handles the tests work with. No people are known here, so the
 * author of a message is shown as Member.
 */
function open() {
  const chat = {
    sendChat: vi.fn<(text: string) => Promise<void>>(async () => undefined),
    deleteChat: vi.fn(async () => undefined),
    loadOlderChat: vi.fn<() => Promise<number>>(async () => 0),
    chatHistoryComplete: false,
  };
  const session = { chat, userId: 'me', channelId: 'room', react: vi.fn(), connection: { state: '' } };
  const panel = (decorating = false) => (
    <RoomChatPanel
      session={session as unknown as VisitSession}
      scene={null}
      usersById={new Map()}
      atTable={false}
      decorating={decorating}
    />
  );
  const { rerender } = render(panel());
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: 'Say something to the room' });
  const write = (value: string) => fireEvent.change(field, { target: { value } });
  // Renders the same panel again with decorating on, so its state, such as an open chat, is kept.
  return { chat, field, write, decorate: () => rerender(panel(true)) };
}

/** Tells that the window has become small, or is no longer. */
const smallWindow = new EventTarget();

beforeEach(() => {
  resetVisit();
  // A bare event target is enough, since the panel only listens for its change event and doesn't
  // read whether the query matches.
  vi.stubGlobal('matchMedia', () => smallWindow);
});
afterEach(cleanup);

test('Shift and Enter, which begin a new line elsewhere, send no half-written message', () => {
  const { field } = open();
  // fireEvent returns false once a handler has prevented the default: a plain Enter may submit the
  // form, Shift and Enter may not.
  expect(fireEvent.keyDown(field, { key: 'Enter' })).toBe(true);
  expect(fireEvent.keyDown(field, { key: 'Enter', shiftKey: true })).toBe(false);
});

test('what is typed while a message is on its way stays', async () => {
  const { chat, field, write } = open();
  let arrive = () => {};
  // The resolver is kept, so that the test decides when the message has arrived.
  chat.sendChat.mockReturnValue(new Promise((resolve) => (arrive = resolve)));
  write('  ');
  fireEvent.submit(field);
  expect(chat.sendChat).not.toHaveBeenCalled();

  write('Hello');
  // The caret goes behind the H. Sending has to move it to the end, or the next words would land
  // inside Hello and the sent text could no longer be cut off the front.
  field.setSelectionRange(1, 1);
  fireEvent.submit(field);
  field.setRangeText(' again');
  // setRangeText fires no change event, so React learns of the new value here: Hello again.
  write(field.value);
  await act(async () => arrive());
  // Hello is cut off the front, and the space before the rest goes with it.
  expect(field.value).toBe('again');
  expect(screen.getByText('Say hello to the room.')).toBeTruthy();

  // A refused message stays in the field, because the draft is cut only after sendChat has
  // resolved.
  chat.sendChat.mockRejectedValue(new Error('Reconnect to the lounge before chatting.'));
  await act(async () => fireEvent.submit(field));
  expect(screen.getByRole('alert').textContent).toBe('Reconnect to the lounge before chatting.');
  expect(field.value).toBe('again');
});

test('whoever goes on to something else while a message is on its way stays there', async () => {
  const { chat, field, write } = open();
  let arrive = () => {};
  chat.sendChat.mockReturnValue(new Promise((resolve) => (arrive = resolve)));
  write('Hello');
  fireEvent.submit(field);
  const elsewhere = screen.getByRole('button', { name: 'React 👍' });
  // This button is outside the composer's form, so the field is still emptied but doesn't take the
  // focus back.
  elsewhere.focus();
  await act(async () => arrive());
  expect(field.value).toBe('');
  expect(document.activeElement).toBe(elsewhere);
});

test.each([
  ['has arrived', 'Hello', ''],
  ['has not arrived', 'Hm', 'Hello'],
])(
  'whoever leaves before the answer finds their words again unless the message %s',
  async (_, content, left) => {
    // The older Hello must not count as the one being sent: only a message newer than id 1 does.
    // Message 2 with the same words empties the field, while Hm leaves Hello there.
    const before = [{ ...message(1, 'me'), content: 'Hello' }];
    useVisitStore.setState({ messages: before });
    const { chat, field, write } = open();
    let breakOff = (_reason: Error) => {};
    chat.sendChat.mockReturnValue(new Promise((_, reject) => (breakOff = reject)));
    write('Hello');
    fireEvent.submit(field);
    // The panel is gone before the answer fails, so what the second one knows comes from the kept
    // texts alone.
    cleanup();
    resetVisit();
    await act(async () => breakOff(new Error('The connection to the server is lost.')));

    const { field: again } = open();
    expect(again.value).toBe('Hello');
    act(() => useVisitStore.setState({ messages: [...before, { ...message(2, 'me'), content }] }));
    expect(again.value).toBe(left);
  },
);

test('older messages can be asked for again after a failure, and only one’s own be deleted', async () => {
  const { chat } = open();
  act(() => useVisitStore.setState({ messages: [message(1, 'me'), message(2, 'other')] }));
  fireEvent.click(screen.getByRole('button', { name: 'Room chat' }));
  // Of the two messages, only the one by me gets a button.
  expect(screen.getAllByRole('button', { name: 'Delete your room message' })).toHaveLength(1);

  // Fails just once; the retry falls back to the default, which resolves with 0.
  chat.loadOlderChat.mockRejectedValueOnce(new Error('Room connection changed. Retry loading history.'));
  await act(async () => fireEvent.click(screen.getByText('Load older messages')));
  expect(screen.getByRole('alert').textContent).toContain('Room connection changed');
  // The fake loads nothing, so the end of the history is set by hand before the retry.
  chat.chatHistoryComplete = true;
  await act(async () => fireEvent.click(screen.getByText('Retry loading history')));
  expect(screen.getByText('Beginning of room history')).toBeTruthy();
});

test('the newest message stays in view as a phone’s keyboard comes up, unless one reads older ones', () => {
  open();
  fireEvent.click(screen.getByRole('button', { name: 'Room chat' }));
  const log = screen.getByRole('log');
  // The test DOM does no layout, so the height is given by hand.
  Object.defineProperty(log, 'scrollHeight', { value: 900 });
  fireEvent(window, new Event('resize'));
  expect(log.scrollTop).toBe(900);
  // At 300 of 900 the reader is among older messages, and the scroll event is what tells the
  // history so.
  log.scrollTop = 300;
  fireEvent.scroll(log);
  fireEvent(window, new Event('resize'));
  expect(log.scrollTop).toBe(300);
});

test('the open chat has the keyboard, and gives it back to the room unless something is half written', () => {
  const { field, write } = open();
  // Clears a draft an earlier test may have left, because only an empty field gives the keyboard
  // back.
  write('');
  const scene = { focus: vi.fn() };
  act(() => useVisitStore.setState({ scene: scene as unknown as VisitScene }));
  const toggle = screen.getByRole('button', { name: 'Room chat' });
  fireEvent.click(toggle);
  expect(document.activeElement).toBe(field);
  fireEvent.click(toggle);
  expect(scene.focus).toHaveBeenCalledOnce();

  fireEvent.click(toggle);
  write('Wait for ');
  fireEvent.click(toggle);
  // Still the one call from before: with words in the field, closing leaves the focus where it is.
  expect(scene.focus).toHaveBeenCalledOnce();
  expect(document.activeElement).toBe(field);

  // A small window shows the field beside a film only while the chat is open.
  act(() => useVisitStore.setState({ tvFocused: true }));
  // The film would close the chat, but the field has both the focus and some words, so it opens
  // instead.
  expect(toggle.getAttribute('aria-expanded')).toBe('true');
});

test('whoever writes beside a film goes on when the window becomes too small for a closed chat’s field', () => {
  const { field } = open();
  act(() => useVisitStore.setState({ tvFocused: true }));
  const toggle = screen.getByRole('button', { name: 'Room chat' });
  const resize = () => act(() => smallWindow.dispatchEvent(new Event('change')));
  // Without the focus in the field, a change of the window opens nothing.
  resize();
  expect(toggle.getAttribute('aria-expanded')).toBe('false');
  field.focus();
  resize();
  expect(toggle.getAttribute('aria-expanded')).toBe('true');
});

test('words from out of sight show for a moment, unless the chat is open', () => {
  // Only the timeouts are faked; everything else keeps real time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const { decorate } = open();
  fireEvent.focus(window);
  // Nobody sees them under the tablet, or in another window.
  act(() => useRoomStore.setState({ tabletOpen: true }));
  // Five seconds under the tablet and five more in an unfocused window must not use up the time
  // the message is shown.
  act(() => useVisitStore.setState({ messages: [message(1, 'other')], unseenId: 1 }));
  act(() => vi.advanceTimersByTime(5000));
  fireEvent.blur(window);
  act(() => useRoomStore.setState({ tabletOpen: false }));
  act(() => vi.advanceTimersByTime(5000));
  fireEvent.focus(window);
  expect(screen.getByRole('status').textContent).toBe('Member Message 1');
  // Now that it can be seen, the same five seconds are enough to take it away.
  act(() => vi.advanceTimersByTime(5000));
  expect(screen.queryByRole('status')).toBeNull();

  act(() => useVisitStore.setState({ unseenId: 1 }));
  fireEvent.click(screen.getByRole('button', { name: 'Room chat' }));
  // The open chat shows the message in the history alone, and having been seen there it doesn't
  // come back on closing.
  expect(screen.getAllByText('Message 1')).toHaveLength(1);
  fireEvent.click(screen.getByRole('button', { name: 'Room chat' }));
  expect(screen.queryByText('Message 1')).toBeNull();

  // Nobody sees them who reads older messages.
  fireEvent.click(screen.getByRole('button', { name: 'Room chat' }));
  const log = screen.getByRole('log');
  Object.defineProperty(log, 'scrollHeight', { value: 900 });
  // With a height of 900, this scroll puts the reader away from the newest message, so the next
  // one counts as unseen and shows after closing.
  fireEvent.scroll(log);
  act(() => useVisitStore.setState({ unseenId: 1 }));
  fireEvent.click(screen.getByRole('button', { name: 'Room chat' }));
  expect(screen.getByRole('status').textContent).toBe('Member Message 1');

  // Furnishing hides the open chat.
  fireEvent.click(screen.getByRole('button', { name: 'Room chat' }));
  // The chat is still open in its state, but the history isn't rendered while decorating, so the
  // unseen message takes its place.
  decorate();
  act(() => useVisitStore.setState({ unseenId: 1 }));
  expect(screen.getByRole('status').textContent).toBe('Member Message 1');
});

// Three ways for the room to be gone: its channel is missing from the list, the channel is there
// but its theme is None, or the server itself is no longer listed and its channels can't be
// loaded.
test.each([
  ['channel', [{ id: 'club' } as Server], async () => []],
  ['3D room', [{ id: 'club' } as Server], async () => [{ id: 'room', roomTheme: 'None' } as Channel]],
  ['server', [], () => Promise.reject(new Error('Not found'))],
])('whoever is writing in a room whose %s others delete is shown the words', async (_, servers, channels) => {
  vi.spyOn(api, 'servers').mockResolvedValue(servers);
  vi.spyOn(api, 'serverChannels').mockImplementation(channels);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  usePageNotices.setState({ notices: [] });
  useServersStore.setState({ servers: [{ id: 'club' } as Server] });
  // Has to be set before the panel opens, since the composer reads the server once, as it mounts.
  useVoiceStore.setState({ serverId: 'club' });
  open().write('Is that a kite');
  useVoiceStore.setState({ serverId: null });
  cleanup();
  const told = () => usePageNotices.getState().notices.map(({ body }) => body);
  // The notice comes only after the lists have been asked for, hence the wait.
  await vi.waitFor(() => expect(told()).toEqual(['You were writing: “Is that a kite”']));
});

test('whoever has left a room on a half-written message is shown it once they are out of the server, unless they came back', async () => {
  const channels = [{ id: 'room', roomTheme: 'Campfire' } as Channel];
  vi.spyOn(api, 'servers').mockResolvedValue([{ id: 'club' } as Server]);
  vi.spyOn(api, 'serverChannels').mockResolvedValue(channels);
  usePageNotices.setState({ notices: [] });
  useServersStore.setState({ servers: [{ id: 'club' } as Server] });
  // The second round comes back to the room and writes on, so just the longer text may be told in
  // the end.
  for (const words of ['Is that', 'Is that a kite']) {
    useVoiceStore.setState({ serverId: 'club' });
    useVisitStore.setState({ session: { channelId: 'room' } as VisitSession });
    open().write(words);
    useVoiceStore.setState({ serverId: null });
    resetVisit();
    cleanup();
    // Waits for the channels and one more turn, so that the check for no notices below doesn't
    // merely come too early.
    await vi.waitFor(() => expect(serverLayout.get('club').value.channels).toEqual(channels));
    await act(async () => undefined);
  }
  expect(usePageNotices.getState().notices).toEqual([]);
  // Being out of the server is what makes the words lost; the room itself was there all along.
  useServersStore.setState({ servers: [] });
  const told = () => usePageNotices.getState().notices.map(({ body }) => body);
  await vi.waitFor(() => expect(told()).toEqual(['You were writing: “Is that a kite”']));
});
