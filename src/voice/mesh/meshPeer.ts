import type { LinkHealth } from './linkHealth';
import type { LinkStats, RawLinkStats } from './linkStats';
import type { TrackKind } from './meshOptions';

const LOG_ENTRIES = 80;

/** One of the others, with the connection to them. A rebuilt connection is a new peer under the same id. */
export interface MeshPeer {
  /** Their hub connection id, which changes when they come back under another. */
  id: string;
  readonly pc: RTCPeerConnection;
  /** Of two offers that cross, the polite side gives up its own. */
  polite: boolean;
  makingOffer: boolean;
  ignoreOffer: boolean;
  /**
   * Sent while media flow already, and set on this side only once it is answered. Set at once, it would have to be
   * rolled back when two offers cross, after which Chromium up to 150 is no longer heard by the other side.
   */
  heldOffer: RTCSessionDescriptionInit | undefined;
  /** Candidates that came before any description. */
  pending: RTCIceCandidateInit[];
  readonly senders: Partial<Record<TrackKind, RTCRtpSender>>;
  health: LinkHealth;
  /** Built to use relayed candidates only. */
  readonly relay: boolean;
  /** As last reported; -1 before that. */
  bars: number;
  raw: RawLinkStats | null;
  rawAt: number;
  stats: LinkStats | null;
  /** When the making of the connection last went on: something came from the other side, or an address was found. */
  movedAt: number;
  readonly log: string[];
  /** The remote connection last heard from. */
  remote: string | undefined;
  /** The remote connection that was asked to end; what it still sends is out of date. */
  readonly endedRemote: string | undefined;
  /** Took the place of a connection that never looked for its own addresses. */
  readonly followsHung: boolean;
  /** Settles once the connection is closed, which leaves the connection's own pending calls unsettled. */
  readonly closed: Promise<void>;
  close(): void;
}

/** Closes a connection so that no late event of its comes through. */
export function closeConnection(pc: RTCPeerConnection): void {
  pc.onnegotiationneeded = null;
  pc.onicecandidate = null;
  pc.onconnectionstatechange = null;
  pc.oniceconnectionstatechange = null;
  pc.ontrack = null;
  pc.close();
}

/** True where the search for this device's own addresses has begun and found not even the first, which takes no time. */
export function hasHungGathering({ iceGatheringState, localDescription }: RTCPeerConnection): boolean {
  return iceGatheringState === 'gathering' && !localDescription?.sdp.includes('a=candidate');
}

/** True where the other side ended the connection, of which it tells without any server. */
export function wasHungUp({ pc }: MeshPeer): boolean {
  return pc.getReceivers().some(({ transport }) => transport?.state === 'closed');
}

/** Each connection proves itself with a certificate of its own, so this tells a new one from a renewed offer. */
export function connectionOf(description: { sdp?: string }): string | undefined {
  return /^a=fingerprint:(.+)$/m.exec(description.sdp ?? '')?.[1];
}

/** My offer that the other side has yet to answer. */
export function openOffer({ heldOffer, pc }: MeshPeer): RTCSessionDescriptionInit | null {
  return heldOffer ?? (pc.signalingState === 'have-local-offer' ? pc.localDescription : null);
}

export function addToLog({ log }: MeshPeer, now: number, text: string): void {
  log.push(`${new Date(now).toISOString().slice(11, 23)} ${text}`);
  if (log.length > LOG_ENTRIES) log.shift();
}

export function describePeer({ id, polite, relay, health, pc, log }: MeshPeer): string {
  const states = `state=${health.state} conn=${pc.connectionState} ice=${pc.iceConnectionState}`;
  return [`peer ${id} polite=${polite} relay=${relay} ${states}`, ...log].join('\n');
}

/** One line of the log for each sample. */
export function describeSample(stats: LinkStats, raw: RawLinkStats): string {
  const whole = (value: number | null) => (value === null ? '-' : Math.round(value));
  const percent = (share: number) => `${(share * 100).toFixed(1)}%`;
  return [
    `rx=${raw.packets ?? '-'}`,
    `lost=${raw.lost}`,
    `loss=${percent(stats.loss)}`,
    `conceal=${percent(stats.concealment)}`,
    `jitter=${whole(raw.jitterMs)}ms`,
    `buffer=${whole(raw.jitterBufferMs)}ms`,
    `level=${raw.audioLevel?.toFixed(3) ?? '-'}`,
    `rtt=${whole(raw.rttMs)}ms`,
    `${raw.route}/${raw.protocol ?? '-'}`,
    `in=${stats.kbpsIn}k`,
    `out=${stats.kbpsOut}k`,
  ].join(' ');
}
