import { create } from 'zustand';

/** Whether this device offers 3D rooms. Every way into a room or Den asks this first. */
export const roomsAvailable: boolean = false;

interface RoomState {
  /** The open 3D room. */
  room: { name: string } | null;
  /** The personal tablet, which shows the workspace inside a room. */
  tabletOpen: boolean;
  openTablet(): void;
  closeTablet(): void;
}

export const useRoomStore = create<RoomState>()((set) => ({
  room: null,
  tabletOpen: false,
  openTablet: () => set((state) => (state.room && !state.tabletOpen ? { tabletOpen: true } : state)),
  closeTablet: () => set((state) => (state.tabletOpen ? { tabletOpen: false } : state)),
}));

/**
 * Whether the person may go to that channel: an open 3D room of another one would close, so they are asked first.
 */
export async function confirmRoomSwitch(_channelId: string, _channelName: string): Promise<boolean> {
  return true;
}
