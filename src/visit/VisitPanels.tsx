import { tableLayoutsForTheme } from '@/core/rooms/tableLayouts';
import type { PersonSummary } from '@/core/wire/people';
import type { RoomTheme } from '@/core/wire/servers';
import { RoomChat, RoomTvPanel, TableGames } from './panels';
import { useVisitStore } from './visitStore';

interface VisitPanelsProps {
  roomTheme: RoomTheme;
  usersById: ReadonlyMap<string, PersonSummary>;
}

export function VisitPanels({ roomTheme, usersById }: VisitPanelsProps) {
  const session = useVisitStore((state) => state.session);
  const scene = useVisitStore((state) => state.scene);
  const tables = tableLayoutsForTheme(roomTheme);
  if (!session) return null;
  const shared = { session, scene, usersById };
  return (
    <>
      {tables.length > 0 && <TableGames {...shared} tables={tables} />}
      <RoomTvPanel {...shared} isWatching onWatch={() => undefined} />
      <RoomChat {...shared} />
    </>
  );
}
