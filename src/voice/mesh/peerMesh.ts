import type { SignalPayload } from '@/core/wire/voice';
import { markAnswer } from './answerMark';
import { blackPicture } from './blackPicture';
import { createChains } from './chains';
import { createLocalDescription, createOffer } from './createLocalDescription';
import { findsAddress } from './findsAddress';
import { currentIceServers, rtcConfiguration } from './iceServers';
import { afterRemoteReset, initialLinkHealth } from './linkHealth';
import type { LinkStats } from './linkStats';
import { createLinkWatch } from './linkWatch';
import { type MeshOptions, TRACK_KINDS, type TrackKind } from './meshOptions';
import {
  addToLog,
  closeConnection,
  connectionOf,
  describePeer,
  hasHungGathering,
  type MeshPeer,
  openOffer,
  wasHungUp,
} from './meshPeer';
import { receiveSignal } from './receiveSignal';
import { receiveWhileSeen } from './receiveWhileSeen';

/**
 * Now and then Chromium never begins to look for its own addresses. Only a new connection helps, and the usual
 * repairs would take 30 s to get there.
 */
const GATHERING_LIMIT_MS = 3000;
const BROKEN: string[] = ['failed', 'disconnected'];

type KeptOverRebuild = Pick<MeshPeer, 'health' | 'relay' | 'log' | 'endedRemote' | 'followsHung'>;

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
  /** Whether the peer ended the connection and has not begun another. */
  hasHungUp(id: string): boolean;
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
  /** To be called once a peer can be reached again: a lost offer would be waited for without end. */
  repeatOffers(): void;
}

