/*
 * Lays the panels over the room: table games, TV controls, chat and, once opened, the memories. It
 * reads the session, the scene and the people from the visit store, hands the panels what they
 * need, and renders nothing until there is a session. From the user's own seat it works out
 * whether the chat stands beside a board.
 */
import { type RefObject, useRef } from 'react';
import { tableLayoutsForTheme, tableOfSeat } from '@/core/rooms/tableLayouts';
import { cx } from '@/core/ui/cx';
import { MemoriesPanel, RoomChat, RoomTvPanel, TableGames } from './panels';
import type { VisitProps } from './Visit';
import styles from './VisitPanels.module.css';
import { closeMemories, useVisitStore } from './visitStore';

interface VisitPanelsProps extends VisitProps {
  tvControls: RefObject<HTMLDivElement | null>;
  onWatchRoomVideo: () => void;
}

export function VisitPanels(props: VisitPanelsProps) {
  const { channelId, roomTheme, userId, usersById, den, tvControls, onWatchRoomVideo } = props;
  const session = useVisitStore((state) => state.session);
  const scene = useVisitStore((state) => state.scene);
  const tvFocused = useVisitStore((state) => state.tvFocused);
  const isSharing = useVisitStore((state) => state.shownScreen !== null);
  const memories = useVisitStore((state) => state.memories);
  // Undefined when the user isn't in the list, null when they are there without a seat.
  const seat = useVisitStore(({ people }) => people.find((one) => one.userId === userId)?.seat);
  // A den without tables gives an empty list, not the tables of the theme.
  const tables = (den ? den.tables : tableLayoutsForTheme(roomTheme)) ?? [];
  // A ref, so that the last known answer outlasts renders with an undefined seat. It is set before
  // the chat reads it in the same render.
  const atTable = useRef(false);
  // While the line is lost, nobody is known to be there. Whoever writes beside a board then goes on.
  if (seat !== undefined) atTable.current = tableOfSeat(tables, seat) !== null;
  if (!session) return null;
  const shared = { session, scene, usersById };

  return (
    <>
      {tables.length > 0 && <TableGames {...shared} tables={tables} />}
      <div
        ref={tvControls}
        // The scene tells where they stand, and shows them from then on.
        style={{ visibility: scene ? undefined : 'hidden' }}
        className={cx('lounge-ui', styles.tvControls, tvFocused && 'lounge-tv-anchor--focused')}
      >
        <RoomTvPanel {...shared} isWatching={!isSharing} onWatch={onWatchRoomVideo} />
      </div>
      <RoomChat {...shared} atTable={atTable.current} decorating={den?.decorating} />
      {memories.isOpen && (
        <MemoriesPanel
          // Each picture has a countdown of its own.
          key={memories.pictures}
          roomId={channelId}
          den={den?.data.layout}
          version={memories.version}
          takesPicture={memories.pictures > 0}
          snapshot={() => scene?.snapshot() ?? Promise.resolve(null)}
          onLoaded={den?.onMemories}
          onClose={closeMemories}
        />
      )}
    </>
  );
}
