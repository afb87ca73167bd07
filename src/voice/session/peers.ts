import { uiSounds } from '@/core/sounds/uiSounds';
import { withEntry, withoutEntry } from '@/core/state/records';
import type { PeerJoined, SignalPayload, VoiceParticipant } from '@/core/wire/voice';
import type { PeerMesh } from '../mesh/peerMesh';
import { isBot } from './isBot';
import type { RemoteMedia } from './remoteMedia';
import type { TalkStore } from './talkRules';
import type { VoicePeer } from './talkState';

/** A whole group would otherwise negotiate in the same moment. */
const DIAL_EVERY_MS = 80;
/** Newcomers call everyone; only where that fails are they called. */
const FALLBACK_DIAL_MS = 2000;
/** How long someone who lost their connection may take to come back under a new one. */
const DROPPED_PEER_GRACE_MS = 18_000;
/**
 * Pages ask for a lost server every half a minute at last, and busy devices take as long again to return: the first to
 * find it may be that much ahead.
 */
const GRACES_AFTER_RESTART = 5;

interface Held {
  peerId: string;
  timer: ReturnType<typeof setTimeout>;
}

interface PeersOptions {
  /** Somebody came or went. */
  sizeChanged(): void;
  /** Whether the server could tell of a return right now. */
  isOnline(): boolean;
  /** Somebody who dropped out was not back in time. */
  stayedAway?(): void;
}

export type Peers = ReturnType<typeof createPeers>;

