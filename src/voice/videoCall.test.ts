/*
 * Drives the call store through calls that are answered, placed, lost, refused or taken over, and
 * checks its state and what it sends to a fake hub. The stay in a call is replaced by a stub that
 * is entered only when a test says so, which leaves time to act while the call still connects.
 * Events are pushed through the fake hub as if the server had sent them. The stores and the hub
 * outlive a single test, so whatever one test leaves there meets the next unless it is set anew.
 */
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { api } from '@/core/api/api';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { type ChatHubConnection, startHub } from '@/core/hub/hub';
import { followFeatures } from '@/core/hub/liveFeatures';
import { useSocialStore } from '@/core/social/socialStore';
import type { Conversation, DirectMessage } from '@/core/wire/social';
import type { CallInfo } from '@/core/wire/voice';
import type { createCallStay } from './callStay';
import { useCallStore } from './callStore';
import { preloadTalkCode } from './loadTalkCode';
import { createCamera } from './session/camera';
import type { LocalTalk } from './session/localTalk';
import { useVoiceStore } from './voiceStore';

const { setState, getState } = useCallStore;
/**
 * Each enter() replaces both: arrive lets the person into the call, refuse makes entering fail.
 * Before the first enter() they do nothing.
 */
let arrive = () => {};
let refuse = () => {};
/**
 * The options that the store gave to its latest stay. A test calls them to report what the stay
 * itself would, such as a line that broke for good.
 */
let stay: Parameters<typeof createCallStay>[1];
vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));
vi.mock('./capture/captureMicrophone', () => ({ captureMicrophone: async () => ({ getTracks: () => [] }) }));
vi.mock('./callStay', () => ({
  // Vitest lifts vi.mock above the imports, so the variables of this file may be touched only in
  // here, when a call is made, and not while the mock itself is set up.
  createCallStay: (_: unknown, options: typeof stay) => {
    stay = options;
    const mesh = { setTrack: () => undefined };
    // The real camera code runs on this stub. Its store is the call store, so that turning the
    // camera on or off shows there.
    const talk = { store: useCallStore, mesh, isOver: () => false, announceVideo: () => undefined };
    const enter = () =>
      new Promise((resolve, reject) => {
        arrive = () => resolve(true);
        refuse = () => reject(new Error('Not now.'));
      });
    return {
      talk: { camera: createCamera(talk as unknown as LocalTalk) },
      enter,
      forget: () => undefined,
      end: async () => undefined,
    };
  },
}));

// Done once for the whole file, so that events pushed into the fake hub find their listeners.
for (const feature of followFeatures(() => undefined))
  feature.attach?.(fakeHub as unknown as ChatHubConnection);

beforeEach(async () => {
  vi.stubGlobal(
    'MediaStream',
    class {
      getTracks = () => [];
      addTrack = () => undefined;
    },
  );
  await preloadTalkCode();
});

// After the title come: whether it is a video call, whether it is accepted with the camera, how
// often the camera button is pressed while connecting, and whether the camera is on in the end.
// One press turns it on and the beginning call must not turn it off; two presses turn it on and
// off, and the call must not turn it on again.
it.each([
  ['is turned on', true, false, 0, true],
  ['is turned on by "Accept with video"', false, true, 0, true],
  ['stays on that was turned on meanwhile', true, false, 1, true],
  ['stays off that was turned off again meanwhile', true, false, 2, false],
])('as an answered call begins, a camera %s', async (_, video, withCamera, presses, isOn) => {
  const camera = { getVideoTracks: () => [{ stop: () => undefined }] };
  Object.assign(navigator, { mediaDevices: { getUserMedia: async () => camera } });
  const other = { id: 'ben' } as CallInfo['other'];
  // The ring is written straight into the store. cameraOn is set back as well, since the rows
  // share that store.
  setState({ status: 'incoming', conversationId: 'c', other, video, cameraOn: false });
  const answering = getState().acceptIncoming(withCamera);
  // Only now has enter() been called. An earlier arrive() would still be the one of a former call,
  // and this one would wait forever.
  await vi.waitFor(() => expect(getState().connecting).toBe(true));
  for (let press = 0; press < presses; press++) await getState().toggleCamera();
  arrive();
  await answering;
  // Lets steps that are still pending run out, as the camera may change after the answering itself
  // is done.
  await new Promise((resolve) => setTimeout(resolve));
  expect(getState().cameraOn).toBe(isOn);
  await getState().endCall();
});

