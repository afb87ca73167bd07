import type { StoreApi } from 'zustand';
import { api } from '@/core/api/api';
import { getHubConnection, HubLinkState, onHubReconnected, startHub } from '@/core/hub/hub';
import type { MessageHistory } from '@/core/messages/messageHistory';
import { announceAway, setAwaySender } from '@/core/presence/awayTracker';
import { useServersStore } from '@/core/servers/serversStore';
import { syncMutedChannels } from '@/core/settings/mutedChannels';
import { useSocialStore } from '@/core/social/socialStore';
import { atMost } from '@/core/state/atMost';
import { once } from '@/core/state/once';
import { attachChannelEvents } from './channelEvents';
import type { ChatStore } from './chatStore';
import { rejoinChannels } from './joinedChannels';
import { chatNeighbours } from './neighbours';
import { attachPresenceEvents } from './presenceEvents';
import { startWatchdog } from './watchdog';

const REJOIN_LIMIT_MS = 5000;

const ignore = () => undefined;

/** The live side of the chat store: connects it to the hub and keeps it true from then on. */
export function createChatLive(
  store: StoreApi<ChatStore>,
  history: MessageHistory,
  shownChannelId: () => string | null,
) {
  const { getState: get, setState: set } = store;

  const wire = once(() => {
    const hub = getHubConnection();
    attachChannelEvents(store, history, shownChannelId);
    attachPresenceEvents(store);

    // Also follows a first connection that came late, when the lists that were asked for meanwhile may have failed.
    onHubReconnected(() => void connectionUp(resync));
    const connectionDown = () => {
      history.interrupted();
      set({ connected: false, denUsers: [] });
    };
    hub.onreconnecting(() => {
      connectionDown();
      // The server also drops whoever's session has ended, and only a refused request tells that from a bad network.
      api.me().catch(ignore);
    });
    hub.onclose(connectionDown);
    setAwaySender((away) => (hub.state === HubLinkState.Connected ? hub.invoke('SetAway', away) : undefined));
    startWatchdog({ setConnected: (connected) => set({ connected }), resync });
  });

  /** Follows every successful connect, the first and all later ones. */
  async function connectionUp(catchUp: () => Promise<void>): Promise<void> {
    set({ connected: true, ready: true });
    announceAway();
    // A page fetched before the channel is joined again could miss what is sent in between.
    await atMost(REJOIN_LIMIT_MS, rejoinChannels());
    await catchUp();
  }

  async function seed(): Promise<void> {
    void syncMutedChannels();
    chatNeighbours.refreshElsewhere().catch(ignore);
    await Promise.all([get().seedUnread(), catchUpMessages()]);
  }

  async function catchUpMessages(): Promise<void> {
    void useSocialStore.getState().resyncDms();
    await history.refreshAll(get().activeChannelId);
  }

  async function resync(): Promise<void> {
    useServersStore.getState().load().catch(ignore);
    set(({ directoryVersion, channelsVersion, membersVersion }) => ({
      directoryVersion: directoryVersion + 1,
      channelsVersion: channelsVersion + 1,
      membersVersion: membersVersion + 1,
    }));

    const hub = getHubConnection();
    if (hub.state === HubLinkState.Connected) {
      hub.invoke('RequestPresence').catch(ignore);
      const voiceChannelId = chatNeighbours.currentVoiceChannelId();
      if (voiceChannelId) hub.invoke('RequestMusicState', voiceChannelId).catch(ignore);
    }
    chatNeighbours.refreshElsewhere().catch(ignore);
    void syncMutedChannels();
    await catchUpMessages();
    await get().seedUnread();
  }

  return {
    async init(): Promise<void> {
      wire();
      // The hub repeats a failed start by itself, and the listener above hears when one succeeds.
      await startHub().catch(ignore);
      if (getHubConnection().state === HubLinkState.Connected && !get().ready) void connectionUp(seed);
    },
    resync,
  };
}