/** Who is there. A person who drops out keeps connection, sound and picture for a while, and may take them up again. */
export function createPeers(
  store: TalkStore,
  mesh: PeerMesh,
  media: RemoteMedia,
  { sizeChanged, isOnline, stayedAway }: PeersOptions,
) {
  /** By user id. */
  const held = new Map<string, Held>();

  /** By connection id. */
  const dials = new Map<string, ReturnType<typeof setTimeout>>();

  const has = (peerId: string) => peerId in store.getState().peers;
  const isHeard = (peerId: string) => {
    const link = store.getState().peers[peerId]?.link;
    return link === 'connected' || link === 'poor';
  };

  function remove(peerId: string): void {
    // Whoever comes back under the same id calls anew; a dial left over would cross that call.
    clearTimeout(dials.get(peerId));
    dials.delete(peerId);
    // Whoever hangs up while they are waited for would seem to leave once more.
    const userId = store.getState().peers[peerId]?.userId;
    if (userId && held.get(userId)?.peerId === peerId) letGo(userId);
    mesh.remove(peerId);
    media.remove(peerId);
    store.setState(({ peers, videoStreams, screenStreams }) => ({
      peers: withoutEntry(peers, peerId),
      videoStreams: withoutEntry(videoStreams, peerId),
      screenStreams: withoutEntry(screenStreams, peerId),
    }));
    sizeChanged();
  }

  function letGo(userId: string): string | undefined {
    const entry = held.get(userId);
    clearTimeout(entry?.timer);
    held.delete(userId);
    return entry?.peerId;
  }

  function rename(oldId: string, newId: string): boolean {
    if (oldId === newId || !mesh.rename(oldId, newId)) return false;
    media.rename(oldId, newId);
    store.setState(({ peers, videoStreams, screenStreams }) => ({
      peers: withRenamed(peers, oldId, newId),
      videoStreams: withRenamed(videoStreams, oldId, newId),
      screenStreams: withRenamed(screenStreams, oldId, newId),
    }));
    return true;
  }

  /** Enters a person in the list; the link may follow later. */
  function enter({ connectionId, userId }: VoiceParticipant): void {
    if (has(connectionId)) return;
    const peer: VoicePeer = { userId, muted: false, deafened: false, speaking: false };
    store.setState(({ peers }) => ({ peers: { ...peers, [connectionId]: peer } }));
  }

  /** Connects to someone listed, unless they have left or were first. */
  function dial(peerId: string): void {
    if (!has(peerId) || mesh.has(peerId)) return;
    mesh.add(peerId);
    sizeChanged();
  }

  function dialIn(delayMs: number, peerId: string): void {
    clearTimeout(dials.get(peerId));
    dials.set(
      peerId,
      setTimeout(() => dial(peerId), delayMs),
    );
  }

  /**
   * Whether a newcomer is someone known, who now goes on under the new connection id. Only the person counts, not the
   * id they name: if the server fell twice, that may be one that was never heard of here.
   */
  function takeBack({ connectionId, userId, resumes }: PeerJoined): boolean {
    letGo(userId);
    const formerIds = Object.entries(store.getState().peers)
      .filter(([id, peer]) => peer.userId === userId && id !== connectionId)
      .map(([id]) => id);
    let isBack = false;
    for (const former of formerIds) {
      if (resumes && rename(former, connectionId)) isBack = true;
      else remove(former);
    }
    return isBack;
  }

  /**
   * Keeps someone who dropped out for their return, and for as many times as long while their link works. False when
   * there is nothing to keep, as with somebody who has hung up.
   */
  function hold(peerId: string, graces = 1): boolean {
    const userId = store.getState().peers[peerId]?.userId;
    if (!userId || isBot(peerId) || !mesh.has(peerId) || mesh.hasHungUp(peerId)) return false;
    const former = letGo(userId);
    if (former && former !== peerId) remove(former);
    const expire = () => {
      // Nobody can be told of a return while this device itself is cut off.
      if (!isOnline()) {
        hold(peerId, graces);
        return;
      }
      // Whoever has only just hung up still counts as heard, but is not kept.
      if (graces > 1 && isHeard(peerId) && hold(peerId, graces - 1)) return;
      held.delete(userId);
      remove(peerId);
      uiSounds.peerLeave();
      stayedAway?.();
    };
    held.set(userId, { peerId, timer: setTimeout(expire, DROPPED_PEER_GRACE_MS) });
    return true;
  }

  /** A restarted server lists only those who found it again so far. The others still talk over their links. */
  function keepUnlisted(peerId: string): void {
    const hasWorked = isHeard(peerId) || store.getState().peers[peerId]?.link === 'reconnecting';
    if (!hasWorked || !hold(peerId, GRACES_AFTER_RESTART)) remove(peerId);
  }

  return {
    has,
    remove,
    hold: (peerId: string) => hold(peerId),

    /** Takes in the server's list of the others. */
    listed(participants: PeerJoined[]): void {
      for (const participant of participants) takeBack(participant);
      const listed = new Set(participants.map(({ connectionId }) => connectionId));
      for (const peerId of Object.keys(store.getState().peers)) if (!listed.has(peerId)) keepUnlisted(peerId);

      for (const [index, participant] of participants.entries()) {
        enter(participant);
        if (index === 0) dial(participant.connectionId);
        else dialIn(index * DIAL_EVERY_MS, participant.connectionId);
      }
    },

    /** Somebody came. `back` means that they never really left. */
    joined(peer: PeerJoined, isCalledBack = true): 'new' | 'back' {
      if (takeBack(peer)) return 'back';
      enter(peer);
      if (isCalledBack) dialIn(FALLBACK_DIAL_MS, peer.connectionId);
      return 'new';
    },

    /** Takes in what a peer relays; the first word of someone also introduces them. */
    async signal(from: VoiceParticipant, payload: SignalPayload): Promise<void> {
      const isNew = !mesh.has(from.connectionId);
      enter(from);
      await mesh.signal(from.connectionId, payload);
      if (isNew) sizeChanged();
    },

    update(peerId: string, change: Partial<VoicePeer>): void {
      store.setState((state) => {
        const peer = state.peers[peerId];
        if (!peer || isSame(peer, change)) return state;
        return { peers: withEntry(state.peers, peerId, { ...peer, ...change }) };
      });
    },

    end(): void {
      for (const userId of [...held.keys()]) letGo(userId);
      for (const timer of dials.values()) clearTimeout(timer);
    },
  };
}

const isSame = (peer: VoicePeer, change: Partial<VoicePeer>) =>
  (Object.keys(change) as (keyof VoicePeer)[]).every((key) => peer[key] === change[key]);

/** In its old place, so that nobody's tile moves. */
function withRenamed<V>(map: Record<string, V>, oldId: string, newId: string): Record<string, V> {
  if (!(oldId in map)) return map;
  return Object.fromEntries(Object.entries(map).map(([id, value]) => [id === oldId ? newId : id, value]));
}
