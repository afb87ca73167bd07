import type { StoreApi } from 'zustand';
import { getHubConnection, HubLinkState } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import type { MessageHistory } from '@/core/messages/messageHistory';
import { announceAway, setAwaySender } from '@/core/presence/awayTracker';
import { attachChannelEvents } from './channelEvents';
import type { ChatStore } from './chatStore';
import { rejoinChannels } from './joinedChannels';
import { attachPresenceEvents } from './presenceEvents';

/** The live side of the chat store: keeps it true while connections come and go. */
export function keepChatLive(
  store: StoreApi<ChatStore>,
  history: MessageHistory,
  shownChannelId: () => string | null,
): void {
  const { getState: get, setState: set } = store;

  const connectionLost = () => {
    history.interrupted();
    set({ connected: false, denUsers: [] });
  };

  addLiveFeature({
    attach: (hub) => {
      attachChannelEvents(store, history, shownChannelId);
      attachPresenceEvents(store);
      hub.onreconnecting(connectionLost);
      hub.onclose(connectionLost);
      setAwaySender((away) =>
        hub.state === HubLinkState.Connected ? hub.invoke('SetAway', away) : undefined,
      );
    },
    connectionChanged: (isUp) => set(isUp ? { connected: true, ready: true } : { connected: false }),
    rejoin: () => {
      announceAway();
      return rejoinChannels();
    },
    catchUp: async (isFirstConnect) => {
      const refreshMessages = () => history.refreshAll(get().activeChannelId);
      if (isFirstConnect) {
        await Promise.all([get().seedUnread(), refreshMessages()]);
        return;
      }
      const hub = getHubConnection();
      if (hub.state === HubLinkState.Connected) hub.invoke('RequestPresence').catch(() => undefined);
      await refreshMessages();
      await get().seedUnread();
    },
  });
}