// The boolean is the mute that the voice store must hold afterwards: it is handed on when the call
// was lost against the person's will, but not when they ended or moved it. The ends are functions
// because stay is set only once a call is made.
it.each([
  ['whose line to the other breaks for good', true, () => stay.gaveUp()],
  ['that the server has forgotten', true, () => stay.lost()],
  ['that they end themselves', false, () => getState().endCall()],
  ['that they take to another device', false, () => fakeHub.push('CallMoved', { conversationId: 'c' })],
])('whoever is muted in a call %s begins the next one muted: %s', async (_, isMuted, end) => {
  const other = { id: 'ben' } as CallInfo['other'];
  setState({ status: 'incoming', conversationId: 'c', other, video: false });
  const answering = getState().acceptIncoming();
  await vi.waitFor(() => expect(getState().connecting).toBe(true));
  arrive();
  await answering;
  setState({ muted: true });
  await end();
  // A pushed event may take effect after end() has returned, so the mute is looked at only once
  // the call is over.
  await vi.waitFor(() => expect(getState().status).toBe('idle'));
  expect(useVoiceStore.getState().muted).toBe(isMuted);
  // A mute left in the voice store would spoil the following rows, two of which expect none.
  useVoiceStore.setState({ muted: false });
});

it.each(['CallDeclined', 'CallEnded'] as const)(
  'whoever calls again at once rings on when %s comes late for the last call',
  async (event) => {
    // StartCall stays unanswered until hear() is called, which opens a gap between calling and the
    // server's answer.
    let hear = () => {};
    const heard = new Promise<void>((resolve) => {
      hear = resolve;
    });
    fakeHub.state = 'Connected';
    fakeHub.answer = (method) => (method === 'StartCall' ? heard : null);
    const calling = getState().startCall('c', { id: 'ben' } as CallInfo['other'], false);
    await vi.waitFor(() => expect(getState().status).toBe('outgoing'));
    // The server has not answered StartCall yet, so this event can only mean the former call,
    // though it names the same conversation.
    fakeHub.push(event, { conversationId: 'c' });
    hear();
    await calling;
    expect(getState().status).toBe('outgoing');
    // The same event after the answer does concern this call, and ends it.
    fakeHub.push(event, { conversationId: 'c' });
    await vi.waitFor(() => expect(getState().status).toBe('idle'));
  },
);

// After the title come: the type of the newest message in the conversation, whether the caller
// gives up while the line is lost, and how many CancelCall must follow once it is back.
it.each([
  ['leaves what another device rings there by now', 'call-unanswered', false, 0],
  ['leaves that also after its caller has given up', 'call-unanswered', true, 0],
  ['is ended where the server has not noticed the loss', null, false, 1],
  ['is ended there also after its caller has given up', null, true, 1],
])('a ring that was lost with the line %s', async (_, systemType, givesUp, cancelled) => {
  useSocialStore.setState({ conversations: [{ id: 'c', lastAt: '2026-12-29T07:00:00Z' } as Conversation] });
  // An hour younger than the conversation's last known message, so it has come since. As
  // "call-unanswered" it tells that the server has already ended the ring, and a cancel could only
  // hit a newer one from another device. Without a type it tells nothing of the kind, and the ring
  // has to be cancelled.
  const newest = { systemType, createdAt: '2026-12-29T08:00:00Z' } as DirectMessage;
  vi.spyOn(api, 'dmHistory').mockResolvedValue([newest]);
  fakeHub.state = 'Connected';
  fakeHub.answer = () => null;
  await getState().startCall('c', { id: 'ben' } as CallInfo['other'], false);
  fakeHub.lose();
  if (givesUp) await getState().cancelOutgoing();
  // Emptied just before the line returns, so that only what is sent from then on counts.
  fakeHub.calls = [];
  fakeHub.comeBack();
  await vi.waitFor(() => expect(getState().status).toBe('idle'));
  // A cancel might go out after the status has changed; without this wait, the rows that expect 0
  // could pass too early.
  await new Promise((resolve) => setTimeout(resolve));
  expect(fakeHub.calls.filter(([method]) => method === 'CancelCall')).toHaveLength(cancelled);
});

it('a call on another device that one could not take over is offered again', async () => {
  const elsewhere = { conversationId: 'c', other: { id: 'ben' }, video: false, left: false } as CallInfo;
  fakeHub.state = 'Connected';
  // The server still knows of the call on the other device, whatever becomes of the attempt to
  // take it over.
  fakeHub.answer = (method) => (method === 'GetActiveCall' ? elsewhere : null);
  setState({ elsewhere });
  const taking = getState().transferHere();
  await vi.waitFor(() => expect(getState().connecting).toBe(true));
  // Makes enter() fail after the store has begun to connect, so the state has to be turned back.
  refuse();
  await taking;
  await vi.waitFor(() => expect(getState()).toMatchObject({ status: 'idle', elsewhere }));
});

const WITH_BEN = { conversationId: 'c', other: { id: 'ben' }, video: false, left: false } as CallInfo;
it.each([
  ['who is busy', () => fakeHub.push('CallBusy', { conversationId: 'd', reason: 'caller' })],
  ['in vain', () => getState().cancelOutgoing()],
])('a call on another device is still offered to whoever has called somebody else %s', async (_, end) => {
  fakeHub.state = 'Connected';
  // The server answers everything with null, so an offer that is there in the end is the one set
  // below, not one fetched anew. It concerns conversation "c", the call that fails concerns "d",
  // and the end of the one must not clear the other.
  fakeHub.answer = () => null;
  setState({ elsewhere: WITH_BEN });
  await getState().startCall('d', { id: 'cleo' } as CallInfo['other'], false);
  expect(getState().status).toBe('outgoing');
  await end();
  await vi.waitFor(() => expect(getState()).toMatchObject({ status: 'idle', elsewhere: WITH_BEN }));
});

