import { create } from 'zustand';
import { isDesktopLike } from '@/core/api/platform';
import type { PersonSummary } from '@/core/wire/people';
import type { RoomTheme } from '@/core/wire/servers';

/** Whether this device offers 3D rooms. Every way into a voice channel's room asks this first. */
export const roomsAvailable: boolean = isDesktopLike;

/** Whether Dens can be visited. Every way into one asks this first. */
export const densAvailable: boolean = isDesktopLike;

/** The voice channel whose room is to open, and who enters it. */
export interface RoomLaunch {
  channelId: string;
  channelName: string;
  roomTheme: RoomTheme;
  userId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
  onRequestLeave?: () => void;
}

interface OpenRoom {
  /** The voice channel, or the owner of the Den. */
  id: string;
  name: string;
  close(): void;
  /** Goes on at once, or when it is decided what becomes of unsaved changes in there. */
  leaveFor?(goOn: () => void): void;
}

interface RoomState {
  /** The visit that is going on, of any kind. */
  room: OpenRoom | null;
  /** The voice channel whose room the workspace shows. */
  serverRoom: RoomLaunch | null;
  /** The personal tablet, which shows the workspace inside a room. */
  tabletOpen: boolean;
  /** How much waits for the person on the tablet, entry requests included. */
  news: number;
  /** People who wait at the door of the own Den. */
  entryRequestCount: number;
  /** The question whether to leave the open room for another place. */
  switchRequest: { name: string; resolve(answer: boolean): void } | null;
  /** The voice channel whose room opens by itself as soon as voice is there. */
  autoEnterChannelId: string | null;
  enter(room: OpenRoom): void;
  exit(id: string): void;
  /** Opens a voice channel's room, where this device offers rooms. */
  launch(serverRoom: RoomLaunch): void;
  closeServer(): void;
  openTablet(): void;
  closeTablet(): void;
}

export const useRoomStore = create<RoomState>()((set, get) => ({
  room: null,
  serverRoom: null,
  tabletOpen: false,
  news: 0,
  entryRequestCount: 0,
  switchRequest: null,
  autoEnterChannelId: null,
  enter: (room) => set({ room, tabletOpen: false }),
  exit(id) {
    if (get().room?.id !== id) return;
    get().switchRequest?.resolve(false);
    set({ room: null, tabletOpen: false });
  },
  launch: (serverRoom) => set((state) => (roomsAvailable ? { serverRoom } : state)),
  closeServer: () => set({ serverRoom: null }),
  openTablet: () => set((state) => (state.room && !state.tabletOpen ? { tabletOpen: true } : state)),
  closeTablet: () => set((state) => (state.tabletOpen ? { tabletOpen: false } : state)),
}));

export const closeServerRoom = () => useRoomStore.getState().closeServer();

/** Whether the person is in a 3D room, and away from all that the tablet would show. */
export function isTabletAway(): boolean {
  const { room, tabletOpen } = useRoomStore.getState();
  return !!room && !tabletOpen;
}

/**
 * Whether the person may go to that channel or Den: an open 3D room of another one would close, so they are asked
 * first. A second question while one is open is answered with no.
 */
export function confirmRoomSwitch(placeId: string, name: string): Promise<boolean> {
  const { setState: set, getState: get } = useRoomStore;
  const { room, switchRequest, autoEnterChannelId } = get();
  if (!room || room.id === placeId) {
    if (autoEnterChannelId !== placeId) set({ autoEnterChannelId: null });
    return Promise.resolve(true);
  }
  if (switchRequest) return Promise.resolve(false);
  return new Promise((answered) => {
    const resolve = (answer: boolean) => {
      set({ switchRequest: null, autoEnterChannelId: answer ? placeId : null });
      answered(answer);
    };
    set({ switchRequest: { name, resolve } });
  });
}

/**
 * The same for voice, which takes the person out of the room: unsaved changes there come first.
 *
 * @param isAgreed `confirmRoomSwitch` has been answered with yes already
 */
export async function confirmVoiceSwitch(placeId: string, name: string, isAgreed = false): Promise<boolean> {
  if (!isAgreed && !(await confirmRoomSwitch(placeId, name))) return false;
  const { getState: get, setState: set } = useRoomStore;
  const { room, autoEnterChannelId } = get();
  if (!room?.leaveFor || room.id === placeId) return true;
  // Whoever stays after all is taken nowhere later.
  set({ autoEnterChannelId: null });
  await new Promise<void>(room.leaveFor);
  set({ autoEnterChannelId });
  return true;
}
