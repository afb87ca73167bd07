/*
 * Keeps, per channel, who is inside its 3D room, and hands the store's actions to the hub code as
 * soon as the module loads.
 */
import { create } from 'zustand';
import { keepLoungePresence } from '@/core/hub/loungePresence';

interface LoungePresenceState {
  /** Channel id to the ids of the users inside its 3D room. */
  byChannel: Record<string, ReadonlySet<string>>;
  setPresence(channelId: string, userIds: ReadonlySet<string>): void;
  clearPresence(channelId: string): void;
  clearAll(): void;
}

export const useLoungePresence = create<LoungePresenceState>()((set) => ({
  byChannel: {},
  setPresence: (channelId, userIds) =>
    set((state) => ({ byChannel: { ...state.byChannel, [channelId]: userIds } })),
  clearPresence: (channelId) =>
    set((state) => {
      // Returning the same state wakes no subscriber when the channel is already gone.
      if (!(channelId in state.byChannel)) return state;
      const { [channelId]: _left, ...byChannel } = state.byChannel;
      return { byChannel };
    }),
  clearAll: () => set({ byChannel: {} }),
}));

keepLoungePresence(useLoungePresence.getState());
