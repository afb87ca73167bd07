import type { SignalPayload } from '@/core/wire/voice';
import { createChains } from './chains';
import { createLocalDescription } from './createLocalDescription';
import { currentIceServers, rtcConfiguration } from './iceServers';
import {
  evaluateLinkHealth,
  initialLinkHealth,
  type LinkHealth,
  type RecoveryAction,
  SAMPLING_GAP_MS,
} from './linkHealth';
import { deriveLinkStats, type LinkStats, linkBars } from './linkStats';
import { type MeshOptions, TRACK_KINDS, type TrackKind } from './meshOptions';
import { addToLog, describePeer, describeSample, type MeshPeer } from './meshPeer';
import { parseRtcStats } from './parseRtcStats';
import { receiveSignal } from './receiveSignal';

const STATS_INTERVAL_MS = 2000;
const BROKEN: string[] = ['failed', 'disconnected'];

interface LocalTrack {
  track: MediaStreamTrack;
  stream: MediaStream;
}

/** One peer connection to each of the others, kept alive through network trouble. */
export interface PeerMesh {
  /** Until then `add` and `signal` do nothing. */
  open(): void;
  /** Ends every connection and forgets the local tracks. */
  close(): void;
  isOpen(): boolean;
  size(): number;
  has(id: string): boolean;
  add(id: string): void;
  remove(id: string): void;
  /** Starts over with a peer, on both sides: what is left to do once its repairs ran out. */
  reconnect(id: string): void;
  /** Takes in a payload from a peer; settles once it has been handled. */
  signal(id: string, payload: SignalPayload): Promise<void>;
  /** Sends a track to everyone in place of the slot's former one; null stops sending. */
  setTrack(kind: TrackKind, track: MediaStreamTrack | null, stream?: MediaStream): void;
  /** Calls `tune` for everything that is being sent. */
  retune(): void;
  /** Repairs broken links at once, for when the device or the network comes back. */
  wake(): void;
  /** Of the first peer, if no id is given. */
  stats(id?: string): LinkStats | null;
  /** The links' recent history as text, for people to copy. */
  diagnostics(): string;
  pcs(): [id: string, pc: RTCPeerConnection][];
  /** The same peer came back under another hub connection id; its media were never interrupted. */
  rename(oldId: string, newId: string): boolean;
  /** To be called once my own hub connection id has changed. */
  refreshRoles(): void;
}

