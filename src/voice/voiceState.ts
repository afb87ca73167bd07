import type { RoomTheme } from '@/core/wire/servers';
import type { TalkActions, TalkState } from './session/talkState';

export interface VoiceState extends TalkState {
  /** The voice channel the person is in on this page; while `connecting`, still on the way in. */
  channelId: string | null;
  channelName: string | null;
  serverId: string | null;
  roomTheme: RoomTheme;
  /** A text for the person; it goes by itself. */
  notice: string | null;
  /** Ids of users whose soundboard clip just played: they flash for a moment. */
  soundUsers: Record<string, true>;
  /** Channel id to the ids of the users in it. */
  presence: Record<string, string[]>;
  /** Channel id to the ids of the users sharing their screen there. */
  screenSharers: Record<string, string[]>;
  /** In the person's own channel: a sharer's id to the ids of the users watching that screen. */
  watchers: Record<string, string[]>;
  /** Somebody's screen that the voice view shall open as soon as it is there. */
  watchRequest: { channelId: string; userId: string } | null;
}

export type OwnFlags = Pick<VoiceState, 'muted' | 'deafened'>;

interface VoiceActions extends TalkActions {
  /** Does nothing when already there or on the way. Rejects with a text that the notice shows as well. */
  join(
    channelId: string,
    channelName?: string | null,
    serverId?: string | null,
    roomTheme?: RoomTheme,
    /** The person has said already that they leave an open 3D room for it. */
    isAgreed?: boolean,
  ): Promise<void>;
  /**
   * Microphone, camera and screen are off at once; the promise is about the server. Whoever goes on to another talk is
   * as silent there with these flags.
   */
  leave(flags?: OwnFlags): Promise<void>;
  setRoomTheme(theme: RoomTheme): void;
  /** Tells the channel that the person watches somebody's screen, or no longer does. */
  watchScreen(sharerUserId: string, watching: boolean): void;
  requestWatch(channelId: string, userId: string): void;
  clearWatchRequest(): void;
  /** Plays a clip of the soundboard to the channel. */
  playSound(soundId: string): void;
}

export type VoiceStore = VoiceState & VoiceActions;
