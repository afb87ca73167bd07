import type {
  GameTable,
  LoggedTableMove,
  TableMoved,
  TableMoveRecord,
  TableResult,
} from '@/core/wire/lounge';
import { readMove, type TableEngine } from './tableEngine';
import { engineForGame } from './tableGames';

/** The arguments of `TableMove`, after the table's number. */
export interface PreparedMove {
  expectedIndex: number;
  move: TableMoveRecord;
  nextSeat: number | null;
  outcome: TableResult | null;
}

const hasGame = ({ status }: GameTable): boolean => status === 'playing' || status === 'finished';

/** One table's game, replayed here from its seed and its moves. */
export class TableReplica {
  readonly engine: TableEngine | undefined;
  readonly myPlayerIndex: number | null;
  state: unknown = null;
  /** How many moves of the log are in `state`. */
  applied = 0;
  /** The log could not be followed: only a fresh replica helps. */
  desynced = false;
  #seen: { state: unknown; view: unknown } | null = null;

  constructor(
    public table: GameTable,
    readonly userId: string,
  ) {
    this.engine = engineForGame(table.game);
    const me = table.playerUserIds.findIndex((id) => id.toLowerCase() === userId.toLowerCase());
    this.myPlayerIndex = me < 0 ? null : me;
    if (!table.game || !hasGame(table)) return;
    try {
      if (!this.engine) throw new Error('Unknown game.');
      this.state = this.engine.init({ seed: table.seed, players: table.players });
      for (const entry of table.moves) this.step(entry);
    } catch {
      this.desynced = true;
    }
  }

  get turn(): number | null {
    if (this.table.status !== 'playing' || this.state === null || this.desynced) return null;
    return this.engine?.turn(this.state) ?? null;
  }

  get myTurn(): boolean {
    return this.turn !== null && this.turn === this.myPlayerIndex;
  }

  /** What the player here may see; onlookers get the whole state. The same object until the state changes. */
  get view(): unknown {
    if (this.state === null || !this.engine) return null;
    const { state, engine, myPlayerIndex } = this;
    if (this.#seen?.state !== state) {
      this.#seen = { state, view: myPlayerIndex === null ? state : engine.view(state, myPlayerIndex) };
    }
    return this.#seen?.view;
  }

  get result(): TableResult | null {
    return this.table.result ?? (this.state === null ? null : (this.engine?.result(this.state) ?? null));
  }

  step({ index, seat, move, nextSeat }: LoggedTableMove): void {
    if (index !== this.applied) throw new Error('Move log gap.');
    if (!this.engine) throw new Error('Unknown game.');
    const state = this.engine.apply(this.state, seat, readMove(this.engine, move));
    if (this.engine.turn(state) !== (nextSeat ?? null)) throw new Error('Turn mismatch.');
    this.state = state;
    this.applied++;
  }

  /** Takes a move from the server. "resync" asks for the whole table anew. */
  receive(event: TableMoved): 'ok' | 'stale' | 'resync' {
    if (this.desynced || this.state === null) return 'resync';
    const { index, seat, move, nextSeat, serverTime } = event;
    if (index < this.applied) return 'stale';
    try {
      this.step(event);
    } catch {
      this.desynced = true;
      return 'resync';
    }
    // Who has won is told by the rules, never by what somebody sent along.
    const outcome = this.engine?.result(this.state) ?? null;
    this.table = {
      ...this.table,
      moves: [...this.table.moves, { index, seat, move, nextSeat }],
      nextSeat,
      turnStartedAt: serverTime,
      result: outcome ?? this.table.result,
      status: outcome ? 'finished' : this.table.status,
    };
    return 'ok';
  }

  /** Tries a move of the player here; nothing changes until the server sends it back. */
  prepare(move: TableMoveRecord): PreparedMove {
    const { engine, myPlayerIndex } = this;
    if (!engine || myPlayerIndex === null || !this.myTurn) throw new Error('It is not your turn.');
    const next = engine.apply(this.state, myPlayerIndex, move);
    return { expectedIndex: this.applied, move, nextSeat: engine.turn(next), outcome: engine.result(next) };
  }

  /** When the turn ends, in milliseconds of the server's clock. */
  deadline(): number | null {
    const { turnStartedAt, moveSeconds } = this.table;
    return turnStartedAt ? Date.parse(turnStartedAt) + moveSeconds * 1000 : null;
  }
}
