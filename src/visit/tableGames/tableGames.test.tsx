/*
 * Runs the table hooks, panels and pure helpers against replicas that one factory builds with a
 * fixed seed and start time. Tests of moves and actions hold back the server's answer in a promise
 * and settle it by hand, so the state before and after the answer can be checked. Sessions, links
 * and scenes are plain objects with just the members a test needs, cast to the full type. The
 * visit, room and call stores are shared by the whole file, so tests that change them reset fields
 * at their end. The last block projects the result of tableFocus through a three.js camera and
 * checks pixels.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react';
import { PerspectiveCamera, Vector3 } from 'three';
import { describe, expect, it, vi } from 'vitest';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { useRoomStore } from '@/core/rooms/roomStore';
import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import { tableLayoutsForTheme } from '@/core/rooms/tableLayouts';
import { TABLE_GAME_ORDER } from '@/core/tableGames/tableGames';
import { TableReplica } from '@/core/tableGames/tableReplica';
import type { GameTable, TableMoveRecord, TableResult } from '@/core/wire/lounge';
import type { VisitScene } from '@/rooms/scene/visitScene';
import type { RoomLink } from '@/rooms/session/roomLink';
import { RoomTables } from '@/rooms/session/roomTables';
import type { VisitSession } from '@/rooms/session/visitSession';
import { useCallStore } from '@/voice/callStore';
import { useVisitStore } from '../visitStore';
import { TableGames } from './TableGames';
import { TableSetupCard } from './TableSetupCard';
import { captureSignal, moveCue, resultCue } from './tableCues';
import { tableFocus } from './tableFocus';
import { tableResultSummary } from './tableResultSummary';
import { timeoutDue } from './timeoutDue';
import { useOwnMove } from './useOwnMove';
import { type TableActions, useTableActions } from './useTableActions';
import { useTableSounds } from './useTableSounds';
import { useTimeouts } from './useTimeouts';

/**
 * Both the server's time and the start of the turn, so a turn of 30 seconds ends exactly 30
 * seconds after it.
 */
const STARTED = '2026-01-01T00:00:00Z';

/**
 * Any field can be replaced, the game included, so this also builds backgammon and other tables.
 * The user id decides the side: 'ada' is player 0 and to move, 'ben' is player 1, and other ids
 * only look on.
 */
const chess = (userId: string, change: Partial<GameTable> = {}) =>
  new TableReplica(
    {
      tableId: 0,
      revision: 1,
      serverTime: STARTED,
      seed: 7,
      game: 'chess',
      status: 'playing',
      players: 2,
      playerUserIds: ['ada', 'ben'],
      playerSeats: [6, 7],
      moves: [],
      nextSeat: 0,
      turnStartedAt: STARTED,
      moveSeconds: 30,
      result: null,
      ranked: false,
      ...change,
    },
    userId,
  );

