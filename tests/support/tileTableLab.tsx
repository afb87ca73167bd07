/*
 * Draws a tile game at a table, with the chat, header and controls of a visit over it and no scene
 * behind. The game lives in a replica made here, and the visit store is filled before the first
 * render, so that the views start out seated and with a shared screen.
 */
import '@/core/ui/styles/index.css';
import type { ComponentProps } from 'react';
import { createRoot } from 'react-dom/client';
import { tableLayoutsForTheme } from '@/core/rooms/tableLayouts';
import { TableReplica } from '@/core/tableGames/tableReplica';
import { RoomLines } from '@/visit/controls/RoomLines';
import { ViewControls } from '@/visit/controls/ViewControls';
import { VisitHeader } from '@/visit/controls/VisitHeader';
import { VisitToolbar } from '@/visit/controls/VisitToolbar';
import { RoomChat } from '@/visit/panels';
import { SeatedTable } from '@/visit/tableGames/SeatedTable';
import room from '@/visit/Visit.module.css';
import { useVisitStore } from '@/visit/visitStore';

// A game of 101 Okey with all that lies over a room, without the room.

const startedAt = new Date().toISOString();
/**
 * Ada comes first among the players and so has the first of the `playerSeats`, which is the seat 6
 * given to the table below.
 */
const replica = new TableReplica(
  {
    tableId: 0,
    revision: 1,
    serverTime: startedAt,
    // With three melds to open with.
    seed: 44,
    game: 'okey101',
    status: 'playing',
    players: 4,
    playerUserIds: ['ada', 'ben', 'cleo', 'dan'],
    playerSeats: [6, 8, 7, 9],
    moves: [],
    nextSeat: 0,
    turnStartedAt: startedAt,
    moveSeconds: 3600,
    result: null,
    ranked: false,
  },
  'ada',
);
/**
 * Holds just what the table is given here. `clockOffset` is what must be added to
 * `performance.now()` to get the time of day.
 */
const session = {
  userId: 'ada',
  games: {
    tables: new Map([[0, replica]]),
    clockOffset: Date.now() - performance.now(),
    // Resolves without passing the move on to anybody.
    tableMove: async () => {},
  },
};
const usersById = new Map();
const table = { session, usersById, scene: null, layout: tableLayoutsForTheme('GameRoom')[0] };
const visit = {
  channelId: 'table',
  channelName: 'Table one',
  roomTheme: 'GameRoom',
  userId: 'ada',
  usersById,
} as unknown as ComponentProps<typeof VisitHeader>;

/**
 * The same object is listed and shown, and its stream has no tracks: the controls for a shared
 * screen need no picture.
 */
const screen = { userId: 'ben', stream: new MediaStream() };
useVisitStore.setState({ isSeated: true, screens: [screen], shownScreen: screen });
// Lets a test switch the film view from outside React.
Object.assign(window, { watchFilm: (tvFocused: boolean) => useVisitStore.setState({ tvFocused }) });

createRoot(document.body.appendChild(document.createElement('div'))).render(
  <div className={`lounge-overlay on-picture ${room.room}`}>
    <SeatedTable {...(table as unknown as ComponentProps<typeof SeatedTable>)} tableId={0} seat={6} />
    <RoomChat {...(table as unknown as ComponentProps<typeof RoomChat>)} atTable />
    <VisitHeader {...visit} />
    <RoomLines />
    <ViewControls visit={{ current: null }} userId="ada" usersById={usersById} />
    <VisitToolbar {...visit} />
  </div>,
);