it('a call that ended on another device while the line was lost is not offered after a ring', async () => {
  fakeHub.state = 'Connected';
  fakeHub.answer = () => null;
  setState({ elsewhere: WITH_BEN });
  fakeHub.push('IncomingCall', {
    conversationId: 'd',
    from: { id: 'cleo' } as CallInfo['other'],
    video: false,
  });
  await vi.waitFor(() => expect(getState().status).toBe('incoming'));
  // The answer is null, so the store learns during the ring that the call with Ben is over. When
  // the ring ends, the old offer must not come back.
  await getState().refreshElsewhere();
  fakeHub.push('CallEnded', { conversationId: 'd' });
  await vi.waitFor(() => expect(getState()).toMatchObject({ status: 'idle', elsewhere: null }));
});

it.each<[string, CallInfo | null, () => Promise<void>]>([
  ['takes a call over', WITH_BEN, () => getState().transferHere()],
  ['calls somebody', null, () => getState().startCall('c', WITH_BEN.other, false)],
])('whoever %s on a dead line is told so, and nothing comes of it later', async (_, elsewhere, act) => {
  fakeHub.state = 'Connected';
  // The hub counts as connected but never answers: a dead line that nobody has noticed yet.
  fakeHub.answer = () => new Promise(() => undefined);
  fakeHub.calls = [];
  setState({ elsewhere });
  // Set before the call is made, so that its time limit runs on the fake clock. The real timers
  // return even if an expectation fails.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  // Not awaited, since it can only get on once the clock below moves.
  void act();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(getState()).toMatchObject({ status: 'idle', endNotice: 'The connection to the server is lost.' });
  // Nothing was sent after the first question. A StartCall still waiting on the line could
  // otherwise ring later, when the person has long been told that it failed.
  expect(fakeHub.calls).toEqual([['GetActiveCall']]);
});

// Placing a call asks GetActiveCall first and sends StartCall only after the answer. The tests
// hold back one or the other, or the line itself, to meet the call at each of these points.
describe('a call that the server has yet to hear of', () => {
  const callBen = () => getState().startCall('c', WITH_BEN.other, false);
  const sent = () => fakeHub.calls.map(([method]) => method);
  // Clears what earlier tests have left, such as an answer that never comes or an offered call.
  beforeEach(() => {
    setState({ elsewhere: null });
    useSocialStore.setState({ conversations: [] });
    fakeHub.state = 'Connected';
    fakeHub.answer = () => null;
    fakeHub.calls = [];
  });

  // After the title come: the method that stays unanswered, the conversation in which somebody
  // rings, and the status that follows. A ring in "d" takes the place of the call to "c". A ring
  // in "c" itself means that both sides call each other, so the outgoing call goes on.
  it.each([
    ['gives way to whoever calls meanwhile', 'GetActiveCall', 'd', 'incoming'],
    ['gives way also while it is on its way', 'StartCall', 'd', 'incoming'],
    ['goes on to whoever calls back meanwhile', 'GetActiveCall', 'c', 'outgoing'],
  ])('%s', async (_, unanswered, conversationId, status) => {
    fakeHub.answer = (method) => (method === unanswered ? new Promise(() => undefined) : null);
    // Not awaited, as it hangs on the unanswered method.
    void callBen();
    await vi.waitFor(() => expect(sent()).toContain(unanswered));
    const from = { id: 'cleo', displayName: 'Cleo' } as CallInfo['other'];
    fakeHub.push('IncomingCall', { conversationId, from, video: false });
    await new Promise((resolve) => setTimeout(resolve));
    expect(getState()).toMatchObject({ status, conversationId });
    // Rows end in either status, and one of these two calls fits each.
    await getState().declineIncoming();
    await getState().cancelOutgoing();
  });

  it('cancels nothing that rings from another device once the line is back', async () => {
    // The line is lost before the call is made, so the server never hears of it. A CancelCall
    // later on could only strike a ring from another device.
    fakeHub.lose();
    await callBen();
    fakeHub.comeBack();
    await new Promise((resolve) => setTimeout(resolve));
    expect(sent()).not.toContain('CancelCall');
  });

  it('rings once a line that did not open at first is there', async () => {
    fakeHub.state = 'Disconnected';
    fakeHub.isReachable = false;
    await expect(startHub()).rejects.toThrow();
    fakeHub.isReachable = true;
    // The test does not call startHub a second time: the call itself has to get through, now that
    // the server can be reached.
    await callBen();
    expect(sent()).toContain('StartCall');
    await getState().cancelOutgoing();
  });
});