describe('a table', () => {
  it('shows the own move before the server has it, and takes a refused one back', async () => {
    const replica = chess('ada');
    // Replaced as soon as the hook calls send; until then, calling it would settle nothing.
    let answer: (done: boolean) => void = () => {};
    const send = () => new Promise<boolean>((resolve) => (answer = resolve));
    const { result } = renderHook(() => useOwnMove(replica, send));
    // Reads the view anew at each call, since the hook gives out another one after a move or a
    // refusal. Squares count in rows of eight, so 12 to 28 is a pawn's double step.
    const piecesAt = () => {
      const { board } = result.current.view as { board: unknown[] };
      return [board[12], board[28]];
    };
    // The hook sends in a promise callback, not within play itself. The async act lets that
    // callback run, so answer belongs to this move afterwards.
    await act(async () => result.current.play({ from: 12, to: 28 }));
    expect(piecesAt()).toEqual([null, 'P']);
    expect(result.current.canMove).toBe(false);

    // The replica never received the move, so dropping the hook's own position is enough to bring
    // the old board back.
    await act(async () => answer(false));
    expect(piecesAt()).toEqual(['P', null]);
    expect(result.current.canMove).toBe(true);
  });

  it('takes the second checker at once, and sends it after the first', async () => {
    const replica = chess('ada', { game: 'backgammon' });
    // Plays the server's part. It has the same seed as the client's replica, so both begin from
    // the same position and dice.
    const server = chess('', { game: 'backgammon' });
    const asked: (() => void)[] = [];
    // Queues the server's work instead of doing it, so the test decides when each move is
    // answered.
    const send = (move: TableMoveRecord) =>
      new Promise<boolean>((resolve) =>
        asked.push(() => {
          const state = server.engine?.apply(server.state, 0, move);
          const nextSeat = server.engine?.turn(state) ?? null;
          // The index is the number of moves applied before this one, so it must be read before
          // either replica receives the event.
          const event = { index: server.applied, seat: 0, move, nextSeat };
          for (const one of [server, replica])
            one.receive({ ...event, tableId: 0, outcome: null, serverTime: STARTED });
          // Comes after both replicas have the move: the second move is sent only if the client's
          // replica has then applied exactly one.
          resolve(true);
        }),
      );
    const { result, rerender } = renderHook(() => useOwnMove(replica, send));
    // Picks from the view the hook shows, not from the replica, which knows nothing of the first
    // checker when the second is played.
    const playFirst = () => {
      const { engine } = replica;
      return act(async () =>
        result.current.play(engine?.legalMoves(result.current.view)[0] as TableMoveRecord),
      );
    };
    await playFirst();
    expect(result.current.canMove).toBe(true);
    await playFirst();
    // Two moves are on the board but one has been asked for: the second send waits in the hook's
    // promise chain.
    expect([result.current.applied, asked.length]).toEqual([2, 1]);
    const { view } = result.current;

    await act(async () => asked[0]?.());
    expect(asked).toHaveLength(2);
    await act(async () => asked[1]?.());
    // Receiving a move changes the replica in place and tells React nothing, so the hook must be
    // rendered again to compare the counts, now 2 and 2.
    rerender();
    expect(replica.view).toEqual(view);
    // The same object: the board would let go of the next piece otherwise.
    expect(result.current.view).toBe(view);
  });

  // Every ordered pair of two different games, so each change is tried in both directions.
  const changes = TABLE_GAME_ORDER.flatMap((before) =>
    TABLE_GAME_ORDER.filter((next) => next !== before).map((next) => [before, next] as const),
  );
  it.each(changes)('shows nothing of the %s that was played while %s is set up', async (before, next) => {
    let replica = chess('ada', { game: before, players: 4 });
    const { result, rerender } = renderHook(() => {
      const own = useOwnMove(replica, async () => true);
      // Rendered along with the moves, so an error it throws when the game changes fails the case
      // too.
      useTableSounds(null, replica, own);
      return own;
    });
    const [move] = replica.engine?.legalMoves(replica.state) ?? [];
    // Send reports success, yet the replica never receives the move. The hook therefore stays one
    // move ahead, 1 against 0, when the table changes.
    await act(async () => result.current.play(move as TableMoveRecord));
    expect(result.current.applied).toBe(1);

    // The seed stays until the next game begins.
    replica = chess('ada', { game: next, status: 'waiting' });
    // Seed 7 and the move counts would still let the old position through; the missing state of
    // the waiting table is what rules it out.
    rerender();
    expect(result.current).toMatchObject({ view: null, canMove: false });
  });

  // Each row gives the seat now taken, the number of buttons expected, and who plays at the second
  // table.
  it.each([
    ['on a sofa', 0, 1],
    ['at another table', 12, 1],
    ['at the game’s own table', 6, 0],
    ['at the game’s own table, while another one waits for them', 6, 1, ['ada', 'ben']],
  ])('leads back to whoever has left their game for a seat %s', (_, seat, ways, others = []) => {
    const ownGame = chess('ada');
    const other = chess('ada', { tableId: 1, playerUserIds: others as string[] });
    // The entries of an array are pairs of index and item, so the games get the keys 0 and 1,
    // which are their table ids.
    const games = { ownGame, tables: new Map([ownGame, other].entries()), clockOffset: 0 };
    const session = { userId: 'ada', self: { seat }, games } as unknown as VisitSession;
    const tables = tableLayoutsForTheme('GameRoom');
    const { unmount } = render(
      <TableGames session={session} scene={null} usersById={new Map()} tables={tables} />,
    );
    expect(screen.queryAllByRole('button', { name: 'Back to table' })).toHaveLength(ways);
    unmount();
  });

  it('leaves the keyboard to the room as its panel makes way for the television', () => {
    const games = { tables: new Map([[0, chess('ada')]]), clockOffset: 0 };
    const session = { userId: 'ada', self: { seat: 6 }, games } as unknown as VisitSession;
    const focus = vi.fn();
    useVisitStore.setState({ scene: { focus } as unknown as VisitScene });
    const tables = tableLayoutsForTheme('GameRoom');
    const { unmount } = render(
      <TableGames session={session} scene={null} usersById={new Map()} tables={tables} />,
    );
    // The button must hold the focus first, for it is this focus that passes to the scene when the
    // panel goes.
    screen.getByTestId('resign').focus();
    act(() => useVisitStore.setState({ tvFocused: true }));
    expect(focus).toHaveBeenCalledOnce();
    unmount();
    useVisitStore.setState({ scene: null, tvFocused: false });
  });

  // The flags stand for the tablet, decorating and a call; the row with none of them gets a scrim
  // element instead.
  it.each([
    ['reads on the tablet', true, false, false],
    ['furnishes their Den', false, true, false],
    ['has a call over the whole window', false, false, true],
    ['has a window open', false, false, false],
  ])('tells whoever %s that it is their turn, until they are back', (_, tabletOpen, decorating, inCall) => {
    useRoomStore.setState({ tabletOpen });
    useCallStore.setState({ status: inCall ? 'active' : 'idle', docked: !inCall });
    // Must come before render, as writing the body's content later would throw out the rendered
    // container.
    if (!tabletOpen && !decorating && !inCall) document.body.innerHTML = '<div class="scrim"></div>';
    const tables = tableLayoutsForTheme('GameRoom');
    const session = { userId: 'ada', self: { seat: null }, decorating } as unknown as VisitSession;
    // Changes the one session object in place, so that the later change to decorating reaches the
    // component as well.
    const roomOf = (ownGame?: TableReplica) => {
      Object.assign(session, { games: { ownGame, tables: new Map(), clockOffset: 0 } });
      return <TableGames session={session} scene={null} usersById={new Map()} tables={tables} />;
    };
    const { rerender, unmount } = render(roomOf());
    // Being away alone brings no notice; it takes an own game whose turn has come.
    expect(usePageNotices.getState().notices).toEqual([]);
    rerender(roomOf(chess('ada')));
    expect(usePageNotices.getState().notices).toMatchObject([{ title: 'Your turn' }]);
    // Undoes all four ways of being away, whichever of them the row used.
    session.decorating = false;
    document.querySelector('.scrim')?.remove();
    useRoomStore.setState({ tabletOpen: false });
    useCallStore.setState({ docked: true });
    expect(usePageNotices.getState().notices).toEqual([]);
    // Also in the middle of their turn.
    useRoomStore.setState({ tabletOpen: true });
    expect(usePageNotices.getState().notices).toMatchObject([{ title: 'Your turn' }]);
    unmount();
    expect(usePageNotices.getState().notices).toEqual([]);
    useRoomStore.setState({ tabletOpen: false });
  });

  // The seed tells one finished game from the next: a choice made under 7 returns under 7, and 8
  // starts from the defaults.
  it('keeps what was chosen for the next game while a lost line takes the panel away', () => {
    const show = (seed: number) => {
      const replica = chess('ada', { status: 'finished', seed });
      return render(<TableSetupCard replica={replica} players={[]} onSetUp={async () => true} />);
    };
    const chosen = () => screen.getAllByRole('radio', { checked: true }).map((radio) => radio.textContent);
    const { unmount } = show(7);
    fireEvent.click(screen.getByTestId('game-option-draughts'));
    fireEvent.click(screen.getByRole('radio', { name: 'Slow' }));
    unmount();
    // A fresh mount, so a choice held only in the first card's component state would be gone.
    const { unmount: close } = show(7);
    expect(chosen()).toEqual(['Draughts', 'Slow']);
    close();
    show(8);
    expect(chosen()).toEqual(['Chess', 'Normal']);
  });

  // Ada is to move and acts right at the deadline. Others wait out the grace as well, which these
  // rows place above 3 seconds and at 4 at most.
  it.each([
    ['ada', 29, null],
    ['ada', 30, 'own'],
    ['ben', 33, null],
    ['ben', 34, 'other'],
    ['an onlooker', 34, 'other'],
  ])('%s acts on a turn of 30 seconds after %i: %s', (userId, seconds, due) => {
    expect(timeoutDue(chess(userId), Date.parse(STARTED) + seconds * 1000)).toBe(due);
  });

  it('gives a game up when the turn has run out, not when somebody sets the clock', async () => {
    vi.useFakeTimers();
    const games = new RoomTables({ connection: { on() {} } } as unknown as RoomLink, 'ada', () => {});
    games.receiveTable(chess('ada').table);
    const resign = vi.fn(async () => true);
    const actions = { resign } as unknown as TableActions;
    const { rerender, unmount } = renderHook((applied) => useTimeouts(games, 0, actions, { applied }), {
      initialProps: 0,
    });
    // Moves the clock on by an hour without running timers. A deadline compared with the plain
    // wall clock would have passed at once, but only 29 seconds of the turn go by.
    vi.setSystemTime(Date.now() + 3_600_000);
    await vi.advanceTimersByTimeAsync(29_000);
    expect(resign).not.toHaveBeenCalled();
    // A move on its way to the server.
    rerender(1);
    // Brings the turn to 31 seconds. The hook is told of 1 move while the table has 0, and this
    // difference holds the resignation back.
    await vi.advanceTimersByTimeAsync(2000);
    expect(resign).not.toHaveBeenCalled();
    // Back to 0, as after a refused move: the turn is overdue again, and the next half second must
    // bring exactly one resignation.
    rerender(0);
    await vi.advanceTimersByTimeAsync(500);
    expect(resign).toHaveBeenCalledOnce();
    unmount();
    vi.useRealTimers();
  });

  it('goes on while the line is lost, when Escape must not leave it either', () => {
    const link = { connected: true, connection: { on() {} } };
    const games = new RoomTables(link as unknown as RoomLink, 'ada', () => {});
    games.receiveTable(chess('ada').table);
    // The line is lost, and given up later.
    link.connected = false;
    games.clear();
    games.clear();
    expect(games.isPlaying).toBe(true);
    // The tables were cleared and none has been received since, so only the lost line had kept the
    // game going.
    link.connected = true;
    expect(games.isPlaying).toBe(false);
  });

  it('gives up one game, and not the next as well, when that is pressed again on a slow line', async () => {
    let answer = () => {};
    const resign = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)));
    // Passing true for loaded keeps the hook from calling resyncTables, which this object lacks.
    const { result } = renderHook(() => useTableActions({ resign } as unknown as RoomTables, 0, true));
    // Both presses come before any answer, so the second gets the promise of the first and calls
    // nothing.
    const presses = [result.current.resign(), result.current.resign()];
    expect(resign).toHaveBeenCalledOnce();
    await act(async () => answer());
    expect(await Promise.all(presses)).toEqual([true, true]);
    // The answer has cleared the pending promise, so this press starts a call of its own.
    void result.current.resign();
    expect(resign).toHaveBeenCalledTimes(2);
  });

  it('sounds of hits and captures, but not of a checker that comes back', () => {
    const heard = (applied: number, signal: number) => ({
      seed: 7,
      status: 'playing' as const,
      applied,
      signal,
    });
    // Checkers on the bar by player. A rise from 0 to 1 is a hit, while a fall from 1 to 0 is a
    // checker coming back and sounds like a plain move.
    const bar = (...count: [number, number]) => captureSignal('backgammon', { bar: count });
    expect(moveCue(heard(1, bar(0, 0)), heard(2, bar(0, 1)))).toBe('capture');
    expect(moveCue(heard(2, bar(0, 1)), heard(3, bar(0, 0)))).toBe('move');
    const board = (...pieces: number[]) => captureSignal('draughts', { board: pieces });
    // Two pieces become one, which is heard as a capture.
    expect(moveCue(heard(1, board(1, 0, 3)), heard(2, board(0, 1, 0)))).toBe('capture');
    // The count goes from 9 to 10 as after a move, but another seed means another game, so there
    // is no cue.
    expect(moveCue(heard(9, 0), { ...heard(10, 0), seed: 8 })).toBeNull();
  });

  const names = (player: number) => ['Ada', 'Ben', 'Cleo', 'Dan'][player] ?? '';
  // Each row ends with the cue that player 0 hears; with null for the player, every result sounds
  // as 'end'.
  it.each<[TableResult, string, string, string]>([
    [
      { kind: 'win', winner: 1, reason: 'checkmate' },
      'Ben won by checkmate',
      'Set up the table again for a rematch',
      'lose',
    ],
    [{ kind: 'draw', reason: 'stalemate' }, 'Draw', 'stalemate', 'draw'],
    [{ kind: 'ranking', order: [0, 2, 3, 1], reason: 'finished' }, 'Ada won', 'finished', 'win'],
    [{ kind: 'abandoned', loser: 0, reason: 'Resigned' }, 'Ada left the game', 'Resigned', 'end'],
    [
      { kind: 'abandoned', loser: null, reason: '' },
      'The table was closed',
      'Nobody started the game',
      'end',
    ],
  ])('tells %o', (result, title, detail, cue) => {
    // False says that the game was not played, which selects the detail of the last row.
    expect(tableResultSummary(result, names, false)).toMatchObject({ title, detail });
    expect(resultCue(result, 0)).toBe(cue);
    expect(resultCue(result, null)).toBe('end');
  });
});

