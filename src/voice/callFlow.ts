import type { StoreApi } from 'zustand';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import {
  getHubConnection,
  HubLinkState,
  LINE_LOST,
  onHubReconnected,
  probeHub,
  startHub,
} from '@/core/hub/hub';
import { callOutcome } from '@/core/messages/callLines';
import { notifyDesktop } from '@/core/notifications/notify';
import { useSocialStore } from '@/core/social/socialStore';
import { startRinging } from '@/core/sounds/ringing';
import { uiSounds } from '@/core/sounds/uiSounds';
import { atMost } from '@/core/state/atMost';
import type { PersonSummary } from '@/core/wire/people';
import type { DirectMessage } from '@/core/wire/social';
import type { VoiceEvents } from '@/core/wire/voice';
import type { CallFlowEvent, CallStore } from './callState';
import { type CallStay, createCallStay } from './callStay';
import { captureMicrophone } from './capture/captureMicrophone';
import { micErrorText } from './capture/micErrorText';
import { stopTracks } from './capture/stopTracks';
import { tellHub, tellHubSurely } from './session/hubTalk';
import { startKeepAlive, stopKeepAlive } from './session/keepAlive';
import { useVoiceStore } from './voiceStore';

const RING_OUT_MS = 45_000;
/** Whoever is called again that soon goes on with the same talk. Later, nobody knows of having been muted. */
const SAME_TALK_MS = 5 * 60_000;
/** Nobody rings through while the page asks what became of a call that it declined. */
const ASK_LIMIT_MS = 10_000;
const BACKGROUND_FAILED =
  'Android could not keep the microphone active in the background. Keep Velmora open during this call.';

/**
 * One call or the attempt at one, with all that it opened. Each has an object of its own: whoever waited for a
 * device or for the server and finds another one current stops what came and ends quietly.
 */
interface Attempt {
  /** Clicked already, and waiting for the microphone. */
  isAsking?: boolean;
  /** Where the person wants to ring. */
  callsIn?: string;
  /** The server is to ring, and has to be told when this one is cancelled. */
  isSent?: boolean;
  /** The server knows that this one rings: what it said before was about the last call there. */
  isRinging?: boolean;
  microphone?: MediaStream;
  stopRing?: () => void;
  /** The server was told that the person takes the call. */
  hasAccepted?: boolean;
  stay?: CallStay;
}

type IncomingCall = Parameters<VoiceEvents['IncomingCall']>[0];

interface CallFlowOptions {
  notice(text: string): void;
  /** Puts the store back to where there is no call. */
  reset(): void;
}

export type CallFlow = ReturnType<typeof createCallFlow>;

