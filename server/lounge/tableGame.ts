/** One table of a room. The server plays every game along, so nobody can win by saying so. */
import { randomInt } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import { IllegalMove, readMove, type TableEngine } from '@/core/tableGames/tableEngine';
import { engineForGame, MOVE_TIME_SECONDS, TABLE_TIMEOUT_GRACE_MS } from '@/core/tableGames/tableGames';
import { TableReplica } from '@/core/tableGames/tableReplica';
import type {
  GameTable,
  LoggedTableMove,
  TableGameId,
  TableMoved,
  TableMoveRecord,
  TableResult,
  TableSpeed,
} from '@/core/wire/lounge';
import { badRequest, forbidden } from '../refusal';
import { now } from '../state';

/** Players round the table, each beside the next. */
const ROUND_THE_TABLE = [0, 2, 1, 3];
/** How long after its end a turn may stay unclaimed. */
const UNCLAIMED_MS = 10_000;
/** After a restart the pages ask for the server again within half a minute, and then need a moment. */
export const RETURN_MS = 45_000;

const UPDATED = 'An update has changed this game';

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
  /** The players whom a restart of the server has cut off, until they are back. Their turns wait for them. */
  private readonly cutOff = new Set<string>();
  private readonly cutOffUntil = performance.now() + RETURN_MS;

  /** `kept` is how the table was before the server started. */
  constructor(
    tableId: number,
    private readonly layout: RoomTableLayout,
    kept?: GameTable,
    revision = 1,
  ) {
    this.table = {
      tableId,
      revision,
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
    if (!kept) return;
    const { state, desynced } = new TableReplica(kept, '');
    if (desynced) {
      // A game that the rules of today can't follow is no game any more.
      const { status, playerUserIds, revision } = kept;
      if (status === 'playing')
        this.table = { ...this.table, playerUserIds, revision: revision + 1, result: withoutLoser(UPDATED) };
      return;
    }
    this.table = kept;
    this.state = state;
    if (kept.status !== 'playing') return;
    for (const userId of kept.playerUserIds) this.cutOff.add(userId);
    this.change(this.turnOf(kept.nextSeat));
  }

  /** Whether this is the table that stands there with its seats. */
  isAt({ centre, armchairs, stools }: RoomTableLayout): boolean {
    const { layout } = this;
    return isDeepStrictEqual([layout.centre, layout.armchairs, layout.stools], [centre, armchairs, stools]);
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
      ...this.turnOf(this.engine(game).turn(this.state)),
    });
    return true;
  }

  /** Somebody is in the room again. True when that starts their clock. */
  welcomeBack(userId: string): boolean {
    const { status, nextSeat, playerUserIds } = this.table;
    const waited = this.cutOff.delete(userId) && this.turnSince > performance.now();
    if (!waited || status !== 'playing' || playerUserIds[nextSeat ?? -1] !== userId) return false;
    this.change(this.turnOf(nextSeat));
    return true;
  }

  move(userId: string, expectedIndex: number, given: unknown): TableMoved {
    const { tableId, game, moves } = this.table;
    const player = this.playerNow(userId);
    if (expectedIndex !== moves.length) throw badRequest('The game has moved on.');
    const engine = this.engine(game);
    const move = legally(() => readMove(engine, given));
    const entry = legally(() => this.play(engine, player, move));
    return { ...entry, tableId, outcome: this.table.result, serverTime: now() };
  }

  resign(userId: string): void {
    const player = this.playerNow(userId);
    // Some games can't be played on for whoever runs out of time: then their page resigns.
    const isLate = player === this.table.nextSeat && this.overdueMs() >= 0;
    this.abandon(player, isLate ? 'Ran out of time' : 'Resigned');
  }

  /** Only once the player had the time to act, and only for the turn that it was asked for. */
  claimTimeout(appliedMoves: number, isHere: (userId: string) => boolean): boolean {
    const { status, moves } = this.table;
    const isDue = this.overdueMs() >= TABLE_TIMEOUT_GRACE_MS;
    if (status !== 'playing' || appliedMoves !== moves.length || !isDue) return false;
    this.runOut(isHere);
    return true;
  }

  close(): void {
    if (this.table.status !== 'waiting')
      throw forbidden('Only a table that waits for players can be closed.');
    this.change({ status: 'idle', result: withoutLoser('The table was closed') });
  }

  /** A player was sent away, so they can't go on. Nobody loses by that: it may have been another player's doing. */
  sendAway(userId: string): boolean {
    const { status, playerUserIds } = this.table;
    if (status !== 'playing' || !playerUserIds.includes(userId)) return false;
    this.abandon(null, 'A player was removed');
    return true;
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
    else if (this.overdueMs() > UNCLAIMED_MS) this.runOut(isHere);
    else return false;
    return true;
  }

  /**
   * The page of the player would have acted, so their line must be lost. As long as they may be back, the game
   * plays on for them, if it can.
   */
  private runOut(isHere: (userId: string) => boolean): void {
    const { nextSeat: player, playerUserIds } = this.table;
    const userId = player === null ? undefined : playerUserIds[player];
    if (player !== null && userId && isHere(userId) && this.playFor(player)) return;
    this.abandon(player, 'Ran out of time');
  }

  private playFor(player: number): boolean {
    const engine = this.engine(this.table.game);
    while (engine.turn(this.state) === player) {
      const move = engine.timeoutMove(this.state);
      if (!move) return false;
      this.play(engine, player, move);
    }
    return true;
  }

  private play(engine: TableEngine, player: number, move: TableMoveRecord): LoggedTableMove {
    this.state = engine.apply(this.state, player, move);
    const { moves } = this.table;
    const result = engine.result(this.state);
    const entry = { index: moves.length, seat: player, move, nextSeat: engine.turn(this.state) };
    this.change({
      moves: [...moves, entry],
      ...this.turnOf(entry.nextSeat),
      ...(result && { status: 'finished', result }),
    });
    return entry;
  }

  /** The turn of a player, from now or from when they can be back. */
  private turnOf(nextSeat: number | null): Pick<GameTable, 'nextSeat' | 'turnStartedAt'> {
    const userId = nextSeat === null ? undefined : this.table.playerUserIds[nextSeat];
    const isCutOff = userId !== undefined && this.cutOff.has(userId);
    const waitMs = isCutOff ? Math.max(0, this.cutOffUntil - performance.now()) : 0;
    this.turnSince = performance.now() + waitMs;
    return { nextSeat, turnStartedAt: new Date(Date.now() + waitMs).toISOString() };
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
    this.table = { ...this.table, ...change, revision: this.table.revision + 1 };
  }
}

const withoutLoser = (reason: string): TableResult => ({ kind: 'abandoned', loser: null, reason });

/** What the rules refuse is told to the player. */
function legally<T>(run: () => T): T {
  try {
    return run();
  } catch (error) {
    throw error instanceof IllegalMove ? badRequest(error.message) : error;
  }
}