export function createPeerMesh(options: MeshOptions): PeerMesh {
  const { now = Date.now, describe = createLocalDescription } = options;
  const { createPc = (configuration) => new RTCPeerConnection(configuration) } = options;
  const peers = new Map<string, MeshPeer>();
  const chains = createChains();
  const tracks: Partial<Record<TrackKind, LocalTrack>> = {};
  let isOpen = false;
  let sampling: ReturnType<typeof setInterval> | undefined;

  const warn = (text: string, error: unknown) => console.warn(`[${options.tag}] ${text}`, error);
  const log = (peer: MeshPeer, text: string) => addToLog(peer, now(), text);
  /** False once the peer was removed or its connection replaced. */
  const isCurrent = (peer: MeshPeer) => peers.get(peer.id) === peer;
  const isPolite = (id: string) => options.myId() > id;
  const isPassive = (peer: MeshPeer) => options.passive?.(peer.id) ?? false;

  // Connections

  function createPeer(id: string, kept: Partial<Pick<MeshPeer, 'health' | 'relay' | 'log'>> = {}): MeshPeer {
    const { health = initialLinkHealth(now()), relay = false, log = [] } = kept;
    const peer: MeshPeer = {
      id,
      pc: createPc(rtcConfiguration(currentIceServers(), relay)),
      polite: isPolite(id),
      makingOffer: false,
      ignoreOffer: false,
      pending: [],
      senders: {},
      health,
      relay,
      bars: -1,
      raw: null,
      rawAt: 0,
      stats: null,
      log,
    };
    peers.set(id, peer);
    attachHandlers(peer);
    for (const kind of TRACK_KINDS) addLocalTrack(peer, kind);
    sampling ??= setInterval(sampleAll, STATS_INTERVAL_MS);
    judge(peer);
    return peer;
  }

  function attachHandlers(peer: MeshPeer): void {
    const { pc } = peer;
    pc.onnegotiationneeded = async () => {
      peer.makingOffer = true;
      try {
        await describeTo(peer);
      } catch (error) {
        // Their offer came first, or the connection is gone: nothing was lost.
        if (pc.signalingState !== 'have-remote-offer' && pc.signalingState !== 'closed')
          warn('offer failed', error);
      } finally {
        peer.makingOffer = false;
      }
    };
    pc.onicecandidate = ({ candidate }) => {
      if (candidate?.candidate) options.send(peer.id, { candidate: candidate.toJSON() });
    };
    pc.onconnectionstatechange = () => judge(peer);
    pc.oniceconnectionstatechange = () => judge(peer);
    pc.ontrack = ({ track, streams: [stream], receiver }) => {
      if (stream) options.onTrack(peer.id, track, stream, receiver);
    };
  }

  async function describeTo(peer: MeshPeer): Promise<void> {
    await describe(peer.pc);
    const description = peer.pc.localDescription;
    if (!description || !isCurrent(peer)) return;
    options.send(peer.id, { description: { type: description.type, sdp: description.sdp } });
  }

  function rebuild(peer: MeshPeer, { health = peer.health, relay = peer.relay }): void {
    closeConnection(peer.pc);
    createPeer(peer.id, { health: { ...health, packets: null }, relay, log: peer.log });
    options.onRebuilt?.(peer.id);
  }

  function rebuildBothSides(peer: MeshPeer, kept: { health?: LinkHealth; relay?: boolean }): void {
    options.send(peer.id, { reset: true });
    rebuild(peer, kept);
  }

  function stopSampling(): void {
    clearInterval(sampling);
    sampling = undefined;
  }

  // Signalling

  async function receive(id: string, payload: SignalPayload): Promise<void> {
    if (!isOpen) return;
    const peer = peers.get(id);
    if ('reset' in payload) {
      if (!peer) createPeer(id);
      // One rung further, so that the two sides do not go on resetting each other.
      else
        rebuild(peer, { health: { ...peer.health, step: Math.min(3, Math.max(peer.health.step, 1) + 1) } });
      return;
    }
    await receiveSignal(peer ?? createPeer(id), payload, { answer: describeTo, warn });
  }

  // Local tracks

  function addLocalTrack(peer: MeshPeer, kind: TrackKind): void {
    const local = tracks[kind];
    if (!local) return;
    try {
      const sender = peer.pc.addTrack(local.track, local.stream);
      peer.senders[kind] = sender;
      options.tune?.(kind, sender, peers.size);
    } catch (error) {
      warn(`could not send ${kind}`, error);
    }
  }

  // Health

  function judge(peer: MeshPeer, sample?: { packets: number | null; loss: number }): void {
    if (!isCurrent(peer)) return;
    const { pc, health: before } = peer;
    // After a sleep, events come before the timer's next sample. Judged by them alone, the time asleep would
    // count as time in trouble and use up every repair at once.
    const hasSlept = before.trouble && now() - before.sampleAt > SAMPLING_GAP_MS;
    if (!sample && hasSlept && pc.connectionState !== 'connected') {
      void takeSample(peer);
      return;
    }
    const { health, action } = evaluateLinkHealth(before, {
      now: now(),
      conn: pc.connectionState,
      ...sample,
      rttMs: peer.stats?.rttMs,
      polite: peer.polite,
      passive: isPassive(peer),
    });
    peer.health = health;
    const bars = linkBars(health.state, peer.stats);
    if (health.state !== before.state) {
      log(peer, `${before.state} -> ${health.state} (${pc.connectionState}/${pc.iceConnectionState})`);
    }
    if (health.state !== before.state || bars !== peer.bars) {
      peer.bars = bars;
      options.onLink(peer.id, health.state, bars);
    }
    // The owner may have removed the peer just now.
    if (action && isCurrent(peer)) repair(peer, action);
  }

  function repair(peer: MeshPeer, action: RecoveryAction): void {
    log(peer, `action ${action}`);
    if (action === 'restartIce') restartIce(peer.pc);
    else if (action === 'giveUp') options.onGiveUp(peer.id);
    else rebuildBothSides(peer, action === 'rebuildRelay' ? { relay: true } : {});
  }

  async function takeSample(peer: MeshPeer): Promise<void> {
    const report = await peer.pc.getStats().catch(() => null);
    if (!report || !isCurrent(peer)) return;
    const raw = parseRtcStats(report as Iterable<[string, RTCStats]>);
    const at = now();
    const seconds = peer.raw ? (at - peer.rawAt) / 1000 : 0;
    const stats = deriveLinkStats(peer.raw, raw, peer.health.state, seconds);
    Object.assign(peer, { raw, rawAt: at, stats });
    log(peer, describeSample(stats, raw));
    judge(peer, { packets: raw.packets, loss: stats.loss });
  }

  function sampleAll(): void {
    for (const peer of [...peers.values()]) {
      // A hidden page watches broken links only: were it to stop, two hidden pages would stay cut off.
      if (!document.hidden || peer.health.trouble) void takeSample(peer);
    }
  }

  return {
    open() {
      isOpen = true;
    },
    close() {
      isOpen = false;
      stopSampling();
      for (const { pc } of peers.values()) closeConnection(pc);
      peers.clear();
      chains.clear();
      for (const kind of TRACK_KINDS) delete tracks[kind];
    },
    isOpen: () => isOpen,
    size: () => peers.size,
    has: (id) => peers.has(id),
    add(id) {
      if (isOpen && !peers.has(id)) createPeer(id);
    },
    remove(id) {
      const peer = peers.get(id);
      chains.drop(id);
      if (!peer) return;
      peers.delete(id);
      closeConnection(peer.pc);
      if (peers.size === 0) stopSampling();
    },
    reconnect(id) {
      const peer = peers.get(id);
      if (peer) rebuildBothSides(peer, { health: initialLinkHealth(now()), relay: false });
    },
    signal(id, payload) {
      return isOpen ? chains.run(id, () => receive(id, payload)) : Promise.resolve();
    },
    setTrack(kind, track, stream) {
      if (track && stream) tracks[kind] = { track, stream };
      else delete tracks[kind];
      for (const peer of peers.values()) {
        const sender = peer.senders[kind];
        if (!sender) {
          addLocalTrack(peer, kind);
          continue;
        }
        sender.replaceTrack(track).catch((error) => warn(`could not switch ${kind} track`, error));
        if (track) options.tune?.(kind, sender, peers.size);
      }
    },
    retune() {
      for (const { senders } of peers.values()) {
        for (const kind of TRACK_KINDS) {
          const sender = senders[kind];
          if (sender?.track) options.tune?.(kind, sender, peers.size);
        }
      }
    },
    wake() {
      for (const peer of peers.values()) {
        const { connectionState, iceConnectionState } = peer.pc;
        const isBroken = [connectionState, iceConnectionState].some((state) => BROKEN.includes(state));
        if (!isBroken || isPassive(peer)) continue;
        log(peer, 'wake: restart ICE');
        restartIce(peer.pc);
      }
      sampleAll();
    },
    stats(id) {
      const peer = id === undefined ? peers.values().next().value : peers.get(id);
      return peer?.stats ? { ...peer.stats, state: peer.health.state } : null;
    },
    diagnostics: () => [...peers.values()].map(describePeer).join('\n\n'),
    pcs: () => [...peers].map(([id, { pc }]) => [id, pc]),
    rename(oldId, newId) {
      const peer = peers.get(oldId);
      if (!peer || peers.has(newId)) return false;
      chains.drop(oldId);
      peers.delete(oldId);
      peer.id = newId;
      peers.set(newId, peer);
      peer.polite = isPolite(newId);
      log(peer, `re-addressed from ${oldId}`);
      return true;
    },
    refreshRoles() {
      for (const peer of peers.values()) peer.polite = isPolite(peer.id);
    },
  };
}

function restartIce(pc: RTCPeerConnection): void {
  try {
    pc.restartIce();
  } catch {
    // Closed meanwhile.
  }
}

function closeConnection(pc: RTCPeerConnection): void {
  pc.onnegotiationneeded = null;
  pc.onicecandidate = null;
  pc.onconnectionstatechange = null;
  pc.oniceconnectionstatechange = null;
  pc.ontrack = null;
  pc.close();
}
