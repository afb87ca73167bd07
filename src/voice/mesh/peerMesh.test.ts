/*
 * Drives the mesh with connections that are scripted by hand and a clock that moves only on
 * command, then checks which connections it makes or closes and what it sends. Tests feed it
 * through mesh.signal or by changing a connection's state, and let time pass with
 * advanceTimersByTimeAsync, which also lets pending promises go on. Connections are listed in the
 * order of their making, so a longer list means a new peer, a rebuild or a trial connection.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { SignalPayload } from '@/core/wire/voice';
import type { MeshOptions } from './meshOptions';
import { createPeerMesh } from './peerMesh';

/** Does as it is told and nothing by itself; what browsers really do is tried in a browser. */
class FakeConnection {
  connectionState: RTCPeerConnectionState = 'new';
  iceConnectionState = 'new';
  iceGatheringState = 'new';
  signalingState = 'stable';
  remoteDescription: RTCSessionDescriptionInit | null = null;
  /**
   * Present from the start, because the mesh sends an answer only if there is a local description
   * and the describe given by openMesh sets none.
   */
  localDescription = { type: 'answer', sdp: '' };
  onconnectionstatechange = () => {};
  onicecandidate = (_: { candidate: RTCIceCandidateInit }) => {};
  createDataChannel = () => {};
  setLocalDescription = async () => {};
  restartIce = vi.fn();
  close = vi.fn();
  addIceCandidate = vi.fn(async () => {});
  getStats = vi.fn(async () => new Map());
  async setRemoteDescription(description: RTCSessionDescriptionInit) {
    this.remoteDescription = description;
  }
  /**
   * The state has to change before the handler runs, since the handler reads it from the
   * connection.
   */
  become(state: RTCPeerConnectionState) {
    this.connectionState = state;
    this.onconnectionstatechange();
  }
}

/**
 * The fingerprint is what tells one remote connection from another, so 'one' stands for the
 * identity of the other side's connection.
 */
const offer: SignalPayload = { description: { type: 'offer', sdp: 'a=fingerprint:one' } };
const candidate = { candidate: { candidate: 'c' } };

/**
 * Options given by a test replace the defaults. The mesh is opened here because add and signal do
 * nothing before that, and newest looks at the list on each call, so it follows a rebuild.
 */
function openMesh(options: Partial<MeshOptions> = {}) {
  const connections: FakeConnection[] = [];
  const send = vi.fn<MeshOptions['send']>();
  const onGiveUp = vi.fn();
  const mesh = createPeerMesh({
    tag: 'test',
    myId: () => 'm',
    send,
    onTrack: () => {},
    onLink: () => {},
    onGiveUp,
    describe: async () => {},
    createPc: () => {
      const connection = new FakeConnection();
      connections.push(connection);
      return connection as never;
    },
    ...options,
  });
  mesh.open();
  const newest = () => connections.at(-1) as FakeConnection;
  return { mesh, connections, newest, send, onGiveUp };
}

beforeEach(() => {
  // The 2 s sampling and the 3 s gathering limit would otherwise run in real time.
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.stubGlobal(
    'fetch',
    vi.fn(() => Promise.reject(new Error('offline'))),
  );
});
afterEach(() => vi.useRealTimers());

it('holds candidates until the description is there', async () => {
  const { mesh, newest } = openMesh();
  // The peer is unknown, so its candidate alone makes the connection that the offer then uses.
  await mesh.signal('a', candidate);
  expect(newest().addIceCandidate).not.toHaveBeenCalled();
  await mesh.signal('a', offer);
  expect(newest().addIceCandidate).toHaveBeenCalledWith(candidate.candidate);
});

it('builds a connection at the wish of a stranger, but none while closed', async () => {
  const { mesh } = openMesh();
  await mesh.signal('a', { reset: true });
  expect(mesh.has('a')).toBe(true);
  mesh.close();
  await mesh.signal('a', { reset: true });
  expect(mesh.size()).toBe(0);
});

it('goes on with the next signal when a connection is closed in the middle of one', async () => {
  const { mesh, newest, connections } = openMesh();
  mesh.add('a');
  // Browsers leave the calls of a closed connection unsettled.
  newest().setRemoteDescription = () => new Promise(() => {});
  // Signals of one peer are handled in turn, so this unsettled call would block the next one.
  // Closing the connection settles peer.closed, which wins the race in receive and ends the wait.
  const stuck = mesh.signal('a', offer);
  // Lets the signal get as far as setRemoteDescription before the connection is replaced.
  await vi.advanceTimersByTimeAsync(0);
  mesh.reconnect('a');
  await stuck;
  await mesh.signal('a', { description: { type: 'offer', sdp: 'a=fingerprint:two' } });
  expect(connections).toHaveLength(2);
  expect(newest().remoteDescription?.sdp).toBe('a=fingerprint:two');
});

it('answers a new connection of the other side with a new one', async () => {
  const onRebuilt = vi.fn();
  const { mesh, connections } = openMesh({ onRebuilt });
  await mesh.signal('a', offer);
  // The same fingerprint again is a renewed offer, which the existing connection takes; only 'two'
  // shows a new connection.
  await mesh.signal('a', offer);
  expect(connections).toHaveLength(1);
  await mesh.signal('a', { description: { type: 'offer', sdp: 'a=fingerprint:two' } });
  expect(connections).toHaveLength(2);
  expect(onRebuilt).toHaveBeenCalledWith('a');
});

