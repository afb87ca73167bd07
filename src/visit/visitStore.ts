import { create } from 'zustand';
import type {
  RoomAvatar,
  RoomChatMessage,
  RoomQueueEntry,
  TableGameId,
  TableSpeed,
} from '@/core/wire/lounge';
import type { RoomView, SeatPrompt, VisitScene } from '@/rooms/scene/visitScene';
import type { RoomVideo } from '@/rooms/session/roomTv';
import type { VisitSession } from '@/rooms/session/visitSession';

export interface RoomScreen {
  userId: string;
  stream: MediaStream;
}

/** What the open visit's screen and its panels show. Movement never changes it. */
export interface VisitState {
  session: VisitSession | null;
  /** Another one after each change of the room's theme; null while there is none. */
  scene: VisitScene | null;
  /** The room can be seen. */
  isDrawn: boolean;
  /** Why the chosen theme can't be shown. */
  themeError: string | null;
  /** A line for the person; empty when all is well. */
  status: string;
  /** Everybody in the room, in the order in which they came; the person is among them. */
  people: readonly RoomAvatar[];
  view: RoomView;
  isSeated: boolean;
  isFirstPerson: boolean;
  /** What is open over the room, one at a time. */
  menu: 'people' | 'emotes' | 'keys' | 'invite' | null;
  hint: string;
  prompt: SeatPrompt | null;
  soundsOn: boolean;
  /** The television fills the view. */
  tvFocused: boolean;
  /** How loud the television is from where the person is, 0 to 1. */
  tvGain: number;
  /** The shared screens of the channel, the person's own first. */
  screens: readonly RoomScreen[];
  /** The one on the television, in place of the room's video. */
  shownScreen: RoomScreen | null;
  video: RoomVideo | null;
  queue: readonly RoomQueueEntry[];
  messages: readonly RoomChatMessage[];
  /** The message that just came from somebody whom the picture doesn't show. */
  unseenId: number | null;
  /** Grows whenever something changed on a game table; read `session.games` then. */
  tablesVersion: number;
  /**
   * What was chosen for the next game of a table, which `key` names together with its last game. The table's panel goes
   * with a lost line, or a look around the room.
   */
  nextGame: { key: string; game: TableGameId; speed: TableSpeed; ranked: boolean } | null;
  /** The photos and the guestbook of a Den. */
  memories: {
    isOpen: boolean;
    /** How often the photo booth was used since they were opened. */
    pictures: number;
    version: number;
    /** They made way for something else, and go on afterwards. */
    makeWay?: boolean;
  };
}

const AT_THE_DOOR: VisitState = {
  session: null,
  scene: null,
  isDrawn: false,
  themeError: null,
  status: 'Joining lounge...',
  people: [],
  view: 'follow',
  isSeated: false,
  isFirstPerson: true,
  menu: null,
  hint: 'Click the room to look around · WASD to move · E to sit · Alt: toggle cursor',
  prompt: null,
  soundsOn: true,
  tvFocused: false,
  tvGain: 1,
  screens: [],
  shownScreen: null,
  video: null,
  queue: [],
  messages: [],
  unseenId: null,
  tablesVersion: 0,
  nextGame: null,
  memories: { isOpen: false, pictures: 0, version: 0 },
};

/** There is one visit at a time. */
export const useVisitStore = create<VisitState>()(() => AT_THE_DOOR);

/** Whoever has turned the sounds of rooms off hears none in the next room either. */
export const resetVisit = () =>
  useVisitStore.setState(({ soundsOn }) => ({ ...AT_THE_DOOR, soundsOn }), true);

const changeMemories = (change: (memories: VisitState['memories']) => Partial<VisitState['memories']>) =>
  useVisitStore.setState(({ memories }) => ({ memories: { ...memories, ...change(memories) } }));

export const openMemories = () => changeMemories(() => ({ isOpen: true, makeWay: false }));
/** As the photo booth does: a countdown, and a picture of the room. */
export const takeMemory = () =>
  changeMemories(({ pictures }) => ({ isOpen: true, makeWay: false, pictures: pictures + 1 }));
export const closeMemories = () => changeMemories(() => ({ isOpen: false, pictures: 0 }));
/** For what opens in their place. Nobody meant to drop a photo that isn't pinned yet. */
export const replaceMemories = () => changeMemories(() => ({ isOpen: false, pictures: 0, makeWay: true }));
/** Somebody left something, or took it away. */
export const renewMemories = () => changeMemories(({ version }) => ({ version: version + 1 }));

/** Whether Escape is for a list that lies over the room's panels and the Den's editor. The keyboard guide lies below. */
export function hasListAbove(): boolean {
  const { menu } = useVisitStore.getState();
  return menu !== null && menu !== 'keys';
}
