import type { StoreApi } from 'zustand';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import type { MessageHistory } from '@/core/messages/messageHistory';
import { attachChannelEvents } from './channelEvents';
import type { ChatStore } from './chatStore';
import { rejoinChannels } from './joinedChannels';

/** The live side of the chat store: keeps it true while connections come and go. */
export function keepChatLive(
  store: StoreApi<ChatStore>,
  history: MessageHistory,
  shownChannelId: () => string | null,
): void {
  const { getState: get, setState: set } = store;

  const connectionLost = () => {
    history.interrupted();
    set({ connected: false });
  };

  addLiveFeature({
    attach: (hub) => {
      attachChannelEvents(store, history, shownChannelId);
      hub.onreconnecting(connectionLost);
      hub.onclose(connectionLost);
    },
    connectionChanged: (isUp) => set(isUp ? { connected: true, ready: true } : { connected: false }),
    rejoin: rejoinChannels,
    catchUp: async () => {
      await history.refreshAll(get().activeChannelId);
      await get().seedUnread();
    },
  });
}