export function createPeerMesh(options: MeshOptions): PeerMesh {
  const { now = Date.now, describe = createLocalDescription } = options;
  const { createPc = (configuration) => new RTCPeerConnection(configuration) } = options;
  const peers = new Map<string, MeshPeer>();
  const chains = createChains();
  const tracks: Partial<Record<TrackKind, LocalTrack>> = {};
  let isOpen = false;

  const warn = (text: string, error: unknown) => console.warn(`[${options.tag}] ${text}`, error);
  const log = (peer: MeshPeer, text: string) => addToLog(peer, now(), text);
  /** False once the peer was removed or its connection replaced. */
  const isCurrent = (peer: MeshPeer) => peers.get(peer.id) === peer;
  const isPolite = (id: string) => options.myId() > id;
  const watch = createLinkWatch({
    peers,
    now,
    isPassive: (id) => options.passive?.(id) ?? false,
    onLink: options.onLink,
    repair(peer, action) {
      if (action === 'restartIce') restartIce(peer.pc);
      else if (action === 'giveUp') options.onGiveUp(peer.id);
      else rebuildBothSides(peer, action === 'rebuildRelay' ? { relay: true } : {});
    },
  });

  // Connections

  function createPeer(id: string, kept: Partial<KeptOverRebuild> = {}): MeshPeer {
    const {
      health = initialLinkHealth(now()),
      relay = false,
      log = [],
      endedRemote,
      followsHung = false,
    } = kept;
    const pc = createPc(rtcConfiguration(currentIceServers(), relay));
    let settle = () => {};
    const closed = new Promise<void>((resolve) => {
      settle = resolve;
    });
    const peer: MeshPeer = {
      id,
      pc,
      polite: isPolite(id),
      makingOffer: false,
      ignoreOffer: false,
      heldOffer: undefined,
      pending: [],
      senders: {},
      health,
      relay,
      bars: -1,
      raw: null,
      rawAt: 0,
      movedAt: now(),
      stats: null,
      log,
      remote: undefined,
      endedRemote,
      followsHung,
      closed,
      close() {
        closeConnection(pc);
        settle();
      },
    };
    peers.set(id, peer);
    attachHandlers(peer);
    for (const kind of TRACK_KINDS) addLocalTrack(peer, kind);
    watch.start();
    watch.judge(peer);
    // Relays answer only after a while, and a device without any network has no addresses to find.
    if (!relay && !followsHung) setTimeout(() => void replaceIfHung(peer), GATHERING_LIMIT_MS);
    return peer;
  }

  function attachHandlers(peer: MeshPeer): void {
    const { pc } = peer;
    pc.onnegotiationneeded = async () => {
      peer.makingOffer = true;
      try {
        await (pc.remoteDescription ? offerAnew(peer) : describeTo(peer));
      } catch (error) {
        // Their offer came first, or the connection is gone: nothing was lost.
        if (pc.signalingState !== 'have-remote-offer' && pc.signalingState !== 'closed')
          warn('offer failed', error);
      } finally {
        peer.makingOffer = false;
      }
    };
    pc.onicecandidate = ({ candidate }) => {
      peer.movedAt = now();
      if (candidate?.candidate) options.send(peer.id, { candidate: candidate.toJSON() });
    };
    pc.onconnectionstatechange = () => watch.judge(peer);
    pc.oniceconnectionstatechange = () => watch.judge(peer);
    pc.ontrack = ({ track, streams: [stream], receiver, transceiver }) => {
      if (track.kind === 'video') receiveWhileSeen(track, transceiver);
      if (stream) options.onTrack(peer.id, track, stream, receiver);
    };
  }

  async function offerAnew(peer: MeshPeer): Promise<void> {
    const offer = await createOffer(peer.pc);
    // Once an offer of theirs is settled, the browser asks anew for what it left open.
    if (peer.pc.signalingState !== 'stable' || !isCurrent(peer)) return;
    peer.heldOffer = offer;
    options.send(peer.id, { description: offer });
  }

  async function describeTo(peer: MeshPeer): Promise<void> {
    await describe(peer.pc);
    const { localDescription, remoteDescription } = peer.pc;
    if (!localDescription || !isCurrent(peer)) return;
    const { type, sdp } = localDescription;
    const marked = type === 'answer' ? markAnswer(sdp, remoteDescription) : sdp;
    options.send(peer.id, { description: { type, sdp: marked } });
  }

  function rebuild(peer: MeshPeer, changes: Partial<KeptOverRebuild> = {}): MeshPeer {
    peer.close();
    const kept = { ...peer, ...changes };
    const rebuilt = createPeer(peer.id, { ...kept, health: { ...kept.health, packets: null } });
    options.onRebuilt?.(peer.id);
    return rebuilt;
  }

  function rebuildBothSides(peer: MeshPeer, changes: Partial<KeptOverRebuild>): void {
    options.send(peer.id, { reset: true });
    rebuild(peer, { ...changes, endedRemote: peer.remote ?? peer.endedRemote });
  }

  async function replaceIfHung(peer: MeshPeer): Promise<void> {
    const isHung = () => isCurrent(peer) && hasHungGathering(peer.pc);
    // On a busy machine the first address takes many seconds, and whoever begins anew makes it busier.
    if (!isHung() || !(await findsAddress(createPc({}))) || !isHung()) return;
    log(peer, 'gathering hangs: rebuild');
    rebuildBothSides(peer, { followsHung: true });
  }

  // Signalling

  async function receive(id: string, payload: SignalPayload): Promise<void> {
    if (!isOpen) return;
    const peer = peers.get(id);
    if ('reset' in payload) {
      if (peer) rebuild(peer, { health: afterRemoteReset(peer.health) });
      else createPeer(id);
      return;
    }
    const receiver = peer ? matching(peer, payload) : createPeer(id);
    receiver.movedAt = now();
    await Promise.race([receiveSignal(receiver, payload, { answer: describeTo, warn }), receiver.closed]);
  }

  /**
   * A new connection of the other side needs a new one on this side too. It may also show itself by an answer: where
   * both began anew at once, each side may have taken up what the other's former connection offered.
   */
  function matching(peer: MeshPeer, payload: SignalPayload): MeshPeer {
    if (!('description' in payload)) return peer;
    const sending = connectionOf(payload.description);
    const known = connectionOf(peer.pc.remoteDescription ?? {});
    const isKnown = !sending || sending === known || sending === peer.endedRemote;
    return known && !isKnown ? rebuild(peer) : peer;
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

  return {
    open() {
      isOpen = true;
    },
    close() {
      isOpen = false;
      watch.stop();
      for (const peer of peers.values()) peer.close();
      peers.clear();
      chains.clear();
      for (const kind of TRACK_KINDS) delete tracks[kind];
    },
    isOpen: () => isOpen,
    size: () => peers.size,
    has: (id) => peers.has(id),
    hasHungUp(id) {
      const peer = peers.get(id);
      return !!peer && wasHungUp(peer);
    },
    add(id) {
      if (isOpen && !peers.has(id)) createPeer(id);
    },
    remove(id) {
      const peer = peers.get(id);
      chains.drop(id);
      if (!peer) return;
      peers.delete(id);
      peer.close();
      if (peers.size === 0) watch.stop();
    },
    reconnect(id) {
      const peer = peers.get(id);
      if (!peer) return;
      const { connectedOnce } = peer.health;
      rebuildBothSides(peer, { health: { ...initialLinkHealth(now()), connectedOnce }, relay: false });
    },
    signal(id, payload) {
      return isOpen ? chains.run(id, () => receive(id, payload)) : Promise.resolve();
    },
    setTrack(kind, track, stream) {
      const local = track && stream ? { track, stream } : undefined;
      tracks[kind] = local;
      for (const peer of peers.values()) {
        const sender = peer.senders[kind];
        if (!sender) {
          addLocalTrack(peer, kind);
          continue;
        }
        // The last picture would stand still with whoever hears only later, from the server, that there is none.
        const sent = local?.track ?? (sender.track?.kind === 'video' ? blackPicture() : null);
        sender
          .replaceTrack(sent)
          // By the new picture's size: that of a black one says nothing about the next.
          .then(() => local && options.tune?.(kind, sender, peers.size))
          .catch((error) => warn(`could not switch ${kind} track`, error));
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
        if (!isBroken || options.passive?.(peer.id)) continue;
        log(peer, 'wake: restart ICE');
        restartIce(peer.pc);
      }
      watch.sample();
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
    repeatOffers() {
      for (const peer of peers.values()) {
        const offer = openOffer(peer);
        if (offer) options.send(peer.id, { description: { type: offer.type, sdp: offer.sdp } });
      }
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
