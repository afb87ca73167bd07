import { create } from 'zustand';
import type { PersonSummary } from '@/core/wire/people';
import type { RoomTheme } from '@/core/wire/servers';

/** Whether this device offers 3D rooms. Every way into a room or Den asks this first. */
export const roomsAvailable: boolean = false;

/** The voice channel whose room is to open, and who enters it. */
export interface RoomLaunch {
  channelId: string;
  channelName: string;
  roomTheme: RoomTheme;
  userId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
  onRequestLeave?: () => void;
}

interface RoomState {
  /** The open 3D room; for a voice channel's room the id is the channel's. */
  room: { id: string; name: string } | null;
  /** The voice channel whose room the workspace shows. */
  serverRoom: RoomLaunch | null;
  /** The personal tablet, which shows the workspace inside a room. */
  tabletOpen: boolean;
  /** Opens a voice channel's room, where this device offers rooms. */
  launch(serverRoom: RoomLaunch): void;
  openTablet(): void;
  closeTablet(): void;
}

export const useRoomStore = create<RoomState>()((set) => ({
  room: null,
  serverRoom: null,
  tabletOpen: false,
  launch: (serverRoom) => set((state) => (roomsAvailable ? { serverRoom } : state)),
  openTablet: () => set((state) => (state.room && !state.tabletOpen ? { tabletOpen: true } : state)),
  closeTablet: () => set((state) => (state.tabletOpen ? { tabletOpen: false } : state)),
}));

/**
 * Whether the person may go to that channel: an open 3D room of another one would close, so they are asked first.
 */
export async function confirmRoomSwitch(_channelId: string, _channelName: string): Promise<boolean> {
  return true;
}
