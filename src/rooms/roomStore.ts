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
