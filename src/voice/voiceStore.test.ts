/*
 * Checks what the voice store and the call store keep and hand to each other, above all the mute
 * across reloads, channels and calls, and when a call rings or stops ringing. Both kinds of stay
 * are replaced by one that refuses entry unless a test says otherwise, so joining runs up to that
 * point and then fails. `openPage` comes first in a test, and other modules of the page are
 * imported after it, so that they share the stores' instances.
 */
import { fireEvent } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import type { CallInfo } from '@/core/wire/voice';

const enter = vi.fn((_isFromAnother?: boolean) => Promise.reject(new Error('No line')));
const refuse = () => ({ enter, end: async () => undefined });
// `vi.mock` is moved above the constants, but its factory runs when the module is first loaded,
// and by then `refuse` is set.
vi.mock('./voiceStay', () => ({ createVoiceStay: refuse }));
vi.mock('./callStay', () => ({ createCallStay: refuse }));
const captureMicrophone = vi.fn(async () => ({ getTracks: () => [] }));
vi.mock('./capture/captureMicrophone', () => ({ captureMicrophone: () => captureMicrophone() }));

/** The stores of a page that has just been opened in this tab. */
async function openPage() {
  // The next imports run the modules anew, so the stores start afresh. What lies outside the
  // modules, such as the browser's storage, the document and the mocks above, carries over.
  vi.resetModules();
  const [{ useVoiceStore }, { useCallStore }] = [await import('./voiceStore'), await import('./callStore')];
  return { voice: useVoiceStore, call: useCallStore };
}

const MUTED = { channelId: null, muted: true, deafened: false };

it.each(['voice', 'call'] as const)('muted in "%s" stays muted through a reload', async (talk) => {
  const before = await openPage();
  before[talk].getState().toggleMute();
  window.dispatchEvent(new Event('pagehide'));
  const { voice } = await openPage();
  expect(voice.getState()).toMatchObject(MUTED);
});

it('whoever muted themselves and could not get in is still muted for the next try', async () => {
  const { voice, call } = await openPage();
  voice.setState(MUTED);
  await expect(voice.getState().join('living-room')).rejects.toThrow('No line');
  expect(voice.getState()).toMatchObject(MUTED);

  call.setState({ elsewhere: { conversationId: 'c', other: { id: 'ben' } } as CallInfo });
  await call.getState().transferHere();
  expect(call.getState()).toMatchObject({ status: 'idle', endNotice: 'No line' });
  expect(voice.getState()).toMatchObject(MUTED);
});

it('whoever is muted in a call is so in the channel or the call that they go to from there', async () => {
  const { voice, call } = await openPage();
  call.setState({ status: 'active', muted: true });
  await expect(voice.getState().join('living-room')).rejects.toThrow('No line');
  expect(voice.getState()).toMatchObject(MUTED);

  // Clears the mute that the join has left here, so the one read below cannot be left over from
  // it.
  voice.setState({ muted: false });
  const waiting = { conversationId: 'c', other: { id: 'ben' } as CallInfo['other'], video: false };
  call.setState({ waiting });
  await call.getState().acceptIncoming();
  expect(call.getState()).toMatchObject({ status: 'idle', endNotice: 'No line' });
  expect(voice.getState()).toMatchObject(MUTED);

  // Beside a channel in which they are heard.
  voice.setState({ channelId: 'living-room', muted: false });
  call.setState({ status: 'active', muted: true, waiting });
  const heard = vi.fn();
  call.subscribe(({ status, muted }) => status === 'active' && heard(!muted));
  await call.getState().acceptIncoming();
  expect(heard.mock.calls).toEqual([[false]]);
  // That one has broken off, and they ring again: at once, and in the evening.
  vi.useFakeTimers();
  // With 0 hours the mute of the call that broke off still holds, so false is noted. Three hours
  // on, 10,800,000 ms, it has lapsed, and the call starts as heard as the channel beside it.
  for (const hours of [0, 3]) {
    vi.advanceTimersByTime(hours * 3_600_000);
    call.setState({ status: 'incoming', ...waiting });
    await call.getState().acceptIncoming();
  }
  vi.useRealTimers();
  expect(heard.mock.calls).toEqual([[false], [false], [true]]);
});

