/** The game tables of the open rooms. */
import type { Area } from '../area';
import type { HubConnection } from '../hub/connections';
import { forbidden, notFound } from '../refusal';
import { safely } from '../safely';
import { newId, now } from '../state';
import type { LoungeHub } from './movement';
import type { Room, Visitor } from './room';
import type { Rooms } from './rooms';
import { TableGame } from './tableGame';

const TIDY_EVERY_MS = 1000;
/** A lost connection is back by then. */
const AWAY_MS = 30_000;

export function roomTableMethods(
  { method }: LoungeHub,
  rooms: Rooms,
  { world, every, roomsInPlay }: Pick<Area, 'world' | 'every' | 'roomsInPlay'>,
): void {
  const byRoom = new Map<string, TableGame[]>();
  /** When each person was last seen in a room. */
  const lastSeen = new Map<string, number>();

  function tablesOf({ place }: Room): TableGame[] {
    const tables = byRoom.get(place.id) ?? place.tables.map((layout, id) => new TableGame(id, layout));
    byRoom.set(place.id, tables);
    return tables;
  }
  function tableIn(
    connection: HubConnection,
    id: number,
  ): { room: Room; visitor: Visitor; table: TableGame } {
    const visit = rooms.visit(connection);
    const table = tablesOf(visit.room)[id];
    if (!table) throw notFound('That table');
    return { ...visit, table };
  }
  /** The table, for somebody who sits at it. */
  function ownTable(connection: HubConnection, id: number) {
    const found = tableIn(connection, id);
    if (!found.table.hasSeat(found.visitor.avatar.seat)) throw forbidden('Sit down at the table first.');
    return found;
  }
  const records = (room: Room) => tablesOf(room).map(({ record }) => record);

  function changed(room: Room, table: TableGame): void {
    const { record } = table;
    keepResult(table);
    notePlay(room);
    room.toAll('TableChanged', record);
  }
  function notePlay(room: Room): void {
    if (records(room).some(({ status }) => status === 'playing')) roomsInPlay.add(room.place.id);
    else roomsInPlay.delete(room.place.id);
  }
  function keepResult({ record }: TableGame): void {
    const { ranked, status, game, playerUserIds, result } = record;
    if (!ranked || status !== 'finished' || !game || !result) return;
    world.rankedGames.add({ id: newId(), game, playerUserIds, result, endedAt: now() });
  }
  /** Others may sit at a table as well. */
  function playerAt(room: Room, seat: number): string | undefined {
    const userId = room.sitter(seat)?.userId;
    return userId && room.place.letsPlay(userId) ? userId : undefined;
  }
  function begin(room: Room): void {
    for (const table of tablesOf(room)) {
      if (table.beginWith((seat) => playerAt(room, seat))) changed(room, table);
    }
  }

  rooms.onEnter((room, visitor) => room.toOne(visitor, 'RoomTables', records(room)));
  rooms.onSeatsChanged(begin);
  rooms.onRebuilt((room) => {
    byRoom.delete(room.place.id);
    notePlay(room);
    room.toAll('RoomTables', records(room));
  });
  function tidy(room: Room): void {
    const time = performance.now();
    for (const userId of room.userIds()) lastSeen.set(`${room.place.id} ${userId}`, time);
    const isHere = (userId: string) => lastSeen.has(`${room.place.id} ${userId}`);
    for (const table of tablesOf(room)) {
      const isWaitedFor = room.avatars().some(({ seat }) => table.hasSeat(seat));
      if (table.tidy(isHere, isWaitedFor)) changed(room, table);
    }
  }
  every(TIDY_EVERY_MS, () => {
    const oldest = performance.now() - AWAY_MS;
    for (const [key, seenAt] of lastSeen) if (seenAt < oldest) lastSeen.delete(key);
    // A fault at one table must not stop the clocks of the others.
    for (const room of rooms.all()) safely(() => tidy(room));
  });

  method('GetTables', ({ connection }) => records(rooms.visit(connection).room));
  method('SetupTable', ({ connection, user }, id, game, speed, ranked) => {
    const { room, visitor, table } = ownTable(connection, id);
    if (!room.place.letsPlay(user.id)) throw forbidden('You are not allowed to play here.');
    table.setUp({ game, speed, ranked }, visitor.avatar.seat as number);
    changed(room, table);
    begin(room);
    return table.record;
  });
  method('CloseTable', ({ connection }, id) => {
    const { room, table } = ownTable(connection, id);
    table.close();
    changed(room, table);
  });
  method('TableResign', ({ connection, user }, id) => {
    const { room, table } = tableIn(connection, id);
    table.resign(user.id);
    changed(room, table);
  });
  method('TableTimeout', ({ connection }, id, appliedMoves) => {
    const { room, table } = ownTable(connection, id);
    if (table.claimTimeout(appliedMoves)) changed(room, table);
  });
  // Who is next and who has won is worked out here, whatever the caller says.
  method('TableMove', ({ connection, user }, id, expectedIndex, move) => {
    const { room, table } = tableIn(connection, id);
    const event = table.move(user.id, expectedIndex, move);
    if (event.outcome) {
      keepResult(table);
      notePlay(room);
    }
    room.toAll('TableMoved', event);
  });
}