/** Rings, answers, joins and ends. */
export function createCallFlow(store: StoreApi<CallStore>, { notice, reset }: CallFlowOptions) {
  const { getState: get, setState: set } = store;
  const hub = getHubConnection();
  let current: Attempt = {};
  /** The one that rings beside it: the store's `waiting`. */
  let next: Attempt | undefined;
  /** Declined on a lost line. The server may ring again before it hears of that; what it rings is held back here. */
  let unheard: { conversationId: string; rings?: IncomingCall } | undefined;
  /** What the next call takes over from the last one beside a voice channel, whose own flags are another matter. */
  let besideVoice = UNMUTED;
  // With each return of the line, the server rings anew what has not ended meanwhile.
  onHubReconnected(() => {
    if (unheard) unheard.rings = undefined;
  });

  function keepForNext(flags: typeof UNMUTED): void {
    besideVoice = flags;
    setTimeout(() => {
      if (besideVoice === flags) besideVoice = UNMUTED;
    }, SAME_TALK_MS);
  }

  const otherName = (missing: string) => get().other?.displayName ?? missing;
  const isWaiting = (conversationId: string) => get().waiting?.conversationId === conversationId;
  const isMine = (conversationId: string) => get().conversationId === conversationId;
  /**
   * What is sent then arrives once the line is back: it would ring after the caller has given up, or take the call from
   * the device used meanwhile.
   */
  const isLineDead = async () => hub.state === HubLinkState.Connected && !(await probeHub());

  /**
   * Ends whatever there is, after which a waiting call is the one that rings. Everything is off when it returns; the
   * promise is about the server.
   */
  function end({ text, withSound = false }: { text?: string; withSound?: boolean } = {}): Promise<void> {
    const { microphone, stopRing, stay } = current;
    const { status, waiting } = get();
    const wasActive = status === 'active';
    current = next ?? {};
    next = undefined;
    stopRing?.();
    if (microphone) stopTracks(microphone);
    const told = stay?.end();
    stopKeepAlive('direct', 'call');
    reset();
    if (waiting) set({ status: 'incoming', ...waiting });
    if (withSound && wasActive) uiSounds.disconnect();
    if (text) notice(text);
    return told ?? Promise.resolve();
  }

  /** Ends a call without the person's doing: whoever is muted in it stays so when they talk again. */
  function endUnasked(options?: Parameters<typeof end>[0]): Promise<void> {
    const { status, muted, deafened } = get();
    const told = end(options);
    if (status !== 'active') return told;
    const voice = useVoiceStore.getState();
    if (voice.channelId) keepForNext({ muted, deafened });
    else useVoiceStore.setState({ muted: voice.muted || muted, deafened: voice.deafened || deafened });
    return told;
  }

  /** The server has ended it already. */
  function ended(options?: Parameters<typeof end>[0]): void {
    current.stay?.forget();
    void endUnasked(options);
  }

  function endWaiting(): void {
    next?.stopRing?.();
    next = undefined;
    set({ waiting: null });
  }

  /** The server says that nothing rings there any more. */
  function ringsNoMore(conversationId: string): void {
    if (unheard?.conversationId === conversationId) unheard.rings = undefined;
    if (isWaiting(conversationId)) endWaiting();
  }

  /** Opens the microphone for an attempt. False when the attempt is over or, with a notice, impossible. */
  async function openMicrophone(attempt: Attempt, onFailed?: () => unknown): Promise<boolean> {
    attempt.isAsking = true;
    try {
      const microphone = await captureMicrophone();
      if (current !== attempt) {
        stopTracks(microphone);
        return false;
      }
      attempt.microphone = microphone;
      startKeepAlive('direct', 'call', () => {
        if (current === attempt) notice(BACKGROUND_FAILED);
      });
      return true;
    } catch (error) {
      if (current !== attempt) return false;
      onFailed?.();
      notice(micErrorText(error));
      return false;
    } finally {
      attempt.isAsking = false;
    }
  }

  /** Rings until the attempt goes on or ends. */
  function ring(attempt: Attempt): void {
    const stopSound = startRinging();
    const stopListening = onHubReconnected(() => {
      if (attempt === next) {
        endWaiting();
        return;
      }
      const { status, conversationId } = get();
      // It has waited for the line, and rings now.
      if (status === 'outgoing' && !attempt.isSent) return;
      if (status === 'outgoing' && conversationId) void cancelLost(conversationId);
      void end({ text: 'Call cancelled: connection interrupted' });
    });
    const ringOut = setTimeout(() => {
      if (get().status === 'outgoing') void cancelOutgoing();
      // The caller has given up as well, which nobody can say on a lost line.
      else if (attempt === next) endWaiting();
      else void end();
    }, RING_OUT_MS);
    attempt.stopRing = () => {
      clearTimeout(ringOut);
      stopSound();
      stopListening();
    };
  }

  async function join(attempt: Attempt, withCamera: boolean): Promise<void> {
    const { conversationId, other } = get();
    const { microphone } = attempt;
    if (!conversationId || !other || !microphone) return;
    attempt.stopRing?.();
    set({ status: 'active', connecting: true, ...(ownFlags() ?? besideVoice) });
    besideVoice = UNMUTED;

    const stay = createCallStay(store, {
      conversationId,
      otherId: other.id,
      notice,
      gaveUp() {
        const text = `Lost connection to ${otherName('them')}`;
        void endUnasked({ withSound: true, text }).then(get().refreshElsewhere);
      },
      lost: () => ended({ withSound: true, text: `Call with ${otherName('them')} ended` }),
    });
    attempt.stay = stay;
    try {
      const isIn = await stay.enter(microphone);
      if (current !== attempt) return;
      if (!isIn) {
        ended({ text: 'That call has ended' });
        return;
      }
    } catch (error) {
      if (current !== attempt) return;
      const text = failureText(error, 'Could not join the call. Please try again.');
      // It may go on without this device, which then offers it again.
      void endUnasked({ text }).then(get().refreshElsewhere);
      return;
    }
    uiSounds.connect();
    set({ connecting: false });
    if (!useVoiceStore.getState().channelId) useVoiceStore.setState(UNMUTED);
    if (withCamera) void stay.talk.camera.begin();
  }

  async function startCall(conversationId: string, other: PersonSummary, video: boolean): Promise<void> {
    const { status, elsewhere } = get();
    // While the browser asks for the microphone, somebody may see that they meant another person.
    if (status !== 'idle' || (current.isAsking && current.callsIn === conversationId)) return;
    if (elsewhere?.conversationId === conversationId) return transferHere();
    const attempt: Attempt = { callsIn: conversationId };
    current = attempt;
    if (!(await openMicrophone(attempt))) return;

    ring(attempt);
    set({ status: 'outgoing', conversationId, other, video, endNotice: null });
    try {
      await startHub();
      const isDead = await isLineDead();
      // Cancelled while the line was still being opened.
      if (current !== attempt) return;
      if (isDead) throw new Error(LINE_LOST);
      attempt.isSent = hub.state === HubLinkState.Connected;
      await hub.invoke('StartCall', conversationId, video);
      attempt.isRinging = true;
    } catch (error) {
      if (current !== attempt || get().status !== 'outgoing') return;
      if (attempt.isSent && hub.state !== HubLinkState.Connected) void cancel(conversationId);
      void end({ text: failureText(error, 'Could not start the call. Please try again.') });
    }
  }

  async function acceptIncoming(withCamera = false): Promise<void> {
    if (get().waiting) {
      const { muted, deafened } = get();
      void end();
      // Whoever is muted stays so on the way from one call to the next.
      if (useVoiceStore.getState().channelId) keepForNext({ muted, deafened });
      else useVoiceStore.setState({ muted, deafened });
    }
    const attempt = current;
    const { status, conversationId, video } = get();
    // A second press would open a second microphone, which nothing mutes.
    if (status !== 'incoming' || !conversationId || attempt.isAsking || attempt.hasAccepted) return;
    attempt.stopRing?.();
    if (!(await openMicrophone(attempt, declineIncoming))) return;
    attempt.hasAccepted = true;
    await tellHub('AcceptCall', conversationId);
    if (current === attempt) await join(attempt, video || withCamera);
  }

  async function declineIncoming(): Promise<void> {
    const { status, conversationId, waiting } = get();
    if (waiting) {
      endWaiting();
      await decline(waiting.conversationId);
      return;
    }
    if (status !== 'incoming' || !conversationId) return;
    const { hasAccepted } = current;
    void end();
    if (hasAccepted) await tellHubSurely('LeaveCall', conversationId);
    else await decline(conversationId);
  }

  /** Tells it again once the line is back, if it was down, unless another call rings there by then. */
  async function decline(conversationId: string, last = lastWordIn(conversationId)): Promise<void> {
    const isHeard = await hub.invoke('DeclineCall', conversationId).then(
      () => true,
      () => hub.state === HubLinkState.Connected,
    );
    unheard = isHeard ? undefined : { conversationId };
    if (isHeard) return;
    const stopWaiting = onHubReconnected(async () => {
      stopWaiting();
      if (!(await hasEnded(conversationId, last))) return decline(conversationId, last);
      const rings = unheard?.rings;
      unheard = undefined;
      if (rings) received.IncomingCall(rings);
    });
  }

  async function cancelOutgoing(): Promise<void> {
    const { status, conversationId } = get();
    if (status !== 'outgoing' || !conversationId) return;
    const { isSent } = current;
    void end();
    if (isSent) await cancel(conversationId);
  }

  /** Ends a ring of this device, if need be once the line is back. */
  async function cancel(conversationId: string, last = lastWordIn(conversationId)): Promise<void> {
    await hub.invoke('CancelCall', conversationId).catch(() => {
      if (hub.state === HubLinkState.Connected) return;
      const stopWaiting = onHubReconnected(() => {
        stopWaiting();
        void cancelLost(conversationId, last);
      });
    });
  }

  /**
   * The server ends a ring with the line it came by, unless it has not noticed the loss yet. What rings there afterwards
   * may come from another device, or be this one's next call.
   */
  async function cancelLost(conversationId: string, last = lastWordIn(conversationId)): Promise<void> {
    if (!(await hasEnded(conversationId, last)) && !isMine(conversationId))
      await cancel(conversationId, last);
  }

  async function endCall(): Promise<void> {
    if (get().status !== 'active') return;
    await end({ withSound: true });
    await get().refreshElsewhere();
  }

  async function transferHere(): Promise<void> {
    const { status, elsewhere } = get();
    if (status !== 'idle' || !elsewhere || current.isAsking) return;
    const attempt: Attempt = {};
    current = attempt;
    const isDead = await isLineDead();
    if (current !== attempt) return;
    if (isDead) return notice(LINE_LOST);
    if (!(await openMicrophone(attempt))) return;
    const { conversationId, other, video } = elsewhere;
    set({ status: 'active', conversationId, other, video, elsewhere: null, peerSeen: true });
    await join(attempt, false);
  }

  const received: Pick<VoiceEvents, CallFlowEvent> = {
    IncomingCall(call) {
      const { conversationId, from, video } = call;
      if (unheard?.conversationId === conversationId) {
        unheard.rings = call;
        return;
      }
      // The server would refuse a call that it has yet to hear of, now that this one rings. Two who call each other get
      // through.
      if (get().status === 'outgoing' && !current.isRinging && !isMine(conversationId)) void cancelOutgoing();
      const { status, peers, waiting } = get();
      const offer = { conversationId, other: from, video };
      const isAlone = status === 'active' && Object.keys(peers).length === 0;
      if (status === 'idle') {
        current = {};
        ring(current);
        // After a short cut this is the call that was just given up.
        set({ status: 'incoming', ...offer, endNotice: null });
      } else if (isAlone && !waiting && !isMine(conversationId)) {
        next = {};
        ring(next);
        set({ waiting: offer });
      } else {
        if (!isMine(conversationId))
          console.warn('[call] Ignoring an incoming call while another call is open.');
        return;
      }
      notifyDesktop({
        title: `${from.displayName} is calling`,
        body: video ? 'Incoming video call' : 'Incoming voice call',
        target: { type: 'dm', conversationId },
      });
    },
    CallAccepted({ conversationId }) {
      if (isMine(conversationId) && get().status === 'outgoing') void join(current, get().video);
    },
    CallDeclined({ conversationId }) {
      if (isMine(conversationId) && get().status === 'outgoing' && current.isRinging)
        ended({ text: `${otherName('They')} declined the call.` });
    },
    CallBusy({ conversationId, reason }) {
      if (!isMine(conversationId) || get().status !== 'outgoing') return;
      if (reason === 'callee')
        ended({ text: `${otherName('This person')} is already in another call. Try again later.` });
      else if (reason === 'caller') ended({ text: 'You are already in another call on another device.' });
      else ended({ text: 'A call in this conversation is already in progress.' });
    },
    CallHandled({ conversationId }) {
      ringsNoMore(conversationId);
      if (isMine(conversationId) && get().status === 'incoming') ended();
      void get().refreshElsewhere();
    },
    CallMoved({ conversationId }) {
      if (isMine(conversationId) && get().status === 'active') {
        current.stay?.forget();
        // Muted goes along to that device, and comes back from there.
        void end({ text: 'Call moved to your other device' });
      }
      void get().refreshElsewhere();
    },
    CallEnded({ conversationId }) {
      ringsNoMore(conversationId);
      const { status } = get();
      if (!isMine(conversationId) || (status === 'outgoing' && !current.isRinging)) return;
      const isActive = status === 'active';
      ended({ withSound: true, text: isActive ? `Call with ${otherName('them')} ended` : undefined });
    },
  };

  return {
    talk: () => current.stay?.talk,
    received,
    startCall,
    acceptIncoming,
    declineIncoming,
    cancelOutgoing,
    endCall,
    transferHere,
  };
}

/** When the newest known message was written, by the server's clock. */
const lastWordIn = (conversationId: string): string | null | undefined =>
  useSocialStore.getState().conversations.find(({ id }) => id === conversationId)?.lastAt;

/** A call's end leaves a line in its conversation, and nothing else tells it from the next call there. */
async function hasEnded(conversationId: string, last: string | null | undefined): Promise<boolean> {
  if (last === undefined) return false;
  let messages: readonly DirectMessage[] = [];
  const asked = api.dmHistory(conversationId).then((newest) => {
    messages = newest;
  });
  await atMost(ASK_LIMIT_MS, asked);
  return messages.some((message) => callOutcome(message) && message.createdAt > (last ?? ''));
}

const UNMUTED = { muted: false, deafened: false };

/** Whoever muted themselves outside of any talk meant the next one, which is this one if they get in. */
function ownFlags(): typeof UNMUTED | undefined {
  const { channelId, muted, deafened } = useVoiceStore.getState();
  return channelId ? undefined : { muted, deafened };
}
