import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import type { RoomMemories } from '@/core/wire/rooms';
import type { ShownDen } from '@/rooms/scene/visitScene';
import type { VisitSession } from '@/rooms/session/visitSession';

/** What a visit to a Den needs besides the room itself. */
export interface DenVisit {
  data: ShownDen;
  tables?: readonly RoomTableLayout[];
  /** What the owner's screen in the room says, and what opens it; without `onOpen` it is only looked at. */
  dashboard?: { text: string; onOpen?: () => void };
  musicPlaying?: boolean;
  /** The owner is furnishing. */
  decorating?: boolean;
  /** Lets the person go on to another voice channel, at once or after a question. */
  onLeaveFor?: (goOn: () => void) => void;
  /** Gets the session before it starts, for handlers of the Den's own. */
  onSession?: (session: VisitSession) => void;
  /** One of the Den's boards was pressed, by its place among the items; -1 when none is looked at any more. */
  onBoard?: (index: number) => void;
  onMusic?: () => void;
  onAction?: (action: string, index: number) => void;
  onMemories?: (memories: RoomMemories) => void;
}