it('begins anew once another connection answers than the one it is set to, and lets both sides do so at once', async () => {
  const described = (type: RTCSdpType, name: string): SignalPayload => ({
    description: { type, sdp: `a=fingerprint:${name}` },
  });
  const { mesh, connections } = openMesh();
  await mesh.signal('a', offer);
  await mesh.signal('a', described('answer', 'one'));
  expect(connections).toHaveLength(1);
  // The connection is set to 'one', so an answer from 'two' replaces it. The new connection has no
  // remote fingerprint to compare with, which is why offer 'three' does not replace it again.
  await mesh.signal('a', described('answer', 'two'));
  expect(connections).toHaveLength(2);
  // Replaced once more for this offer, the two would go on like that without end.
  await mesh.signal('a', described('offer', 'three'));
  expect(connections).toHaveLength(2);
});

it('moves a peer to a new id with its connection, and drops what waited under the old one', async () => {
  const { mesh, connections, send } = openMesh();
  mesh.add('a');
  mesh.add('b');
  // An id that is in use is refused, or the connection to b would be lost from the map.
  expect(mesh.rename('a', 'b')).toBe(false);
  mesh.remove('b');
  // Not awaited, so that the rename comes while this signal is still under way.
  const waiting = mesh.signal('a', offer);
  expect(mesh.rename('a', 'z')).toBe(true);
  await waiting;
  expect(send).not.toHaveBeenCalled();
  await mesh.signal('z', offer);
  expect(send).toHaveBeenCalledWith('z', { description: { type: 'answer', sdp: '' } });
  expect(mesh.pcs()).toEqual([['z', connections[0]]]);
  expect(connections[0]?.close).not.toHaveBeenCalled();
});

it('goes on repairing a broken link while the page is hidden, and leaves healthy ones alone', async () => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  const { mesh, connections, onGiveUp } = openMesh();
  mesh.add('a');
  mesh.add('b');
  const [broken, healthy] = connections;
  // Connected before the first sample is due at 2 s, so this link is out of trouble and a hidden
  // page leaves it unsampled.
  healthy?.become('connected');
  await vi.advanceTimersByTimeAsync(16_000);
  expect(broken?.restartIce).toHaveBeenCalledTimes(1);
  expect(healthy?.getStats).not.toHaveBeenCalled();
  // Long enough for the remaining repairs to run out. The owner is told once, and of the broken
  // peer only.
  await vi.advanceTimersByTimeAsync(80_000);
  expect(onGiveUp.mock.calls).toEqual([['a']]);
});

it('does not use up its repairs when events arrive after a long sleep', async () => {
  const { mesh, newest, connections, onGiveUp } = openMesh();
  mesh.add('a');
  newest().become('connected');
  newest().become('disconnected');
  await vi.advanceTimersByTimeAsync(2000);
  // Moves the clock an hour ahead without firing timers, as a sleeping machine would.
  vi.setSystemTime(Date.now() + 3_600_000);
  newest().become('failed');
  // Shorter than the sampling interval, so the sample taken here is the one that the failed event
  // itself asks for. The hour counts as a gap and leads to no rebuild.
  await vi.advanceTimersByTimeAsync(1000);
  expect(connections).toHaveLength(1);
  expect(newest().restartIce).toHaveBeenCalledTimes(1);
  expect(onGiveUp).not.toHaveBeenCalled();
});

it('replaces a connection that never looks for its own addresses, once, and leaves one alone that is only slow', async () => {
  const { mesh, connections, newest, send } = openMesh();
  mesh.add('z');
  const [first] = connections;
  newest().iceGatheringState = 'gathering';
  // After 3 s the mesh makes a second connection just to see whether an address can be found at
  // all. It reports none yet, so the first must stay.
  await vi.advanceTimersByTimeAsync(10_000);
  // A fresh connection finds none either: the machine is busy.
  expect(connections).toHaveLength(2);
  expect(first?.close).not.toHaveBeenCalled();
  // Now the trial connection finds an address, which shows that the first one hangs. The third
  // connection is its replacement.
  newest().onicecandidate(candidate);
  await vi.advanceTimersByTimeAsync(0);
  expect(first?.close).toHaveBeenCalled();
  expect(send).toHaveBeenCalledWith('z', { reset: true });
  expect(connections).toHaveLength(3);
  newest().iceGatheringState = 'gathering';
  // The replacement looks just as hung, but it carries followsHung and so gets no gathering timer;
  // 7 s is well past the limit of 3 s.
  await vi.advanceTimersByTimeAsync(7000);
  expect(connections).toHaveLength(3);
});

it('sends a black picture once a camera is off, and fits the next one by its own size', async () => {
  // The kind matters: only a sender that carries video is switched to black, others are switched
  // to null.
  const picture = (name: string) => ({ kind: 'video', name }) as unknown as MediaStreamTrack;
  const [first, black, second] = [picture('first'), picture('black'), picture('second')];
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(null);
  HTMLCanvasElement.prototype.captureStream = () => ({ getVideoTracks: () => [black] }) as never;
  const sender = {
    track: null as MediaStreamTrack | null,
    async replaceTrack(track: MediaStreamTrack | null) {
      this.track = track;
    },
  };
  const fitted: unknown[] = [];
  // Reads the sender's track at the moment of the call. Tuned before replaceTrack was done, the
  // third round would record black instead of second.
  const { mesh, newest } = openMesh({ tune: (_, { track }) => void fitted.push(track) });
  mesh.add('a');
  // Added after the peer, which had no local tracks to send when it was made. The first camera
  // goes through addTrack, the later changes through replaceTrack on the same sender.
  Object.assign(newest(), { addTrack: (track: MediaStreamTrack) => Object.assign(sender, { track }) });

  const shown = [];
  for (const camera of [first, null, second]) {
    mesh.setTrack('camera', camera, {} as MediaStream);
    await vi.advanceTimersByTimeAsync(0);
    shown.push(sender.track);
  }
  expect(shown).toEqual([first, black, second]);
  expect(fitted).toEqual([first, second]);
});
