import { create } from 'zustand';

/** A voice channel to show as soon as its server's channels are loaded. */
interface PendingVoiceJoin {
  serverId: string;
  channelId: string;
  /** Show it only while the user is still in that channel. */
  activeOnly?: boolean;
}

interface VoiceInviteState {
  pendingJoin: PendingVoiceJoin | null;
  /** Attaches the invitation handler, once per page. */
  wire(): void;
  clearPending(): void;
}

/** Invitations into voice channels; none arrive until voice itself does. */
export const useVoiceInviteStore = create<VoiceInviteState>()((set) => ({
  pendingJoin: null,
  wire: () => {},
  clearPending: () => set({ pendingJoin: null }),
}));
