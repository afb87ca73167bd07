import type { UserSettings } from '@/core/settings/userSettings';
import type { CameraFacing } from '../capture/videoConstraints';
import type { LinkState } from '../mesh/linkHealth';
import type { LinkStats } from '../mesh/linkStats';

/** The far end of one connection. The object is replaced only when something about this peer changed. */
export interface VoicePeer {
  userId: string;
  muted: boolean;
  deafened: boolean;
  speaking: boolean;
  /** Missing until the connection has reported itself. */
  link?: LinkState;
  /** Signal bars, 0 to 4. */
  bars?: number;
}

/** What voice channels and direct calls have in common. Peers are known by their hub connection ids. */
export interface TalkState {
  /** On the way in; the microphone may not be sending yet. */
  connecting: boolean;
  muted: boolean;
  deafened: boolean;
  /** The person's own voice is loud enough to count as speech. */
  speaking: boolean;
  cameraOn: boolean;
  cameraFacing: CameraFacing;
  screenOn: boolean;
  selfVideo: MediaStream | null;
  selfScreen: MediaStream | null;
  peers: Record<string, VoicePeer>;
  videoStreams: Record<string, MediaStream>;
  screenStreams: Record<string, MediaStream>;
  /** Ids of the screen streams that the person watches, and whose sound they hear. */
  watchedScreenIds: readonly string[];
}

/** The controls work while in the channel or call; the settings they change are kept in any case. */
export interface TalkActions {
  toggleMute(): void;
  /** Deafening also mutes; undeafening leaves the microphone muted. */
  toggleDeafen(): void;
  /** Fast clicks cannot race: the last one counts. Failures are told in the notice. */
  toggleCamera(): Promise<void>;
  flipCamera(): Promise<void>;
  toggleScreen(): Promise<void>;
  setCameraQuality(resolution: UserSettings['cameraResolution'], fps: UserSettings['cameraFps']): void;
  setScreenQuality(resolution: UserSettings['screenResolution'], fps: UserSettings['screenFps']): void;
  watchScreenAudio(screenStreamId: string): void;
  unwatchScreenAudio(screenStreamId: string): void;
  /** The key is a user id, or `streamVolumeKey` of it for the sound of that person's screen. */
  setUserVolume(volumeKey: string, volume: number): void;
  /** Applies what the settings now say about this person. */
  refreshUserAudio(userId: string): void;
  changeInputDevice(): Promise<void>;
  changeOutputDevice(): Promise<void>;
  /** Of the first peer, if no connection id is given. */
  linkStats(connectionId?: string): LinkStats | null;
  /** The links' recent history as text, for people to copy. */
  diagnostics(): string;
}

export const SILENT_TALK: TalkState = {
  connecting: false,
  muted: false,
  deafened: false,
  speaking: false,
  cameraOn: false,
  cameraFacing: 'user',
  screenOn: false,
  selfVideo: null,
  selfScreen: null,
  peers: {},
  videoStreams: {},
  screenStreams: {},
  watchedScreenIds: [],
};
