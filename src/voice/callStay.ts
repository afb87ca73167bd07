import type { StoreApi } from 'zustand';
import { getHubConnection, HubLinkState } from '@/core/hub/hub';
import { type PageNotice, showOnPage, usePageNotices } from '@/core/notifications/pageNotices';
import { uiSounds } from '@/core/sounds/uiSounds';
import { isPageCovered } from '@/core/ui/hooks/useCoversPage';
import type { PeerJoined, PeerLeft } from '@/core/wire/voice';
import { volumeCurve } from './audio/volumes';
import type { CallStore } from './callState';
import { fetchIceServers } from './mesh/iceServers';
import { listenToHub, tellHub, tellHubSurely } from './session/hubTalk';
import { createMembership } from './session/membership';
import { createTalk, type Talk } from './session/talk';

/** Someone who is back within this time never seemed to have left. */
const LEFT_AFTER_MS = 2500;

/** Calls play nobody louder than they come. */
const gain = (volume: number | undefined) => Math.min(1, volumeCurve(volume));

interface CallStayOptions {
  conversationId: string;
  otherId: string;
  notice(text: string): void;
  /** All repairs of the link to the other person have failed. */
  gaveUp(): void;
  /** The server no longer knows of the call. */
  lost(): void;
}

export interface CallStay {
  readonly talk: Talk;
  /** False when the call is over. Rejects when the server could not be asked. */
  enter(microphone: MediaStream): Promise<boolean>;
  /** The server has ended it, and needs no goodbye. */
  forget(): void;
  /** Everything is off when it returns; the promise is about the server. */
  end(): Promise<void>;
}

/** The settings hide the call. On a phone, so does what else one opens over it, such as a profile or the call's own chat. */
function isCallHidden(): boolean {
  const view = document.querySelector('.cv-main, .call-mini-stage');
  if (!view || isPageCovered()) return isPageCovered();
  const { x, y, width, height } = view.getBoundingClientRect();
  const above = document.elementFromPoint(x + width / 2, y + height / 2);
  // A window's veil only dims it.
  return !!above && !view.contains(above) && !above.matches('.scrim');
}

/** The time within a direct call, after the ring. */
export function createCallStay(
  { getState, setState }: StoreApi<CallStore>,
  options: CallStayOptions,
): CallStay {
  const { conversationId, otherId } = options;
  const hub = getHubConnection();

  const talk = createTalk({
    tag: 'call',
    store: { getState, setState },
    notice: options.notice,
    signal: (peerId, payload) => void tellHub('CallSignal', peerId, payload),
    sendState: ({ muted, deafened, speaking }) =>
      void tellHub('CallState', conversationId, muted, deafened, speaking),
    sendVideoKinds: (camera, screen) => void tellHub('CallVideoKinds', conversationId, camera, screen),
    gaveUp(peerId) {
      // Repairs need the hub: without it they have not really been tried.
      if (hub.state === HubLinkState.Connected) options.gaveUp();
      else talk.mesh.reconnect(peerId);
    },
    stayedAway: () => tellAlone('dropped out of'),
    voiceGain: (_, volume) => gain(volume),
    screenGain: gain,
    ownScreenHasSound: true,
  });
  const { peers, media } = talk;
  let leaving: ReturnType<typeof setTimeout> | undefined;

  const isOther = ({ userId }: { userId: string }) => userId === otherId;
  let absence: PageNotice | undefined;
  /** Whoever still read it would think that nobody hears them. */
  function takeBackAbsence(): void {
    if (absence) usePageNotices.getState().dismiss(absence);
    absence = undefined;
  }
  function otherIsHere(): void {
    takeBackAbsence();
    setState((state) => (state.peerSeen && !state.otherLeft ? state : { peerSeen: true, otherLeft: false }));
  }

  /** Whoever takes the call for over would be heard, without a ring, by the other one coming back. */
  function tellAlone(how: 'left' | 'dropped out of'): void {
    // The server's list says it again with each return of one's own line.
    if (absence || !isCallHidden()) return;
    showOnPage({
      title: `${getState().other?.displayName} ${how} the call`,
      body: 'You are still in it, and heard if they come back.',
      target: { type: 'dm', conversationId },
    });
    absence = usePageNotices.getState().notices.at(-1);
  }

  function noteAbsence(): void {
    leaving = undefined;
    if (Object.keys(getState().peers).length > 0) return;
    setState({ otherLeft: true });
    tellAlone('left');
  }

  function peerJoined(peer: PeerJoined): void {
    if (!isOther(peer)) return;
    const isBack = peers.joined(peer) === 'back' || leaving !== undefined;
    clearTimeout(leaving);
    leaving = undefined;
    if (!isBack) uiSounds.peerJoin();
    otherIsHere();
    talk.announce();
  }

  function peerLeft({ connectionId, dropped }: PeerLeft): void {
    if (!peers.has(connectionId)) return;
    if (dropped && peers.hold(connectionId)) return;
    peers.remove(connectionId);
    clearTimeout(leaving);
    leaving = setTimeout(() => {
      uiSounds.peerLeave();
      noteAbsence();
    }, LEFT_AFTER_MS);
  }

  const stopListening = listenToHub({
    CallParticipants({ participants, own }) {
      talk.goOn(own);
      const others = participants.filter(isOther);
      peers.listed(others);
      const { peerSeen, peers: known } = getState();
      if (others.length > 0) otherIsHere();
      // A call that is taken over may have been left by the other meanwhile, and nothing rings there.
      else if (peerSeen && Object.keys(known).length === 0)
        leaving ??= setTimeout(noteAbsence, LEFT_AFTER_MS);
    },
    CallPeerJoined: peerJoined,
    CallPeerLeft: peerLeft,
    CallSignal({ fromConnectionId, fromUserId, payload }) {
      if (!talk.mesh.isOpen() || fromUserId !== otherId) return;
      void peers.signal({ connectionId: fromConnectionId, userId: fromUserId }, payload);
      otherIsHere();
    },
    CallStateChanged: ({ connectionId, ...state }) => peers.update(connectionId, state),
    CallVideoKindsChanged: media.announced,
  });

  const membership = createMembership(talk, {
    join: async () => (await hub.invoke('JoinCall', conversationId)) !== false,
    resume: (previousId) => hub.invoke('ResumeCall', conversationId, previousId),
    leave: () => tellHubSurely('LeaveCall', conversationId),
    isAwaited: true,
    lost: options.lost,
  });

  return {
    talk,
    async enter(microphone) {
      talk.speakInto(microphone);
      await fetchIceServers();
      if (talk.isOver()) return false;
      talk.mesh.open();
      return membership.enter();
    },
    forget: membership.forget,
    async end() {
      talk.end();
      stopListening();
      clearTimeout(leaving);
      takeBackAbsence();
      await membership.end();
    },
  };
}
