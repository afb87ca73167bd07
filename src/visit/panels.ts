import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { DenLayout } from '@/core/wire/den';
import type { PersonSummary } from '@/core/wire/people';
import type { RoomMemories } from '@/core/wire/rooms';
import type { VisitScene } from '@/rooms/scene/visitScene';
import type { VisitSession } from '@/rooms/session/visitSession';

// The panels that `VisitPanels` places over a room, with what it gives them. Each loads when it is first shown.
// An open form carries the attribute `data-keeps-controls`, which stops the controls from fading.
// Messages, the television's state and whatever else changes during a visit come from `useVisitStore`.

export interface VisitPanelProps {
  session: VisitSession;
  /**
   * Null until the room can be drawn. After a change of theme this is another scene: an effect that depends on it puts
   * its objects into each, and takes them out again.
   */
  scene: VisitScene | null;
  usersById: ReadonlyMap<string, PersonSummary>;
}

export interface RoomChatProps extends VisitPanelProps {
  /** The person sits at a game table, where the board needs the room. */
  atTable: boolean;
  /** The owner is furnishing, and sees nothing of the chat but what is said out of sight. */
  decorating?: boolean;
}

/** Stands at the lower left; its root element carries the class `room-chat`, around which the TV's controls go. */
export const RoomChat = lazyPanel<RoomChatProps>(() =>
  import('./chat/RoomChatPanel').then((module) => module.RoomChatPanel),
);

export interface RoomTvProps extends VisitPanelProps {
  /** The room's video is on the television, not somebody's screen. */
  isWatching: boolean;
  /** Takes the shared screen off the television, for the room's video. */
  onWatch: () => void;
}

/** The television's controls and its page. They sit below the screen: the visit places the element around them. */
export const RoomTvPanel = lazyPanel<RoomTvProps>(() =>
  import('./tv/RoomTvPanel').then((module) => module.RoomTvPanel),
);

export interface TableGamesProps extends VisitPanelProps {
  /** By table number; at least one. */
  tables: readonly RoomTableLayout[];
}

export const TableGames = lazyPanel<TableGamesProps>(() =>
  import('./tableGames/TableGames').then((module) => module.TableGames),
);

export interface MemoriesProps {
  /** The voice channel, or the owner of the Den. */
  roomId: string;
  /** The Den, on whose boards the photos hang. */
  den?: DenLayout;
  /** Grows when somebody changed the memories: load them again. */
  version: number;
  /** Take a picture of the room at once. */
  takesPicture: boolean;
  snapshot: () => Promise<Blob | null>;
  onLoaded?: (memories: RoomMemories) => void;
  onClose: () => void;
}

export const MemoriesPanel = lazyPanel<MemoriesProps>(() =>
  import('./memories/PhotoCountdown').then((module) => module.PhotoCountdown),
);
