import { create } from 'zustand';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { showOnPage } from '@/core/notifications/pageNotices';
import { isKnownWithout, serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { onOtherWindow, tellOtherWindows } from '@/core/state/storedValues';
import { leaveWindows } from '@/core/ui/leaveWindows';
import type { ChannelUserList, VoiceInvite } from '@/core/wire/voice';

/** Whoever has waited longer no longer expects to be heard there. */
const JOIN_WITHIN_MS = 30_000;
const ANSWERED_KEY = 'velmora:inviteAnswered';

/** A voice channel to open, and to join, as soon as its server's channels are loaded. */
interface PendingVoiceJoin {
  serverId: string;
  channelId: string;
  /** Only show it, and only while the person is still in that channel. */
  activeOnly?: true;
}

interface VoiceInviteStore {
  /** The newest invitation, until it is answered. */
  incoming: VoiceInvite | null;
  pendingJoin: PendingVoiceJoin | null;
  /** The channel to which somebody is led who may still be typing, until its view has opened. */
  invitedTo: string | null;
  /** Rejects with a text for the person when the server does not pass the invitation on. */
  invite(channelId: string, userId: string): Promise<void>;
  accept(): void;
  dismiss(): void;
  go(serverId: string, channelId: string, activeOnly?: boolean): void;
  clearPending(): void;
}

/** Old invitations stay in conversations. */
const tellGone = () =>
  showOnPage({
    title: 'This voice channel is gone',
    body: 'It was deleted, or is not open to you any more.',
  });

/** Invitations into voice channels, and the way to a channel of another server. */
export const useVoiceInviteStore = create<VoiceInviteStore>()((set, get) => ({
  incoming: null,
  pendingJoin: null,
  invitedTo: null,

  invite: (channelId, userId) => getHubConnection().invoke('InviteToVoice', channelId, userId),

  accept() {
    const { incoming, go } = get();
    if (!incoming) return;
    leaveWindows(() => {
      const { incoming: newest, dismiss } = get();
      // The windows may have asked something first, and another invitation come meanwhile.
      if (newest?.channelId === incoming.channelId) dismiss();
      set({ invitedTo: incoming.channelId });
      go(incoming.serverId, incoming.channelId);
    });
  },
  dismiss() {
    const { incoming } = get();
    set({ incoming: null });
    if (incoming) tellOtherWindows(ANSWERED_KEY, incoming.channelId);
  },

  go(serverId, channelId, activeOnly = false) {
    leaveWindows(async () => {
      const { loaded, servers, select } = useServersStore.getState();
      if (loaded && !servers.some(({ id }) => id === serverId)) return tellGone();
      select(serverId);
      const pendingJoin = { serverId, channelId, ...(activeOnly && { activeOnly }) };
      set({ pendingJoin });
      setTimeout(() => {
        if (get().pendingJoin === pendingJoin) get().clearPending();
      }, JOIN_WITHIN_MS);
      await serverLayout.fresh(serverId);
      if (get().pendingJoin !== pendingJoin || !isKnownWithout(serverId, channelId)) return;
      get().clearPending();
      tellGone();
    });
  },
  clearPending: () => set({ pendingJoin: null }),
}));

onOtherWindow(ANSWERED_KEY, (channelId) =>
  useVoiceInviteStore.setState(({ incoming }) =>
    incoming?.channelId === channelId ? { incoming: null } : {},
  ),
);

const userId = () => useAuthStore.getState().user?.id ?? '';

addLiveFeature({
  attach(hub) {
    hub.on('VoiceInviteReceived', (invite) => {
      const isMuted = useSettingsStore.getState().mutedChannels.includes(invite.channelId);
      if (invite.from.id !== userId() && !isMuted) useVoiceInviteStore.setState({ incoming: invite });
    });
    // Accepted on another device, it would bring the talk here.
    const takenUp = ({ channelId, userIds }: ChannelUserList) => {
      const { incoming, dismiss } = useVoiceInviteStore.getState();
      if (incoming?.channelId === channelId && userIds.includes(userId())) dismiss();
    };
    hub.on('VoicePresenceChanged', takenUp);
    // That may have been while this one had no line.
    hub.on('VoicePresenceState', (channels) => channels.forEach(takenUp));
  },
});
