import type { StoreApi } from 'zustand';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import type { MessageCore } from '@/core/messages/messageCore';
import { useServersStore } from '@/core/servers/serversStore';
import type { ChatMessage } from '@/core/wire/messages';
import { attachChannelEvents } from './channelEvents';
import type { ChatStore } from './chatStore';
import { rejoinChannels } from './joinedChannels';

/** The live side of the chat store: keeps it true while connections come and go. */
export function keepChatLive(store: StoreApi<ChatStore>, core: MessageCore<ChatMessage>): void {
  const { getState: get, setState: set } = store;

  const connectionLost = () => {
    core.history.interrupted();
    set({ connected: false });
  };

  /**
   * Whoever loses sight of channels is taken off them, and has to join anew once they are back. The open server's list
   * tells that, but nobody looks at the others' meanwhile. What they missed waits for them.
   */
  const rightsChanged = () => {
    void rejoinChannels();
    void get().seedUnread();
    const { currentId } = useServersStore.getState();
    for (const [id, serverId] of Object.entries(get().channelServer)) {
      if (serverId !== currentId) core.history.leftBehind(id);
    }
  };

  addLiveFeature({
    attach: (hub) => {
      attachChannelEvents(store, core);
      hub.on('RolesChanged', rightsChanged);
      hub.onreconnecting(connectionLost);
      hub.onclose(connectionLost);
    },
    connectionChanged: (isUp) => set(isUp ? { connected: true, ready: true } : { connected: false }),
    rejoin: rejoinChannels,
    catchUp: async () => {
      await core.history.refreshAll(get().activeChannelId);
      await get().seedUnread();
    },
  });
}
