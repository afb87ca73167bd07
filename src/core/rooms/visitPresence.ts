import { create } from 'zustand';
import { addLiveFeature } from '@/core/hub/liveFeatures';

interface VisitPresenceState {
  /** Channel id to the ids of the users inside its 3D room. */
  byChannel: Record<string, ReadonlySet<string>>;
  setPresence(channelId: string, userIds: ReadonlySet<string>): void;
  clearPresence(channelId: string): void;
  clearAll(): void;
}

/** Who is inside each voice channel's 3D room, whether or not one is open here. */
export const useVisitPresence = create<VisitPresenceState>()((set) => ({
  byChannel: {},
  setPresence: (channelId, userIds) =>
    set((state) => ({ byChannel: { ...state.byChannel, [channelId]: userIds } })),
  clearPresence: (channelId) =>
    set((state) => {
      if (!(channelId in state.byChannel)) return state;
      const { [channelId]: _left, ...byChannel } = state.byChannel;
      return { byChannel };
    }),
  clearAll: () => set({ byChannel: {} }),
}));

addLiveFeature({
  attach: (hub) => {
    const { setPresence, clearPresence, clearAll } = useVisitPresence.getState();
    hub.on('LoungePresenceState', (channels) => {
      clearAll();
      for (const { channelId, userIds } of channels) setPresence(channelId, new Set(userIds));
    });
    hub.on('LoungePresenceChanged', ({ channelId, userIds }) => {
      if (userIds.length) setPresence(channelId, new Set(userIds));
      else clearPresence(channelId);
    });
  },
});
