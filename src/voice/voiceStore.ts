import { create } from 'zustand';
import { SILENT_TALK } from './session/talkState';
import type { VoiceStore } from './voiceState';

/** Voice channels: the one the person is in, and who is in every other. */
export const useVoiceStore = create<VoiceStore>()((set) => ({
  ...SILENT_TALK,
  channelId: null,
  channelName: null,
  serverId: null,
  roomTheme: 'None',
  notice: null,
  soundUsers: {},
  presence: {},
  screenSharers: {},
  watchers: {},
  watchRequest: null,

  initEvents: () => {},
  join: async () => {},
  leave: async () => {},
  setRoomTheme: (roomTheme) => set((state) => (state.roomTheme === roomTheme ? state : { roomTheme })),
  watchScreen: () => {},
  requestWatch: (channelId, userId) => set({ watchRequest: { channelId, userId } }),
  clearWatchRequest: () => set({ watchRequest: null }),
  screenStreamForUser: () => null,
  playSound: () => {},
  toggleMute: () => set((state) => ({ muted: !state.muted })),
  toggleDeafen: () => set(({ deafened, muted }) => ({ deafened: !deafened, muted: deafened ? muted : true })),
  toggleCamera: async () => {},
  flipCamera: async () => {},
  toggleScreen: async () => {},
  setCameraQuality: () => {},
  setScreenQuality: () => {},
  watchScreenAudio: () => {},
  unwatchScreenAudio: () => {},
  setUserVolume: () => {},
  refreshUserAudio: () => {},
  changeInputDevice: async () => {},
  changeOutputDevice: async () => {},
  linkStats: () => null,
  diagnostics: () => '',
}));
