import { create } from 'zustand';
import type { RoomTheme } from '@/core/wire/servers';

/** The far end of one voice connection. */
export interface VoicePeer {
  userId: string;
  muted: boolean;
  deafened: boolean;
  speaking: boolean;
}

interface VoiceState {
  /** The voice channel that the user is in on this page. */
  channelId: string | null;
  serverId: string | null;
  channelName: string;
  roomTheme: RoomTheme;
  /** The user's own flags; they outlive the stay in a channel. */
  muted: boolean;
  deafened: boolean;
  /** The user's own voice is loud enough to be sent. */
  speaking: boolean;
  /** Channel id to the ids of the users in it. */
  presence: Record<string, string[]>;
  /** Channel id to the ids of the users sharing their screen there. */
  screenSharers: Record<string, string[]>;
  /** By connection id. */
  peers: Record<string, VoicePeer>;

  /** Attaches the voice hub handlers, once per page. */
  initEvents(): void;
  leave(): Promise<void>;
  toggleMute(): void;
  toggleDeafen(): void;
  setRoomTheme(theme: RoomTheme): void;
  setUserVolume(userKey: string, volume: number): void;
  refreshUserAudio(userId: string): void;
  requestWatch(channelId: string, userId: string): void;
  changeInputDevice(): Promise<void>;
  changeOutputDevice(): Promise<void>;
}

/** Voice channels. This client cannot join one yet, so nobody is ever in voice and there is no audio to steer. */
export const useVoiceStore = create<VoiceState>()((set) => ({
  channelId: null,
  serverId: null,
  channelName: '',
  roomTheme: 'None',
  muted: false,
  deafened: false,
  speaking: false,
  presence: {},
  screenSharers: {},
  peers: {},

  initEvents: () => {},
  leave: async () => {},
  toggleMute: () => set((state) => ({ muted: !state.muted })),
  toggleDeafen: () => set((state) => ({ deafened: !state.deafened })),
  setRoomTheme: (roomTheme) => set((state) => (state.roomTheme === roomTheme ? state : { roomTheme })),
  setUserVolume: () => {},
  refreshUserAudio: () => {},
  requestWatch: () => {},
  changeInputDevice: async () => {},
  changeOutputDevice: async () => {},
}));
