import { create } from 'zustand';
import type { CallInfo } from '@/core/wire/voice';

export type CallStatus = 'idle' | 'outgoing' | 'incoming' | 'active';

interface CallState {
  status: CallStatus;
  /** Why the last call ended; empty once it has been read. */
  endNotice: string;
  minimized: boolean;
  docked: boolean;
  muted: boolean;
  deafened: boolean;
  /** A call of this user that runs on another device. */
  elsewhere: CallInfo | null;

  /** Attaches the call's hub handlers, once per page. */
  init(): void;
  refreshElsewhere(): Promise<void>;
  toggleMute(): void;
  toggleDeafen(): void;
  changeInputDevice(): Promise<void>;
  changeOutputDevice(): Promise<void>;
}

/** Direct calls. This client cannot place or take one yet, so it stays idle. */
export const useCallStore = create<CallState>()((set) => ({
  status: 'idle',
  endNotice: '',
  minimized: false,
  docked: false,
  muted: false,
  deafened: false,
  elsewhere: null,

  init: () => {},
  refreshElsewhere: async () => {},
  toggleMute: () => set((state) => ({ muted: !state.muted })),
  toggleDeafen: () => set((state) => ({ deafened: !state.deafened })),
  changeInputDevice: async () => {},
  changeOutputDevice: async () => {},
}));
