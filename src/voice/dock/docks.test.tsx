/*
 * Checks the docks and the small call by putting state straight into the stores and reading what
 * is drawn. Besides labels and headings, it covers presses that arrive just after buttons have
 * moved or gone. For those, the clock and the elements' boxes are replaced by fixed values, and a
 * press counts as dropped when its event was cancelled. The stores are shared by the tests, so
 * state that one leaves behind is there for the next.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import type { MusicState } from '@/core/wire/voice';
import { MiniCall } from '../call/MiniCall';
import type { CallState } from '../callState';
import { useCallStore } from '../callStore';
import { CallToolbar } from '../controls/CallToolbar';
import { useMusicStore } from '../musicStore';
import { useCallFocusStore } from '../pip/callFocusStore';
import type { VoicePeer } from '../session/talkState';
import { useVoiceStore } from '../voiceStore';
import { callStateLabel } from './DirectCallDock';
import { DockTools } from './Dock';
import { VoiceDock } from './VoiceDock';

// This unmounts what was drawn, but does not touch the stores.
afterEach(cleanup);

/**
 * It has neither `link` nor `bars`, so it gives no trouble to report; `weak` adds both.
 */
const peer: VoicePeer = { userId: 'ben', muted: false, deafened: false, speaking: false };
const weak: VoicePeer = { ...peer, link: 'poor', bars: 2 };

it('tells how the voice channel does, and leaves it at once where nobody takes over the question', () => {
  const leave = vi.fn(async () => undefined);
  useVoiceStore.setState({ channelId: 'c', channelName: 'Living room', peers: { bot: peer }, leave });
  const onLeave = vi.fn();
  const { rerender } = render(<VoiceDock onOpen={() => undefined} onLeave={onLeave} />);
  // State and place are separate elements, so their texts join without a space.
  expect(screen.getByTitle('Open voice channel').textContent).toBe('Voice ConnectedLiving room');
  // No presence is set for the channel, so the one peer and the person make 2.
  expect(screen.getByTitle('2 here')).toBeTruthy();

  // The second peer's poor link now outweighs the first, which reports none. Rendering again
  // brings the new state to the screen before it is read.
  useVoiceStore.setState({ peers: { bot: peer, ben: weak }, notice: 'Your camera could not start.' });
  rerender(<VoiceDock onOpen={() => undefined} onLeave={onLeave} />);
  expect(screen.getByTitle('Open voice channel').textContent).toBe('Weak connectionLiving room');
  expect(screen.getByRole('status').textContent).toBe('Your camera could not start.');

  // Without `onRequestLeave`, one click must both start the store's leaving and call `onLeave`.
  fireEvent.click(screen.getByTitle('Disconnect (Ctrl+Shift+H)'));
  expect(leave).toHaveBeenCalledOnce();
  expect(onLeave).toHaveBeenCalledOnce();
});

it('takes no press for the camera or a room that was meant for the music which somebody has just stopped', async () => {
  // For each element that gets animated, this notes the title of the first button in it, or null
  // if there is none.
  const settling: (string | null)[] = [];
  Element.prototype.animate = function (this: Element) {
    settling.push(this.querySelector('button')?.title ?? null);
    return {} as Animation;
  };
  useVoiceStore.setState({ channelId: 'c' });
  useMusicStore.setState({ byChannel: { c: { current: {}, queue: [] } as unknown as MusicState } });
  // The clock stands still from here on, 1000 ms ahead of the real time.
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  render(<VoiceDock onOpen={() => undefined} />);
  await act(async () => useMusicStore.setState({ byChannel: {} }));
  // With the music gone, an element that holds the camera button must be among those animated.
  expect(settling).toContainEqual(expect.stringContaining('Start camera'));
  now.mockRestore();
});

it('takes every press in Home and a server, and passes none for "Disconnect" on to a channel when the voice ends by itself', async () => {
  useVoiceStore.setState({ channelId: 'c' });
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 5000);
  const { container, rerender } = render(<VoiceDock key="home" onOpen={() => undefined} />);
  const place = () => {
    const dock = container.firstElementChild as Element;
    // The dock is given a box from 0 to 300 across and from 600 to 690 down, so a press at 270,
    // 620 falls inside and one at 270, 580 above it.
    dock.getBoundingClientRect = () => new DOMRect(0, 600, 300, 90);
  };
  // `fireEvent` returns false once a listener has cancelled the event, so true means that the
  // press went through.
  const isTaken = (clientY: number) => fireEvent.pointerDown(document.body, { clientX: 270, clientY });
  place();
  // It takes every press while the voice goes on.
  await act(async () => rerender(<VoiceDock key="server" onOpen={() => undefined} />));
  expect(isTaken(620)).toBe(true);
  // The other key has mounted a new element, which needs its box set again.
  place();
  // The notice must go as well, or the dock would still draw that.
  await act(async () => useVoiceStore.setState({ channelId: null, notice: null }));
  // Only the press where the dock stood is cancelled; the one 20 px above it goes through.
  expect([580, 620].map(isTaken)).toEqual([true, false]);
  now.mockRestore();
});

it('in a small call, "Mute" stays under the mouse as the other turns their camera on', () => {
  const ben = { displayName: 'Ben' } as never;
  useCallFocusStore.setState({ open: vi.fn() });
  useCallStore.setState({ status: 'active', other: ben });
  render(<MiniCall tiles={[]} other={ben} isPhone={false} box={null} onBox={vi.fn()} />);
  const mute = screen.getByLabelText('Mute');
  // Nothing stands before "Mute", and the button that comes with the video must not get in there
  // either, or it would push "Mute" along.
  expect(mute.previousElementSibling).toBeNull();
  act(() => useCallStore.setState({ videoStreams: { ben: {} as MediaStream } }));
  expect(screen.queryByLabelText('Picture-in-picture')).not.toBeNull();
  expect(mute.previousElementSibling).toBeNull();
  // The store outlives the test, so it is set back for those that follow.
  useCallStore.setState(useCallStore.getInitialState());
});

