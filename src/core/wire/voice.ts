import type { InferOutput } from 'valibot';
import { get, send } from './endpoint';
import type { musicAction, SignalPayload } from './input/voice';
import type { PersonSummary } from './people';

export type { SignalPayload };

export interface SignalEnvelope {
  fromConnectionId: string;
  fromUserId: string;
  payload: SignalPayload;
}

export interface VoiceParticipant {
  userId: string;
  connectionId: string;
}

export interface PeerJoined extends VoiceParticipant {
  /** The connection id this participant had before their last reconnect; null for a stay that has had no other. */
  resumes: string | null;
}

/** Told to whoever enters a talk. */
export interface TalkEntry {
  /** Everyone else who is there. */
  participants: PeerJoined[];
  /** How this person was in there last, on another device or before the page was lost. */
  own?: Pick<PeerState, 'muted' | 'deafened'>;
}

export interface PeerLeft {
  connectionId: string;
  userId?: string;
  /** The server lost the connection, so its participant may return. */
  dropped: boolean;
}

export interface PeerState extends VoiceParticipant {
  muted: boolean;
  deafened: boolean;
  speaking: boolean;
}

export interface ChannelUserList {
  channelId: string;
  userIds: string[];
}

/** Which of a person's streams is the camera and which the screen. */
export interface VideoKinds {
  userId: string;
  cameraStreamId: string | null;
  screenStreamId: string | null;
}

/** A call of this person that runs without this device. */
export interface CallInfo {
  conversationId: string;
  other: PersonSummary;
  video: boolean;
  /** The person left it and it still runs. */
  left: boolean;
}

/** Who is in another call: the person called, or the caller on another device. */
export type CallBusyReason = 'callee' | 'caller' | 'conversation';

export interface MusicTrack {
  title: string;
  webpageUrl: string | null;
  requestedBy: string;
  requestedByName: string;
  thumbnailUrl: string | null;
  durationSeconds: number | null;
}

export interface MusicState {
  channelId: string;
  active: boolean;
  botUserId: string | null;
  current: MusicTrack | null;
  queue: MusicTrack[];
  paused: boolean;
}

export type MusicAction = InferOutput<typeof musicAction>;

export interface VoiceInvite {
  from: PersonSummary;
  channelId: string;
  channelName: string;
  serverId: string;
}

/** A clip of a server's soundboard. */
export interface Sound {
  id: string;
  name: string;
  emoji: string;
  url: string;
  createdById: string;
}

/** A helper that lets peers find a way to each other; the same record that browsers take. */
export interface IceServer {
  urls: string | string[];
  username?: string;
  credential?: string;
}

export interface VoiceMethods {
  // Voice channels
  JoinVoice(channelId: string): void;
  /** Takes the place of an earlier connection of the same person. */
  ResumeVoice(channelId: string, previousConnectionId: string): void;
  LeaveVoice(channelId: string): void;
  Signal(targetConnectionId: string, payload: SignalPayload): void;
  VoiceState(channelId: string, muted: boolean, deafened: boolean, speaking: boolean): void;
  VideoKinds(channelId: string, cameraStreamId: string | null, screenStreamId: string | null): void;
  ScreenShare(channelId: string, sharing: boolean): void;
  WatchScreen(channelId: string, sharerUserId: string, watching: boolean): void;
  PlaySound(channelId: string, soundId: string): void;
  InviteToVoice(channelId: string, userId: string): void;

  // Music
  RequestMusicState(channelId: string): void;
  MusicControl(channelId: string, action: MusicAction): void;

  // Direct calls
  StartCall(conversationId: string, video: boolean): void;
  AcceptCall(conversationId: string): void;
  DeclineCall(conversationId: string): void;
  CancelCall(conversationId: string): void;
  /** False when the call is over. */
  JoinCall(conversationId: string): boolean;
  /** True when the place of the earlier connection was kept. */
  ResumeCall(conversationId: string, previousConnectionId: string): boolean;
  LeaveCall(conversationId: string): void;
  CallSignal(targetConnectionId: string, payload: SignalPayload): void;
  CallState(conversationId: string, muted: boolean, deafened: boolean, speaking: boolean): void;
  CallVideoKinds(conversationId: string, cameraStreamId: string | null, screenStreamId: string | null): void;
  GetActiveCall(): CallInfo | null;
}

export interface VoiceEvents {
  // Voice channels
  VoiceParticipants(entry: TalkEntry): void;
  VoicePeerJoined(peer: PeerJoined): void;
  VoicePeerLeft(peer: PeerLeft): void;
  VoiceSignal(envelope: SignalEnvelope): void;
  VoiceStateChanged(state: PeerState): void;
  /** Everyone in the channel who may only listen there: nobody plays their sound, whatever they send. */
  VoiceListenersChanged(channel: ChannelUserList): void;
  VoicePresenceState(channels: ChannelUserList[]): void;
  VoicePresenceChanged(channel: ChannelUserList): void;
  /** The server took this connection out of the channel. */
  /** With a reason for the person, when somebody ended their stay; an empty one where they learn it otherwise. */
  VoiceMoved(place: { channelId: string; reason?: string }): void;
  VideoKindsChanged(kinds: VideoKinds): void;
  ScreenShareState(channels: ChannelUserList[]): void;
  ScreenShareChanged(channel: ChannelUserList): void;
  /** By the sharer's id, who watches that screen. */
  WatchersChanged(change: { channelId: string; watchers?: Record<string, string[]> }): void;
  SoundboardPlayed(sound: { url: string; userId: string }): void;
  VoiceInviteReceived(invite: VoiceInvite): void;

  // Music
  /** Without a queue where nothing waits. */
  MusicStateChanged(state: Omit<MusicState, 'queue'> & Partial<Pick<MusicState, 'queue'>>): void;
  MusicError(failure: { channelId: string; message: string }): void;

  // Direct calls
  IncomingCall(call: { conversationId: string; from: PersonSummary; video: boolean }): void;
  CallAccepted(call: { conversationId: string }): void;
  CallDeclined(call: { conversationId: string }): void;
  CallBusy(call: { conversationId: string; reason: CallBusyReason }): void;
  CallEnded(call: { conversationId: string }): void;
  /** Another device of this person answered or declined. */
  CallHandled(call: { conversationId: string }): void;
  /** Another device of this person took the call over. */
  CallMoved(call: { conversationId: string }): void;
  CallParticipants(entry: TalkEntry): void;
  CallPeerJoined(peer: PeerJoined): void;
  CallPeerLeft(peer: PeerLeft): void;
  CallSignal(envelope: SignalEnvelope): void;
  CallStateChanged(state: PeerState): void;
  CallVideoKindsChanged(kinds: VideoKinds): void;
  ActiveCallChanged(call: CallInfo | null): void;
}

export const voiceEndpoints = {
  ice: get<{ iceServers: IceServer[] }>()('/api/ice'),
  listSounds: get<Sound[]>()('/api/servers/{serverId}/sounds'),
  createSound: send<Sound>()('POST', '/api/servers/{serverId}/sounds'),
  deleteSound: send()('DELETE', '/api/sounds/{soundId}'),
} as const;