it('a channel muted before the call is still so after a change of channels, and is not the one to be unmuted', async () => {
  const { voice, call } = await openPage();
  // Imported after `openPage`, as an import at the top would give another instance than the one
  // that belongs to these stores.
  const { silencedLast } = await import('./silencedLast');
  voice.setState({ channelId: 'living-room', muted: true });
  call.setState({ status: 'active', muted: true });
  await expect(voice.getState().join('kitchen')).rejects.toThrow('No line');
  expect(voice.getState().muted).toBe(true);
  expect(silencedLast.muted).toBe(call);
});

it('whoever chooses another channel while voice is still loading comes from none', async () => {
  const { voice } = await openPage();
  const isOnTheWay = new Promise<never>(() => undefined);
  enter.mockClear().mockReturnValueOnce(isOnTheWay).mockReturnValueOnce(isOnTheWay);
  for (const channelId of ['living-room', 'kitchen']) void voice.getState().join(channelId);
  // Two channels were chosen and one entry was made, with false: nobody was on the way in yet when
  // the second took the place of the first. The third choice comes from a stay and passes true.
  await vi.waitFor(() => expect(enter.mock.calls).toEqual([[false]]));
  void voice.getState().join('attic');
  await vi.waitFor(() => expect(enter.mock.calls).toEqual([[false], [true]]));
});

it('opens one microphone however often somebody presses "Accept" on a slow line', async () => {
  const { call } = await openPage();
  const { getHubConnection } = await import('@/core/hub/hub');
  vi.spyOn(getHubConnection(), 'invoke').mockReturnValue(new Promise(() => undefined));
  call.setState({ status: 'incoming', conversationId: 'c', other: { id: 'ben' } as CallInfo['other'] });
  captureMicrophone.mockClear();
  for (let press = 0; press < 3; press++) {
    void call.getState().acceptIncoming();
    // Holds at once for the later presses, as the first has been counted. The timer after it is
    // what gives a second request the time to show.
    await vi.waitFor(() => expect(captureMicrophone).toHaveBeenCalled());
    await new Promise((resolve) => setTimeout(resolve));
  }
  expect(captureMicrophone).toHaveBeenCalledOnce();
});

it.each(['idle', 'active'] as const)(
  'on a lost line, a call that comes in while %s rings no longer than its caller waits',
  async (status) => {
    const { call } = await openPage();
    const { createCallFlow } = await import('./callFlow');
    const { received } = createCallFlow(call, {
      notice: vi.fn(),
      reset: () => call.setState({ status: 'idle' }),
    });
    // A call rings in one of two places: as the status when nothing else is going on, or as
    // `waiting` beside an active call.
    const rings = () => call.getState().status === 'incoming' || !!call.getState().waiting;
    vi.useFakeTimers();
    call.setState({ status });
    received.IncomingCall({ conversationId: 'c', from: { id: 'ben' } as CallInfo['other'], video: false });
    // No word of the caller giving up is sent, so the ring has to stop by its own timer: still
    // there at 44 seconds, gone at 45.
    vi.advanceTimersByTime(44_000);
    expect(rings()).toBe(true);
    vi.advanceTimersByTime(1000);
    expect(rings()).toBe(false);
    expect(call.getState().status).toBe(status);
    vi.useRealTimers();
  },
);

it('rings nobody whose call was cancelled before the line was there', async () => {
  const { call } = await openPage();
  const { getHubConnection } = await import('@/core/hub/hub');
  const hub = getHubConnection();
  const invoke = vi.spyOn(hub, 'invoke').mockRejectedValue(new Error('No line'));
  let open = () => {};
  // The promise is made at once, so `open` is its resolver from here on, and the line stays closed
  // until the test calls it.
  vi.spyOn(hub, 'start').mockReturnValue(new Promise((resolve) => (open = resolve)));
  const calling = call.getState().startCall('c', { id: 'ben' } as CallInfo['other'], false);
  await vi.waitFor(() => expect(call.getState().status).toBe('outgoing'));
  await call.getState().cancelOutgoing();
  // The call goes on from here after it was cancelled, and has to notice that before it asks for
  // `StartCall`.
  open();
  await calling;
  expect(invoke).not.toHaveBeenCalledWith('StartCall', 'c', false);
});

