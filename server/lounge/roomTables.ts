/** The game tables of the open rooms. */
import type { OwnGame } from '@/core/wire/rooms';
import type { Area } from '../area';
import type { HubConnection } from '../hub/connections';
import { forbidden, notFound } from '../refusal';
import { safely } from '../safely';
import { newId, now } from '../state';
import type { LoungeHub } from './movement';
import type { Room, Visitor } from './room';
import type { RoomPlace } from './roomPlace';
import type { Rooms } from './rooms';
import { RETURN_MS, TableGame } from './tableGame';

/**
 * Connects the game tables to the life of the rooms: people entering, changing seats, being sent
 * away, and rooms being rebuilt. The running tables hang on the Room object, while a record of
 * each goes into the world's game tables so that games outlast a restart. Most changes pass
 * through one function that stores the record, works out anew whose seats are taken by games, and
 * tells the players and the room. Moves take a shorter path with a smaller event. A timer checks
 * once a second who is still around and lets the tables tidy themselves.
 */
const TIDY_EVERY_MS = 1000;
/** A lost connection is back by then. */
const AWAY_MS = 30_000;

export function roomTableMethods(
  { method }: LoungeHub,
  rooms: Rooms,
  placeOf: (roomId: string) => RoomPlace | undefined,
  { world, every, roomsInPlay, hub, presence }: Area,
): void {
  /** After a restart, everybody first has the time to come back. */
  const tidiesFrom = world.gameTables.size > 0 ? performance.now() + RETURN_MS : 0;
  // Tied to the Room object and not to its id: if a room is closed and opened again under the same
  // id, its tables are built anew.
  const byRoom = new WeakMap<Room, TableGame[]>();
  /** When each person was last seen in a room. */
  const lastSeen = new Map<string, number>();

  const keyOf = (roomId: string, tableId: number) => `${roomId}:${tableId}`;

  // Builds the tables on first use, each from its stored record if there is one. The place in the
  // list is the table's id, which is why callers can look tables up by index.
  function tablesOf(room: Room): TableGame[] {
    const { id: roomId, tables: layouts } = room.place;
    const tables =
      byRoom.get(room) ??
      layouts.map((layout, id) => new TableGame(id, layout, world.gameTables.get(keyOf(roomId, id))?.table));
    byRoom.set(room, tables);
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

  // The record must be stored before the players are told, because what they hear is read from the
  // world's records and not from the table.
  function changed(room: Room, table: TableGame): void {
    keepResult(table);
    keep(room, table);
    notePlay(room);
    tellPlayers(table.record.playerUserIds);
    room.toAll('TableChanged', table.record);
  }
  function keep({ place: { id: roomId } }: Room, { record: table }: TableGame): void {
    world.gameTables.add({ id: keyOf(roomId, table.tableId), roomId, table });
  }
  // Replaces the room's map of players as a whole. A running game with seats 4 and 5 and players
  // "a" and "b" gives 4 to "a" and 5 to "b"; tables without a running game add nothing, so their
  // seats become free for others.
  function notePlay(room: Room): void {
    const running = records(room).filter(({ status }) => status === 'playing');
    if (running.length > 0) roomsInPlay.add(room.place.id);
    else roomsInPlay.delete(room.place.id);
    room.players = new Map(
      running.flatMap(({ playerSeats, playerUserIds }) =>
        playerSeats.map((seat, player) => [seat, playerUserIds[player] as string] as const),
      ),
    );
  }
  // Goes through the stored records of all rooms, and so also finds a game in a room the person
  // has left. The first running one counts.
  function gameOf(userId: string): OwnGame | null {
    for (const { roomId, table } of world.gameTables.values()) {
      if (table.status !== 'playing' || !table.playerUserIds.includes(userId)) continue;
      const channel = world.channels.get(roomId);
      // A room id that belongs to no channel is tried as a user id, and the room then carries that
      // person's name.
      const name = channel?.name ?? world.users.get(roomId)?.displayName ?? '';
      return { roomId, name, serverId: channel?.serverId ?? null };
    }
    return null;
  }
  function tellPlayers(userIds: readonly string[]): void {
    // Worked out for each person separately; somebody whose game has ended gets null unless they
    // still play elsewhere.
    for (const userId of userIds) hub.toUsers([userId], 'OwnGameChanged', gameOf(userId));
  }
  function keepResult({ record }: TableGame): void {
    const { ranked, status, game, playerUserIds, result } = record;
    // Only ranked games that reached a result are written down.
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

  rooms.onEnter((room, visitor) => {
    // The newcomer is already among the visitors here, but seat changes are reported only after
    // this, so returning players are welcomed before a new game can begin.
    for (const table of tablesOf(room)) {
      if (table.welcomeBack(visitor.avatar.userId)) changed(room, table);
    }
    room.toOne(visitor, 'RoomTables', records(room));
  });
  rooms.onSeatsChanged(begin);
  rooms.onRebuilt((room) => {
    const { id: roomId, tables: layouts } = room.place;
    // The room already has its new place at this point, so the old tables must come straight from
    // the map.
    const before = byRoom.get(room) ?? [];
    // False for a room that is gone, since it was taken out of the open rooms before this ran. Its
    // tables are then always replaced and its records deleted.
    const isFurnishedOn = rooms.byId(roomId) === room && before.length === layouts.length;
    // Other furniture came or went: whoever waits for players at a table goes on waiting.
    if (isFurnishedOn && layouts.every((layout, id) => before[id]?.isAt(layout))) return;
    // Collected before the tables are replaced, as afterwards nobody could tell whose games were
    // cut short.
    const players = records(room).flatMap(({ playerUserIds }) => playerUserIds);
    for (const kept of [...world.gameTables.values()]) {
      if (kept.roomId === roomId) world.gameTables.delete(kept.id);
    }
    // Pages take no table that is older than what they know of it.
    const revision = 1 + Math.max(0, ...before.map(({ record }) => record.revision));
    byRoom.set(
      room,
      layouts.map((layout, id) => new TableGame(id, layout, undefined, revision)),
    );
    notePlay(room);
    tellPlayers(players);
    room.toAll('RoomTables', records(room));
  });
  presence.onSend((connection) => hub.send([connection], 'OwnGameChanged', gameOf(connection.userId)));

  // Games go on where they were when the server stopped. Those that can't must not stand in the records as running.
  for (const { id, roomId, table: kept } of [...world.gameTables.values()]) {
    const place = placeOf(roomId);
    const room = place && rooms.opened(place);
    // Opening the tables loads the stored record. It is dropped if the place is gone or has no
    // table with that number any more.
    const table = room && tablesOf(room)[kept.tableId];
    if (table) keep(room, table);
    else world.gameTables.delete(id);
    if (room) notePlay(room);
  }

  /** Also those who may be back in a moment. */
  const isHere = (room: Room) => (userId: string) => lastSeen.has(`${room.place.id} ${userId}`);
  function sendAway(room: Room, userId: string): void {
    for (const table of tablesOf(room)) if (table.sendAway(userId)) changed(room, table);
  }
  rooms.onSentAway(sendAway);

  function tidy(room: Room): void {
    const time = performance.now();
    // Renewed every second for those inside. Somebody who leaves stays in the map for about 30
    // seconds more and counts as here for that long.
    for (const userId of room.userIds()) lastSeen.set(`${room.place.id} ${userId}`, time);
    // From a server, people are only ever removed by others. A guest of a Den goes when they like.
    if (!room.place.ownerId) {
      // Covers players who are away as well. Sending one away gives the room a new map of players,
      // while this loop goes on through the old one.
      for (const userId of room.players.values()) if (!room.place.admits(userId)) sendAway(room, userId);
    }
    // The time of each visitor is noted and rights are checked even during this wait; only the
    // tidying is put off.
    if (time < tidiesFrom) return;
    // A lost connection keeps its chair for a while, so the tables count those people as if they
    // still sat there.
    const people = [...room.avatars(), ...rooms.awaited(room)];
    for (const table of tablesOf(room)) {
      const isWaitedFor = people.some(({ seat }) => table.hasSeat(seat));
      if (table.tidy(isHere(room), isWaitedFor)) changed(room, table);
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
    // The others may be sitting there already, and then no change of seat would come to start the
    // game.
    begin(room);
    return table.record;
  });
  method('CloseTable', ({ connection }, id) => {
    const { room, table } = ownTable(connection, id);
    table.close();
    changed(room, table);
  });
  method('TableResign', ({ connection, user }, id) => {
    // Doesn't ask for a seat at the table, so a player who has stood up can still resign. Moves
    // are looked up in the same way.
    const { room, table } = tableIn(connection, id);
    table.resign(user.id);
    changed(room, table);
  });
  method('TableTimeout', ({ connection }, id, appliedMoves) => {
    const { room, table } = ownTable(connection, id);
    if (table.claimTimeout(appliedMoves, isHere(room))) changed(room, table);
  });
  // Who is next and who has won is worked out here, whatever the caller says.
  method('TableMove', ({ connection, user }, id, expectedIndex, move) => {
    const { room, table } = tableIn(connection, id);
    const event = table.move(user.id, expectedIndex, move);
    keep(room, table);
    // As long as the game goes on, the players and their seats stay the same, so this work is left
    // for the end.
    if (event.outcome) {
      keepResult(table);
      notePlay(room);
      tellPlayers(table.record.playerUserIds);
    }
    room.toAll('TableMoved', event);
  });
}
