import type { TableReplica } from '@/core/tableGames/tableReplica';
import type { RoomTables } from '@/rooms/session/roomTables';
import { TurnTimer } from '../TurnTimer';
import type { TablePlayer } from '../tablePlayers';
import type { OwnMove } from '../useOwnMove';
import { OkeyOverlay } from './OkeyOverlay';
import type { AnyOkeyState, OkeyGame as OkeyGameId } from './okeyMoves';

interface OkeyGameProps {
  games: RoomTables;
  replica: TableReplica;
  own: OwnMove;
  players: readonly TablePlayer[];
  hasPanel: boolean;
}

/** The flat table of a running or finished tile game. */
export function OkeyGame({ games, replica, own, players, hasPanel }: OkeyGameProps) {
  return (
    <OkeyOverlay
      game={replica.table.game as OkeyGameId}
      state={own.view as AnyOkeyState}
      playerIndex={replica.myPlayerIndex}
      myTurn={own.canMove}
      result={replica.result}
      hasPanel={hasPanel}
      names={players.map(({ name }) => name)}
      people={players.map(({ person }) => person)}
      timer={<TurnTimer games={games} replica={replica} />}
      onMove={own.play}
    />
  );
}
