import type { PersonSummary } from '@/core/wire/people';
import type { CallInfo, VoiceEvents } from '@/core/wire/voice';
import type { TalkActions, TalkState } from './session/talkState';

export type CallStatus = 'idle' | 'outgoing' | 'incoming' | 'active';

/** A call that has not been answered yet. */
export interface CallOffer {
  conversationId: string;
  other: PersonSummary;
  /** Placed as a video call: cameras go on when it begins. */
  video: boolean;
}

export interface CallState extends TalkState {
  status: CallStatus;
  conversationId: string | null;
  other: PersonSummary | null;
  /** Placed as a video call: cameras go on when it begins. */
  video: boolean;
  /** Rings while this person is alone in a call that the other has left; taking it ends that one. */
  waiting: CallOffer | null;
  /** A call of this person that runs without this device; not followed during one here. */
  elsewhere: CallInfo | null;
  /** The other person has been there during this call. */
  peerSeen: boolean;
  /** The other person left and nobody remains. */
  otherLeft: boolean;
  /** The call view shows the conversation beside the stage. */
  showChat: boolean;
  /** The call view shows as the small window. */
  minimized: boolean;
  /** The call view sits in the conversation pane rather than over the whole window. */
  docked: boolean;
  /** Where the open conversation hosts the docked view. */
  dockSlot: HTMLElement | null;
  /** Why a call ended or failed, or what went wrong in it; it goes by itself. */
  endNotice: string | null;
}

interface CallActions extends TalkActions {
  /** Rings the other person; joins instead if the call in `elsewhere` is this conversation's. */
  startCall(conversationId: string, other: PersonSummary, video: boolean): Promise<void>;
  /** @param withCamera also where the call is placed without video */
  acceptIncoming(withCamera?: boolean): Promise<void>;
  declineIncoming(): Promise<void>;
  cancelOutgoing(): Promise<void>;
  /** Microphone, camera and screen are off at once; the promise is about the server. */
  endCall(): Promise<void>;
  /** Takes over the call in `elsewhere`. */
  transferHere(): Promise<void>;
  refreshElsewhere(): Promise<void>;
  toggleChat(): void;
  toggleMinimize(): void;
  setDocked(docked: boolean): void;
  setDockSlot(slot: HTMLElement | null): void;
}

/** The ring to be shown, if there is one. */
export function ringOf(call: CallState): (CallOffer & { isIncoming: boolean }) | null {
  const { status, conversationId, other, video, waiting } = call;
  if (waiting) return { ...waiting, isIncoming: true };
  if (!conversationId || !other || (status !== 'incoming' && status !== 'outgoing')) return null;
  return { conversationId, other, video, isIncoming: status === 'incoming' };
}

export type CallStore = CallState & CallActions;

/** What the server says about a call's way from ring to end. */
export const CALL_FLOW_EVENTS = [
  'IncomingCall',
  'CallAccepted',
  'CallDeclined',
  'CallBusy',
  'CallHandled',
  'CallMoved',
  'CallEnded',
] as const satisfies (keyof VoiceEvents)[];
export type CallFlowEvent = (typeof CALL_FLOW_EVENTS)[number];
