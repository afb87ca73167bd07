import { create } from 'zustand';
import type { RoomAvatar, RoomChatMessage, RoomQueueEntry } from '@/core/wire/lounge';
import type { LoungeScene, RoomView, SeatPrompt } from '@/rooms/scene/loungeScene';
import type { LoungeRoomSession } from '@/rooms/session/loungeRoomSession';
import type { RoomVideo } from '@/rooms/session/roomTv';

/** What the open visit's screen and its panels show. Movement never changes it. */
export interface VisitState {
  session: LoungeRoomSession | null;
  /** Another one after each change of the room's theme; null while there is none. */
  scene: LoungeScene | null;
  /** A line for the person; empty when all is well. */
  status: string;
  /** Everybody in the room, in the order in which they came; the person is among them. */
  people: readonly RoomAvatar[];
  view: RoomView;
  isSeated: boolean;
  isFirstPerson: boolean;
  hint: string;
  prompt: SeatPrompt | null;
  soundsOn: boolean;
  /** The television fills the view. */
  tvFocused: boolean;
  /** How loud the television is from where the person is, 0 to 1. */
  tvGain: number;
  video: RoomVideo | null;
  queue: readonly RoomQueueEntry[];
  messages: readonly RoomChatMessage[];
  /** Grows whenever something changed on a game table; read `session.games` then. */
  tablesVersion: number;
}

const AT_THE_DOOR: VisitState = {
  session: null,
  scene: null,
  status: 'Joining lounge...',
  people: [],
  view: 'follow',
  isSeated: false,
  isFirstPerson: true,
  hint: 'Click the room to look around · WASD to move · E to sit · Alt: toggle cursor',
  prompt: null,
  soundsOn: true,
  tvFocused: false,
  tvGain: 1,
  video: null,
  queue: [],
  messages: [],
  tablesVersion: 0,
};

/** There is one visit at a time. */
export const useVisitStore = create<VisitState>()(() => AT_THE_DOOR);

export const resetVisit = () => useVisitStore.setState(AT_THE_DOOR, true);
