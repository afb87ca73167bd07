/** One table of a room. The server plays every game along, so nobody can win by saying so. */
import { randomInt } from 'node:crypto';
import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import { IllegalMove, readMove, type TableEngine } from '@/core/tableGames/tableEngine';
import { engineForGame, MOVE_TIME_SECONDS, TABLE_TIMEOUT_GRACE_MS } from '@/core/tableGames/tableGames';
import type { GameTable, TableGameId, TableMoved, TableResult, TableSpeed } from '@/core/wire/lounge';
import { badRequest, forbidden } from '../refusal';
import { now } from '../state';

/** Players round the table, each beside the next. */
const ROUND_THE_TABLE = [0, 2, 1, 3];
/** How long after its end a turn may stay unclaimed. */
const UNCLAIMED_MS = 10_000;

interface SetUp {
  game: TableGameId;
  speed: TableSpeed;
  ranked: boolean;
}

export class TableGame {
  private table: GameTable;
  private state: unknown = null;
  /** By a clock that nobody can set, unlike the time in the record, which players see. */
  private turnSince = performance.now();

  constructor(
    tableId: number,
    private readonly layout: RoomTableLayout,
  ) {
    this.table = {
      tableId,
      revision: 1,
      serverTime: now(),
      seed: 0,
      game: null,
      status: 'idle',
      players: 2,
      playerUserIds: [],
      playerSeats: [],
      moves: [],
      nextSeat: null,
      turnStartedAt: now(),
      moveSeconds: MOVE_TIME_SECONDS.normal,
      result: null,
      ranked: false,
    };
  }

  get record(): GameTable {
    return { ...this.table, serverTime: now() };
  }

  hasSeat(seat: number | null): boolean {
    return seat !== null && (this.layout.armchairs.includes(seat) || this.layout.stools.includes(seat));
  }

  setUp({ game, speed, ranked }: SetUp, seat: number): void {
    const { status } = this.table;
    if (status === 'waiting' || status === 'playing') throw badRequest('A game is already set up here.');
    const { armchairs } = this.layout;
    const players = this.engine(game).playerCounts[0] === 4 ? 4 : 2;
    // Who sets up from a stool leaves the first two chairs to the players.
    const chair = Math.max(0, armchairs.indexOf(seat));
    const chairs = players === 4 ? ROUND_THE_TABLE : [chair, chair ^ 1];
    this.change({
      game,
      ranked,
      players,
      status: 'waiting',
      moveSeconds: MOVE_TIME_SECONDS[speed],
      playerSeats: chairs.map((place) => armchairs[place] as number),
      playerUserIds: [],
      moves: [],
      nextSeat: null,
      result: null,
    });
  }

  /** Begins once somebody sits on every player's seat. */
  beginWith(sitter: (seat: number) => string | undefined): boolean {
    const { status, game, players, playerSeats } = this.table;
    if (status !== 'waiting' || !game) return false;
    const playerUserIds = playerSeats.flatMap((seat) => sitter(seat) ?? []);
    if (playerUserIds.length < players) return false;
    const seed = randomInt(2 ** 31);
    this.state = this.engine(game).init({ seed, players });
    this.change({
      seed,
      playerUserIds,
      status: 'playing',
      nextSeat: this.engine(game).turn(this.state),
      turnStartedAt: now(),
    });
    return true;
  }

  move(userId: string, expectedIndex: number, given: unknown): TableMoved {
    const { tableId, game, moves } = this.table;
    const player = this.playerNow(userId);
    if (expectedIndex !== moves.length) throw badRequest('The game has moved on.');
    const engine = this.engine(game);
    const move = legally(() => readMove(engine, given));
    this.state = legally(() => engine.apply(this.state, player, move));
    const outcome = engine.result(this.state);
    const entry = { index: moves.length, seat: player, move, nextSeat: engine.turn(this.state) };
    const at = now();
    this.change({
      moves: [...moves, entry],
      nextSeat: entry.nextSeat,
      turnStartedAt: at,
      ...(outcome ? { status: 'finished', result: outcome } : {}),
    });
    return { ...entry, tableId, outcome, serverTime: at };
  }

  resign(userId: string): void {
    this.abandon(this.playerNow(userId), 'Resigned');
  }

  /** Only once the player had the time to act, and only for the turn that it was asked for. */
  claimTimeout(appliedMoves: number): boolean {
    const { status, moves } = this.table;
    const isDue = this.overdueMs() >= TABLE_TIMEOUT_GRACE_MS;
    if (status !== 'playing' || appliedMoves !== moves.length || !isDue) return false;
    this.runOut();
    return true;
  }

  close(): void {
    if (this.table.status !== 'waiting')
      throw forbidden('Only a table that waits for players can be closed.');
    this.change({
      status: 'idle',
      result: { kind: 'abandoned', loser: null, reason: 'The table was closed' },
    });
  }

  /** Ends what nobody goes on with. True when something changed. */
  tidy(isHere: (userId: string) => boolean, isWaitedFor: boolean): boolean {
    const { status, playerUserIds } = this.table;
    if (status === 'waiting' && !isWaitedFor) {
      this.close();
      return true;
    }
    if (status !== 'playing') return false;
    if (!playerUserIds.some(isHere)) this.abandon(null, 'Everyone left the table');
    else if (this.overdueMs() > UNCLAIMED_MS) this.runOut();
    return this.table.status !== 'playing';
  }

  private runOut(): void {
    this.abandon(this.table.nextSeat, 'Ran out of time');
  }

  private abandon(loser: number | null, reason: string): void {
    const result: TableResult = { kind: 'abandoned', loser, reason };
    this.change({ status: 'finished', nextSeat: null, result });
  }

  private overdueMs(): number {
    return performance.now() - this.turnSince - this.table.moveSeconds * 1000;
  }

  private playerNow(userId: string): number {
    const player = this.table.playerUserIds.indexOf(userId);
    if (this.table.status !== 'playing' || player < 0) throw forbidden('You are not playing at this table.');
    return player;
  }

  private engine(game: TableGameId | null): TableEngine {
    const engine = engineForGame(game);
    if (!engine) throw badRequest('That game is not known here.');
    return engine;
  }

  private change(change: Partial<GameTable>): void {
    if (change.turnStartedAt) this.turnSince = performance.now();
    this.table = { ...this.table, ...change, revision: this.table.revision + 1 };
  }
}

/** What the rules refuse is told to the player. */
function legally<T>(run: () => T): T {
  try {
    return run();
  } catch (error) {
    throw error instanceof IllegalMove ? badRequest(error.message) : error;
  }
}