// "Sees you" takes both a peer and a camera or screen that is on. Either alone leaves the bare
// name, and having left comes before both.
it.each([
  [{ peers: { peer }, cameraOn: true }, 'Ben sees you'],
  [{ peers: { peer }, screenOn: true }, 'Ben sees you'],
  [{ peers: { peer } }, 'Ben'],
  [{ cameraOn: true }, 'Ben'],
  [{ cameraOn: true, otherLeft: true }, 'Ben left'],
])('a small call with %j is headed “%s”', (state, text) => {
  const ben = { displayName: 'Ben' } as never;
  useCallStore.setState({ status: 'active', other: ben, ...state });
  render(<MiniCall tiles={[]} other={ben} isPhone={false} box={null} onBox={vi.fn()} />);
  expect(screen.getByTitle(/^Click to expand/).querySelector('b')?.textContent).toBe(text);
  useCallStore.setState(useCallStore.getInitialState());
});

const call = (buttons: ReactNode) => <CallToolbar label="Call controls">{buttons}</CallToolbar>;
const dock = (buttons: ReactNode) => <DockTools>{buttons}</DockTools>;
// The columns are the name, how far the clock is set ahead, the bar, the buttons before and after,
// and whether presses at 20, 60 and 100 go through. In the first two rows "Mute" moves from the
// third place to the second, so only the press at 60 is dropped; the place at 100 is empty by
// then.
it.each([
  ['a call', 10_000, call, ['Sound', 'Picture', 'Mute'], ['Sound', 'Mute'], [true, false, true]],
  ['a dock', 20_000, dock, ['Sound', 'Picture', 'Mute'], ['Sound', 'Mute'], [true, false, true]],
  // The last one gets a row of its own at the foot.
  [
    'a narrow call',
    30_000,
    call,
    ['Mute', 'Sound', 'Leave call'],
    ['Mute', 'Sound', 'Picture', 'Leave call'],
    [false, true, true],
  ],
])(
  'a press in %s is dropped only where another button has come by itself, and mutes or leaves where that stood',
  async (_, inMs, bar, before, after, taken) => {
    vi.spyOn(performance, 'now').mockReturnValue(performance.now() + inMs);
    // Three stand side by side.
    vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
      const buttons = [...document.querySelectorAll('button')];
      const place = buttons.indexOf(this as never);
      // The bar's foot stays at 100 and it grows upwards: three buttons make one row from 60 to
      // 100, four make a second one above that. A press at 80 down therefore meets the lowest row,
      // where "Leave call" lands in the place of "Mute" in the narrow case.
      const height = 40 * Math.ceil(buttons.length / 3);
      // Whatever is not a button gets the box of the whole bar.
      if (place < 0) return new DOMRect(0, 100 - height, 400, height);
      return new DOMRect((place % 3) * 40, 100 - height + 40 * Math.floor(place / 3), 40, 40);
    });
    const press = vi.fn();
    const named = (names: string[]) =>
      bar(
        names.map((name) => (
          <button key={name} type="button" aria-label={name} onClick={() => press(name)} />
        )),
      );
    const { rerender } = render(named(before));
    await act(async () => rerender(named(after)));
    const isTaken = (clientX: number) => fireEvent.pointerDown(document.body, { clientX, clientY: 80 });
    expect([20, 60, 100].map(isTaken)).toEqual(taken);
    // A press that began in time may last beyond it.
    vi.mocked(performance.now).mockReturnValue(performance.now() + 600);
    // Only the buttons for muting and leaving are tried: "Mute" in the first two cases, "Mute" and
    // "Leave call" in the third.
    const silent = before.filter((name) => /^(Mute|Leave)/.test(name));
    for (const name of silent) {
      // This is the middle of the button's old place: "Mute" as the third one stood at 20 + 40 * 2
      // = 100.
      const stood = { clientX: 20 + 40 * before.indexOf(name), clientY: 80 };
      // The click goes to the bar and not to a button, and must still reach the one that stood
      // there.
      fireEvent.click(screen.getByLabelText('Sound').parentElement as Element, stood);
    }
    expect(press.mock.calls.flat()).toEqual(silent);
    vi.restoreAllMocks();
  },
);

// The rows show what comes first: connecting before a weak link, a weak link before the other's
// having left, the camera before the screen, and having left before waiting. With none of these it
// rings.
it.each<[string, Partial<CallState>]>([
  ['Connecting', { connecting: true, peers: { ben: weak } }],
  ['Weak connection', { peers: { ben: weak }, otherLeft: true }],
  ['Video Connected', { peers: { ben: { ...peer, link: 'connected' } }, cameraOn: true, screenOn: true }],
  ['Ben left', { otherLeft: true, peerSeen: true }],
  ['Waiting for peer', { peerSeen: true }],
  ['Ringing', {}],
])('calls a direct call "%s"', (label, state) => {
  const other = { displayName: 'Ben' } as CallState['other'];
  // Each row is laid over the store's present state, so fields that it doesn't name come from
  // there.
  expect(callStateLabel({ ...useCallStore.getState(), other, ...state })).toBe(label);
});
