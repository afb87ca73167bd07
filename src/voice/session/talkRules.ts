import type { SignalPayload } from '@/core/wire/voice';
import type { TalkState } from './talkState';

/** The part of a store that a talk reads and writes. */
export interface TalkStore {
  getState(): TalkState;
  setState(change: Partial<TalkState> | ((state: TalkState) => Partial<TalkState>)): void;
}

/** Everything in which a voice channel and a direct call differ. */
export interface TalkRules {
  /** Stands before console lines. */
  tag: 'voice' | 'call';
  store: TalkStore;
  /** Tells the person something, for a moment. */
  notice(text: string): void;

  /** Relays a payload to one peer through the hub. */
  signal(peerId: string, payload: SignalPayload): void;
  sendState(flags: Pick<TalkState, 'muted' | 'deafened' | 'speaking'>): void;
  sendVideoKinds(cameraStreamId: string | null, screenStreamId: string | null): void;
  /** Follows the start and the end of the person's own share. */
  sharingChanged?(sharing: boolean): void;

  /** Peers that nobody repairs links to. */
  isPassive?(peerId: string): boolean;
  /** All repairs of the link to this peer have failed. */
  gaveUp(peerId: string): void;
  /** Somebody whose connection was lost is no longer waited for. */
  stayedAway?(): void;

  /** The gain of a person's voice, from their stored volume. */
  voiceGain(userId: string, storedVolume: number | undefined): number;
  screenGain(storedVolume: number | undefined): number;
  /** The person is heard elsewhere already. */
  isVoiceSilenced?(userId: string): boolean;
  /** False for those who may only listen: nothing that they send is played, and their own microphone stays off. */
  maySpeak?(userId: string): boolean;
  /** Whether the sound of one's own shared screen belongs to what one sees of it oneself. */
  ownScreenHasSound: boolean;
}
