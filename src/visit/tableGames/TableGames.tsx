import { tableOfSeat } from '@/core/rooms/tableLayouts';
import type { TableGamesProps } from '../panels';
import { useVisitStore } from '../visitStore';
import { SeatedTable } from './SeatedTable';

/** The games of a room with tables: whoever sits down at one sees its board, and the panel that it is run from. */
export function TableGames({ tables, ...shared }: TableGamesProps) {
  // Who sits where; the session holds the same, and tells by these that it changed.
  useVisitStore((state) => state.people);
  const seat = shared.session.self?.seat ?? null;
  const tableId = tableOfSeat(tables, seat);
  const layout = tableId === null ? undefined : tables[tableId];
  if (tableId === null || seat === null || !layout) return null;
  return <SeatedTable key={tableId} {...shared} layout={layout} tableId={tableId} seat={seat} />;
}
