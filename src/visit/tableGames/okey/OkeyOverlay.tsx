import { WandSparkles } from 'lucide-react';
import { useMemo } from 'react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import type { OkeyOverlayProps } from '../okeyOverlayProps';
import { DiscardPlace } from './DiscardPlace';
import { FinishButton } from './FinishButton';
import styles from './OkeyOverlay.module.css';
import { OkeyRack } from './OkeyRack';
import { OkeyResult } from './OkeyResult';
import { hideHands } from './okeyViews';
import { SeatChip } from './SeatChip';
import { Staging } from './Staging';
import { TableCentre } from './TableCentre';
import { TableMelds } from './TableMelds';
import { useOkeyHand } from './useOkeyHand';

/** As they sit: the next player is on the right. */
const SIDES = ['own', 'right', 'far', 'left'] as const;

/** The table of Okey and 101 Okey, over the room. */
export function OkeyOverlay(props: OkeyOverlayProps) {
  const { game, playerIndex, names, people, timer, result } = props;
  const state = useMemo(
    () => (playerIndex === null ? hideHands(props.state) : props.state),
    [props.state, playerIndex],
  );
  const my = useOkeyHand({ ...props, state });
  const { joker, discards, hands, turn } = state;
  const is101 = 'table' in state;
  const isPlayer = playerIndex !== null;
  const isOver = !!result;
  const nameOf = (player: number) => names[player] || `Seat ${player + 1}`;

  const seats = SIDES.map((side, away) => {
    const player = ((playerIndex ?? 0) + away) % SIDES.length;
    const isSelf = player === playerIndex;
    const chip = (
      <SeatChip
        name={nameOf(player)}
        person={people[player]}
        isSelf={isSelf}
        tiles={hands[player]?.length ?? 0}
        hasOpened={is101 && !!state.opened[player]}
        isToMove={player === turn && !isOver}
        timer={timer}
      />
    );
    const place = (
      <DiscardPlace
        player={player}
        name={nameOf(player)}
        discards={discards[player] ?? []}
        joker={joker}
        take={
          isPlayer && side === 'left' ? { enabled: my.canDraw, onTake: () => my.draw('discard') } : undefined
        }
        own={isSelf ? { canPlay: my.canPlay, onDiscard: my.discard } : undefined}
      />
    );
    return { side, chip, place };
  });
  const [own, ...others] = seats;

  const status = !isPlayer
    ? 'Spectating'
    : my.canDraw
      ? 'Draw from the pile or the previous discard'
      : my.canPlay
        ? 'Select a tile to discard'
        : 'Waiting for your turn';

  return (
    <section
      className={cx(
        styles.overlay,
        props.hasPanel && styles.besidePanel,
        is101 && styles.withMelds,
        !isPlayer && styles.onlooker,
      )}
      aria-label={is101 ? '101 Okey' : 'Okey'}
    >
      <div className={styles.table}>
        {others.map(({ side, chip, place }) => (
          <div key={side} className={cx(styles.seat, styles[side])}>
            {chip}
            {place}
          </div>
        ))}
        <div className={styles.centre}>
          <TableCentre state={state} canDraw={my.canDraw} onDraw={() => my.draw('pile')}>
            {own?.place}
          </TableCentre>
        </div>
        {is101 && (
          <div className={styles.melds}>
            <TableMelds
              table={state.table}
              joker={joker}
              selected={my.canPlay ? my.selectedTile : null}
              onLay={my.lay}
            />
          </div>
        )}
      </div>

      <div className={styles.hand}>
        {my.toast && (
          <p className={styles.toast} role="alert">
            {my.toast}
          </p>
        )}
        {my.opening && is101 && isPlayer && !isOver && (
          <Staging
            staged={my.staged}
            opening={my.opening}
            joker={joker}
            hasOpened={!!state.opened[playerIndex]}
            canPlay={my.canPlay}
            canStage={my.selected.some((tile) => !my.staged.flat().includes(tile))}
            onStage={my.stage}
            onUnstage={my.unstage}
            onOpen={my.open}
          />
        )}
        <div className={styles.bar}>
          {own?.chip}
          {result ? (
            <OkeyResult result={result} penalties={is101 ? state.penalties : null} nameOf={nameOf} />
          ) : (
            <p role="status">{status}</p>
          )}
          {isPlayer && !isOver && (
            <>
              <Button data-testid="okey-auto-arrange" onClick={my.arrange}>
                <WandSparkles className="s" aria-hidden />
                Auto-arrange
              </Button>
              {game === 'okey' && (
                <FinishButton finishing={my.finishing} selected={my.selectedTile} onFinish={my.finish} />
              )}
              <Button
                variant="primary"
                data-testid="okey-discard-button"
                disabled={!my.canDiscard(my.selectedTile)}
                onClick={() => my.selectedTile !== null && my.discard(my.selectedTile)}
              >
                Discard
              </Button>
            </>
          )}
        </div>
        {isPlayer && (
          <OkeyRack
            slots={my.slots}
            joker={joker}
            selected={my.selected}
            onPick={my.pick}
            onDrop={my.place}
          />
        )}
      </div>
    </section>
  );
}
