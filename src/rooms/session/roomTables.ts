import { TableReplica } from '@/core/tableGames/tableReplica';
import type { GameTable, TableGameId, TableMoveRecord, TableSpeed } from '@/core/wire/lounge';
import type { RoomLink } from './roomLink';

const OFFLINE = 'Reconnect to the lounge before using the table.';

/** The games on the room's tables. */
export class RoomTables {
  /** By table number. */
  readonly tables = new Map<number, TableReplica>();
  /** The server's clock minus `performance.now()`, which goes on evenly when somebody sets this device's clock. */
  clockOffset = 0;
  private resyncing = false;
  /** As the line was lost: the game goes on, though nothing is known of the tables. */
  private wasPlaying = false;

  constructor(
    private readonly link: RoomLink,
    private readonly userId: string,
    private readonly onTables: () => void,
  ) {
    const { connection } = link;
    connection.on('TableChanged', (table) => this.receiveTable(table));
    connection.on('RoomTables', (tables) => {
      if (link.disposed) return;
      this.wasPlaying = false;
      const listed = new Set(tables.map(({ tableId }) => tableId));
      for (const id of this.tables.keys()) if (!listed.has(id)) this.tables.delete(id);
      for (const table of tables) this.receiveTable(table);
      onTables();
    });
    connection.on('TableMoved', (event) => {
      const replica = this.tables.get(event.tableId);
      if (link.disposed || !replica) return;
      this.setClock(event.serverTime);
      if (replica.receive(event) === 'resync') void this.resyncTables();
      onTables();
    });
  }

  /** The running game that the person plays in. */
  get ownGame(): TableReplica | undefined {
    return [...this.tables.values()].find(
      ({ table, myPlayerIndex }) => table.status === 'playing' && myPlayerIndex !== null,
    );
  }

  get isPlaying(): boolean {
    return !!this.ownGame || (this.wasPlaying && !this.link.connected);
  }

  receiveTable(table: GameTable): void {
    const held = this.tables.get(table.tableId);
    if (this.link.disposed || (held && table.revision < held.table.revision)) return;
    this.setClock(table.serverTime);
    const goesOn =
      held &&
      !held.desynced &&
      held.state !== null &&
      held.table.seed === table.seed &&
      held.table.game === table.game &&
      held.applied === table.moves.length;
    // The state is the same, so the moves need not be played again.
    if (goesOn) held.table = table;
    else this.tables.set(table.tableId, new TableReplica(table, this.userId));
    this.onTables();
  }

  async resyncTables(): Promise<void> {
    if (this.resyncing || !this.link.connected) return;
    this.resyncing = true;
    try {
      for (const table of (await this.link.tell('GetTables')) ?? []) {
        if (this.tables.get(table.tableId)?.desynced) this.tables.delete(table.tableId);
        this.receiveTable(table);
      }
    } finally {
      this.resyncing = false;
    }
  }

  async setupTable(tableId: number, game: TableGameId, speed: TableSpeed, ranked: boolean): Promise<void> {
    const table = await this.link.ask(OFFLINE, 'SetupTable', tableId, game, speed, ranked);
    if (table) this.receiveTable(table);
  }

  async closeTable(tableId: number): Promise<void> {
    await this.link.ask(OFFLINE, 'CloseTable', tableId);
  }

  async resign(tableId: number): Promise<void> {
    await this.link.ask(OFFLINE, 'TableResign', tableId);
  }

  async timeout(tableId: number, appliedMoveCount: number): Promise<void> {
    await this.link.ask(OFFLINE, 'TableTimeout', tableId, appliedMoveCount);
  }

  /** Fails when the rules don't allow the move. It takes effect when the server sends it back. */
  async tableMove(tableId: number, move: TableMoveRecord): Promise<void> {
    const replica = this.tables.get(tableId);
    if (!replica) throw new Error('This table is not running a game.');
    const { expectedIndex, nextSeat, outcome } = replica.prepare(move);
    await this.link.ask(OFFLINE, 'TableMove', tableId, expectedIndex, move, nextSeat, outcome);
  }

  clear(): void {
    this.wasPlaying = this.isPlaying;
    this.tables.clear();
    this.onTables();
  }

  private setClock(serverTime: string): void {
    this.clockOffset = Date.parse(serverTime) - performance.now();
  }
}