describe('the view of a table', () => {
  const [layout] = tableLayoutsForTheme('GameRoom') as [RoomTableLayout];
  it.each([
    ['a chair', 1440, 900, 0],
    ['a chair', 900, 560, 0],
    ['a chair', 720, 450, 0],
    ['a stool', 1440, 900, 4],
    ['a stool', 1024, 700, 4],
  ])(
    'from %s at %i x %i keeps the board beside the panel, and who sits opposite below the header',
    (_, width, height, place) => {
      const covered = 320;
      // An index into the armchairs followed by the stools; what it finds there is the seat number
      // that tableFocus expects.
      const seat = [...layout.armchairs, ...layout.stools][place] as number;
      const { target, position } = tableFocus(layout, seat, { width, height, covered });
      // A vertical angle of 43 degrees gives 0.5 / tan(21.5°), about 1.269, which is LENS in
      // tableFocus. All sizes here are wider than 1.35 to 1, so the height alone sets the scale
      // there.
      const camera = new PerspectiveCamera(43, width / height);
      camera.position.set(...position);
      camera.lookAt(...target);
      // Projecting uses the inverse of the world matrix, which setting the position and looking at
      // the target leave stale, and no renderer updates it here.
      camera.updateMatrixWorld();
      // Just inside the corners that tableFocus fits, which lie 0.76 from the centre.
      for (const [x, z] of [
        [-0.74, -0.74],
        [-0.74, 0.74],
        [0.74, -0.74],
        [0.74, 0.74],
      ] as const) {
        const corner = new Vector3(layout.centre.x + x, layout.feltY, layout.centre.z + z).project(camera);
        // Projected x runs from -1 to 1, so at a width of 1440 a value of 0 is pixel 720.
        const pixel = ((corner.x + 1) / 2) * width;
        expect(pixel).toBeGreaterThan(covered);
        expect(pixel).toBeLessThan(width);
        expect(Math.abs(corner.y)).toBeLessThan(1);
      }
      const { centre } = layout;
      const [x, z] = layout.roomSeats[seat] as readonly [number, number];
      // The seat mirrored through the table's centre, at a height of 1.6, stands for the head of
      // whoever sits opposite.
      const head = new Vector3(2 * centre.x - x, 1.6, 2 * centre.z - z).project(camera);
      const header = width < 1250 ? 58 : 0;
      // Projected y points up and pixels count down: at a height of 900, 0.8 lies 90 pixels below
      // the top.
      expect(((1 - head.y) / 2) * height).toBeGreaterThan(header);
    },
  );
});