const RINGS = { status: 'outgoing', endNotice: null };
const DOES_NOT_RING = { status: 'idle', endNotice: expect.stringContaining('again') };

it.each([
  ['whoever writes to the other person', 'c', RINGS],
  ['whoever has opened the settings', null, RINGS, 'settings'],
  ['whoever pressed it in a phone’s profile', null, RINGS, 'profile'],
  ['nobody who has gone on elsewhere', 'd', DOES_NOT_RING],
  ['nobody who has gone on to a server', 'c', DOES_NOT_RING, 'server'],
])('a call whose code was still loading rings for %s', async (_, activeConvoId, outcome, place?) => {
  const { call } = await openPage();
  const { getHubConnection } = await import('@/core/hub/hub');
  const { setDmViewVisible } = await import('@/core/notifications/coverFlags');
  const { useSocialStore } = await import('@/core/social/socialStore');
  const show = (isHome: boolean, isCovered: boolean) => {
    setDmViewVisible(isHome && !isCovered);
    document.body.toggleAttribute('data-covered', isCovered);
  };
  show(true, place === 'profile');
  vi.spyOn(getHubConnection(), 'start').mockReturnValue(new Promise(() => undefined));
  captureMicrophone.mockClear();
  void call.getState().startCall('c', { id: 'ben' } as CallInfo['other'], false);
  // No wait lies between the press and these changes, so they happen while the code of the call is
  // still loading. The outcome rests on where the person is once it has loaded.
  fireEvent.input(document.body);
  useSocialStore.setState({ activeConvoId });
  show(place !== 'server', place === 'settings');
  await vi.waitFor(() => expect(call.getState()).toMatchObject(outcome));
  // The document outlasts `openPage`, so the cover is taken off for the next case.
  show(false, false);
  expect(captureMicrophone).toHaveBeenCalledTimes(outcome.status === 'idle' ? 0 : 1);
});

it('rings the person whose "Call" was pressed last while the browser asked for the microphone', async () => {
  const { call } = await openPage();
  const { getHubConnection } = await import('@/core/hub/hub');
  vi.spyOn(getHubConnection(), 'start').mockResolvedValue(undefined);
  const invoke = vi.spyOn(getHubConnection(), 'invoke').mockResolvedValue(undefined as never);
  let allow = (_microphone: { getTracks: () => [] }) => {};
  const asked = new Promise<{ getTracks: () => [] }>((resolve) => (allow = resolve));
  // Two open questions for three presses: the second press for Ben asks for nothing new. One
  // `allow` answers both, and by then Cleo is the one wanted, so one `StartCall` is sent.
  captureMicrophone.mockClear().mockReturnValueOnce(asked).mockReturnValueOnce(asked);
  const calling = ['ben', 'ben', 'cleo'].map((id) =>
    call.getState().startCall(`with ${id}`, { id } as CallInfo['other'], false),
  );
  await vi.waitFor(() => expect(captureMicrophone).toHaveBeenCalledTimes(2));
  allow({ getTracks: () => [] });
  await Promise.all(calling);
  expect(invoke.mock.calls.filter(([method]) => method === 'StartCall')).toEqual([
    ['StartCall', 'with cleo', false],
  ]);
});

it('a screen that was asked for and never came is not watched when somebody shares one later', async () => {
  const { voice } = await openPage();
  vi.useFakeTimers();
  voice.getState().requestWatch('living-room', 'ben');
  vi.advanceTimersByTime(10_000);
  expect(voice.getState().watchRequest).not.toBeNull();
  // Makes 40 seconds in all: the request outlives the first 10 and is gone by then.
  vi.advanceTimersByTime(30_000);
  expect(voice.getState().watchRequest).toBeNull();
  vi.useRealTimers();
});
