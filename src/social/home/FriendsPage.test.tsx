/*
 * Checks what the friends page does when something happens between a press and its answer. Store
 * actions are replaced by promises whose ends are kept in outer variables, so each test decides
 * when the answer comes and what happens before it. The stores are shared by all tests here; the
 * room and the call status are put back after each, while other state lasts into the next test
 * unless that one sets it.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { usePresenceStore } from '@/core/presence/presenceStore';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { FriendsPage } from './FriendsPage';

afterEach(cleanup);
// A room left in the store would keep the calls of later tests from starting.
afterEach(() => useRoomStore.setState({ room: null }));
// Any other status disables the "Call" buttons, so one left behind would make the next test's
// press do nothing.
afterEach(() => useCallStore.setState({ status: 'idle' }));

it('keeps the next name that is typed while a request is on its way', async () => {
  // Does nothing until the press runs `sendRequest`, which puts the promise's `resolve` here.
  let answer = (_refusal: null) => {};
  useSocialStore.setState({ sendRequest: () => new Promise((resolve) => (answer = resolve)) });
  render(<FriendsPage tab="all" onTab={vi.fn()} isAdding={false} onAdding={vi.fn()} onMessage={vi.fn()} />);
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: "Friend's username" });
  // Two rounds on the same page. In the first "finn" is typed over "dan" before the answer and has
  // to stay; in the second nothing is typed, so the sent "dan" has to be cleared.
  for (const next of ['finn', '']) {
    fireEvent.change(field, { target: { value: 'dan' } });
    fireEvent.click(screen.getByRole('button', { name: 'Send request' }));
    if (next) fireEvent.change(field, { target: { value: next } });
    await act(async () => answer(null));
    expect(field.value).toBe(next);
  }
});

it('says on the page that nobody has the name, when its writer has gone elsewhere, and keeps it', async () => {
  let answer = (_refusal: string) => {};
  useSocialStore.setState({ sendRequest: () => new Promise((resolve) => (answer = resolve)) });
  const page = (
    <FriendsPage tab="all" onTab={vi.fn()} isAdding={false} onAdding={vi.fn()} onMessage={vi.fn()} />
  );
  const { unmount } = render(page);
  fireEvent.change(screen.getByLabelText("Friend's username"), { target: { value: 'bne' } });
  fireEvent.click(screen.getByRole('button', { name: 'Send request' }));
  // The form is gone before the refusal arrives, so its own error line cannot show it and a page
  // notice has to.
  unmount();
  await act(async () => answer('Nobody is called bne.'));
  expect(usePageNotices.getState().notices).toMatchObject([{ body: 'Nobody is called bne.' }]);
  // A new form has to find the name again, which works only if the text is held outside the
  // component.
  render(page);
  expect(screen.getByLabelText<HTMLInputElement>("Friend's username").value).toBe('bne');
});

it('says on the page that a request still stands, when whoever declined it has gone elsewhere', async () => {
  // The test before leaves its notice in the shared store, and the check at the end compares the
  // whole list, length included.
  usePageNotices.setState({ notices: [] });
  let fail = () => {};
  const user = { id: 'dan', userName: 'dan', displayName: 'Dan' } as PersonSummary;
  useSocialStore.setState({
    pending: [{ user, direction: 'incoming' }],
    // The error is made only when `fail` is called, so the promise stays open until the page has
    // gone. It is the kind that `fetch` gives when the network fails.
    decline: () => new Promise((_, reject) => (fail = () => reject(new TypeError('Failed to fetch')))),
  });
  const { unmount } = render(
    <FriendsPage tab="all" onTab={vi.fn()} isAdding={false} onAdding={vi.fn()} onMessage={vi.fn()} />,
  );
  fireEvent.click(screen.getByRole('button', { name: 'Decline' }));
  unmount();
  await act(async () => fail());
  expect(usePageNotices.getState().notices).toMatchObject([{ title: 'Your friends were not updated' }]);
});

// Each row tells what happens while the conversation is being opened, then how often the page must
// lead to it and how often a call must start, which is once unless the row says otherwise. The two
// can differ: typing a name stops the leading, yet the call still starts.
it.each<[string, () => void, timesLed: number, timesCalled?: number]>([
  ['leads to a friend who goes offline just then', () => usePresenceStore.setState({ online: [] }), 1],
  [
    'leaves whoever types a name by then where they are',
    () => fireEvent.input(screen.getByLabelText("Friend's username"), { target: { value: 'ki' } }),
    0,
  ],
  [
    'does not begin once the tablet is put away',
    () => useRoomStore.setState({ room: { id: 'sofa', name: 'Sofa', close() {} } }),
    0,
    0,
  ],
  ['gives way to one that rings by then', () => useCallStore.setState({ status: 'incoming' }), 0, 0],
])('a call %s', async (_, meanwhile, timesLed, timesCalled = 1) => {
  let open = (_id: string) => {};
  const [startCall, onMessage] = [vi.fn(), vi.fn()];
  useCallStore.setState({ startCall });
  usePresenceStore.setState({ online: ['ben'] });
  const ben = { id: 'ben', userName: 'ben', displayName: 'Ben' } as PersonSummary;
  useSocialStore.setState({
    pending: [],
    friends: [ben],
    openDm: () => new Promise((done) => (open = done)),
  });
  render(<FriendsPage tab="all" onTab={vi.fn()} isAdding={false} onAdding={vi.fn()} onMessage={onMessage} />);
  fireEvent.click(screen.getByRole('button', { name: 'Call Ben' }));
  // Falls between the press and `open('dm')`, so the change comes while the page is still waiting.
  act(() => void meanwhile());
  // The asynchronous `act` lets the steps after the wait run before the calls are counted.
  await act(async () => open('dm'));
  expect(startCall).toHaveBeenCalledTimes(timesCalled);
  expect(onMessage).toHaveBeenCalledTimes(timesLed);
});

it('calls only the friend who was chosen last', async () => {
  const answers: (() => void)[] = [];
  const startCall = vi.fn();
  useCallStore.setState({ startCall });
  usePresenceStore.setState({ online: ['ben', 'cleo'] });
  useSocialStore.setState({
    pending: [],
    friends: ['ben', 'cleo'].map((id) => ({ id, userName: id, displayName: id }) as PersonSummary),
    // Each press adds an answer of its own, so both conversations are still being opened when the
    // second friend is chosen.
    openDm: (id) => new Promise((resolve) => answers.push(() => resolve(`with ${id}`))),
  });
  render(<FriendsPage tab="all" onTab={vi.fn()} isAdding={false} onAdding={vi.fn()} onMessage={vi.fn()} />);
  for (const id of ['ben', 'cleo']) fireEvent.click(screen.getByRole('button', { name: `Call ${id}` }));
  // Answered in the order of the presses: Ben's conversation is there first, and still only "with
  // cleo" may be called.
  await act(async () => {
    for (const answer of answers) answer();
  });
  expect(startCall.mock.calls.map(([conversationId]) => conversationId)).toEqual(['with cleo']);
});

it('takes no press for a moment on the first request, nor on friends whom others move, and on no other', async () => {
  const settling: (string | null)[] = [];
  // Notes the names in bold within each element that is animated, which shows whose place was
  // settled.
  Element.prototype.animate = function (this: Element) {
    settling.push(...[...this.querySelectorAll('b')].map((name) => name.textContent));
    return {} as Animation;
  };
  const [ada, ben, cleo, dan, mika] = ['Ada', 'Ben', 'Cleo', 'Dan', 'Mika'].map(
    (name) => ({ id: name, userName: name, displayName: name }) as PersonSummary,
  );
  const from = (user?: PersonSummary) => ({ user: user as PersonSummary, direction: 'incoming' as const });
  usePresenceStore.setState({ online: ['Ada', 'Ben'] });
  useSocialStore.setState({ pending: [], friends: [ada, ben, cleo] as PersonSummary[] });
  render(<FriendsPage tab="all" onTab={vi.fn()} isAdding={false} onAdding={vi.fn()} onMessage={vi.fn()} />);
  // From here on the clock stands still, one second ahead of the present.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  act(() => useSocialStore.setState({ pending: [from(dan)] }));
  expect(screen.getByText('Accept').closest('.sudden')).toBeTruthy();
  // `splice(0)` empties the list as it reads it, so each step sees only what was settled since the
  // one before. The last step reads the list twice and therefore leaves it full.
  await waitFor(() => expect(settling.splice(0)).toContain('Ada'));
  act(() => useSocialStore.setState({ pending: [from(dan), from(mika)] }));
  await waitFor(() => expect(settling.splice(0)).toContain('Ada'));
  // Ada goes from first online to first offline: Ada, Ben and then Cleo become Ben and then Ada,
  // Cleo. Ben moves up, while Cleo is third among the friends before and after and must not be
  // settled.
  act(() => usePresenceStore.setState({ online: ['Ben'] }));
  await waitFor(() => expect(settling).toContain('Ben'));
  expect(settling).not.toContain('Cleo');
});
