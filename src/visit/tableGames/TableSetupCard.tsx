/*
 * Shows how the last game at a table ended and lets the person choose the next one. The choice
 * lives in the visit store under a key of table and seed, so it outlasts this card, which goes
 * away when the panel is hidden. Until something is chosen, the values come from the last game.
 * Each control writes a whole new choice to the store, and the button hands the current one to
 * onSetUp.
 */
import { Crown } from 'lucide-react';
import { useState } from 'react';
import type { ChessState } from '@/core/tableGames/chess/chess';
import { gameTitle, MOVE_TIME_SECONDS, TABLE_GAME_ORDER } from '@/core/tableGames/tableGames';
import type { TableReplica } from '@/core/tableGames/tableReplica';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { moveByArrows } from '@/core/ui/moveByArrows';
import { Segmented } from '@/core/ui/Segmented';
import { SwitchLine } from '@/core/ui/SwitchLine';
import type { TableGameId, TableSpeed } from '@/core/wire/lounge';
import { useVisitStore } from '../visitStore';
import { ChessMoves } from './ChessMoves';
import { PlayerFace } from './PlayerFace';
import { TableGameIcon } from './TableGameIcon';
import styles from './TableSetupCard.module.css';
import type { TablePlayer } from './tablePlayers';
import { tableResultSummary } from './tableResultSummary';

/**
 * Also the order in which the choices stand in the control.
 */
const SPEEDS: { value: TableSpeed; label: string }[] = [
  { value: 'fast', label: 'Fast' },
  { value: 'normal', label: 'Normal' },
  { value: 'slow', label: 'Slow' },
];

/** As the last game was played: a rematch has the same time. */
const speedOf = ({ table }: TableReplica): TableSpeed =>
  SPEEDS.find(({ value }) => MOVE_TIME_SECONDS[value] === table.moveSeconds)?.value ?? 'normal';

interface TableSetupCardProps {
  replica: TableReplica;
  players: readonly TablePlayer[];
  onSetUp: (game: TableGameId, speed: TableSpeed, ranked: boolean) => Promise<boolean>;
}

/** How the last game ended, and the choice of the next. */
export function TableSetupCard({ replica, players, onSetUp }: TableSetupCardProps) {
  const { tableId, seed, game: lastGame, ranked: wasRanked } = replica.table;
  // Ties a choice to one table and one game: table 2 with seed 81 gives "2 81". After a new seed
  // or at another table the key differs, and the old choice no longer counts.
  const key = `${tableId} ${seed}`;
  // Returns the stored object itself or null, never a fresh object, so a change elsewhere in the
  // store causes no render here.
  const chosen = useVisitStore(({ nextGame }) => (nextGame?.key === key ? nextGame : null));
  // A table without a last game starts with chess. A move time that matches none of the speeds
  // counts as normal.
  const next = chosen ?? { game: lastGame ?? 'chess', speed: speedOf(replica), ranked: wasRanked };
  const { game, speed, ranked } = next;
  // The change goes over the full current choice: picking fast while chess at normal speed is
  // shown stores chess, fast and the same ranked setting. From then on the stored values win over
  // those of the last game.
  const choose = (change: Partial<typeof next>) =>
    useVisitStore.setState({ nextGame: { ...next, ...change, key } });
  const [isBusy, setBusy] = useState(false);

  async function setUp() {
    setBusy(true);
    // The boolean answer isn't needed here, since the panel around this card shows the error of
    // the actions.
    await onSetUp(game, speed, ranked);
    setBusy(false);
  }
  return (
    <>
      <TableStatus replica={replica} players={players} game={game} />
      {replica.table.game === 'chess' && replica.view !== null && (
        <ChessMoves history={(replica.view as ChessState).history} />
      )}
      <h3 className={styles.heading}>Game</h3>
      <GameChoice game={game} onChange={(id) => choose({ game: id })} />
      <h3 className={styles.heading}>
        Move time <span className="num">{MOVE_TIME_SECONDS[speed]} s per turn</span>
      </h3>
      <Segmented
        label="Move time"
        fill
        options={SPEEDS}
        value={speed}
        onChange={(value) => choose({ speed: value })}
      />
      <div data-testid="ranked-toggle">
        <SwitchLine
          className={styles.ranked}
          label="Ranked"
          on={ranked}
          onChange={(on) => choose({ ranked: on })}
        >
          <span className="grow">
            <b>Ranked</b>
            <small>The result changes your league and leaderboard place.</small>
          </span>
        </SwitchLine>
      </div>
      <Button
        variant="primary"
        wide
        busy={isBusy}
        className={styles.start}
        data-testid="setup-table"
        onClick={() => void setUp()}
      >
        Set up table
      </Button>
    </>
  );
}

/**
 * The picture follows the game chosen for next time, while title and detail tell of the last one.
 * Choosing another game therefore changes the icon but not the result.
 */
function TableStatus({
  replica,
  players,
  game,
}: Omit<TableSetupCardProps, 'onSetUp'> & { game: TableGameId }) {
  const wasPlayed = replica.table.playerUserIds.length > 0;
  // The player's index may have no entry in the list; the text then says "Player" instead of
  // failing.
  const nameOf = (player: number) => players[player]?.name ?? 'Player';
  const summary = tableResultSummary(replica.result, nameOf, wasPlayed);
  const { title, detail, winner } = summary ?? {
    title: 'The table is free',
    detail: 'Pick a game and set up the table',
  };
  // Compared with undefined because 0 is a valid winner: the first player.
  return (
    <div className={cx(styles.status, summary && styles.result)} data-testid="table-status">
      {winner === undefined ? (
        <span className={styles.felt}>
          <TableGameIcon game={game} />
        </span>
      ) : (
        <span className={styles.winner}>
          <Crown aria-hidden />
          <PlayerFace player={players[winner]} size={56} />
        </span>
      )}
      <b>{title}</b>
      <p>{detail}</p>
    </div>
  );
}

function GameChoice({ game, onChange }: { game: TableGameId; onChange: (game: TableGameId) => void }) {
  // Only the chosen game can be reached by Tab, as in a native radio group. The arrows find the
  // next button, and clicking it makes moving and choosing one step.
  return (
    <div
      className={styles.games}
      role="radiogroup"
      aria-label="Game"
      onKeyDown={(event) => moveByArrows(event, '[role="radio"]', 'grid')?.click()}
    >
      {TABLE_GAME_ORDER.map((id) => (
        // biome-ignore lint/a11y/useSemanticElements: a native radio cannot hold the picture
        <button
          key={id}
          type="button"
          role="radio"
          aria-checked={id === game}
          tabIndex={id === game ? 0 : -1}
          data-testid={`game-option-${id}`}
          onClick={() => onChange(id)}
        >
          <TableGameIcon game={id} />
          <span>{gameTitle(id)}</span>
        </button>
      ))}
    </div>
  );
}
