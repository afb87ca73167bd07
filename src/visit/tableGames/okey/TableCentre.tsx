/*
 * Draws the middle of the table: the indicator, the value that is wild, and a button for the draw
 * pile, followed by whatever children the caller passes. It keeps no state of its own; the joker
 * goes along to each tile drawn here, and a click on the pile goes straight to onDraw.
 */
import type { ReactNode } from 'react';
import { HIDDEN_TILE, TILE_COLORS, valueKey } from '@/core/tableGames/okey/tiles';
import { cx } from '@/core/ui/cx';
import { OkeyTile } from './OkeyTile';
import type { AnyOkeyState } from './okeyMoves';
import styles from './TableCentre.module.css';

interface TableCentreProps {
  state: AnyOkeyState;
  canDraw: boolean;
  onDraw(): void;
  /** The player's own place for discards. */
  children?: ReactNode;
}

/** The indicator, what it makes wild, and the tiles to draw from. */
export function TableCentre({ state, canDraw, onDraw, children }: TableCentreProps) {
  const { indicator, joker, pile } = state;
  // Sets both the stack and the button: one back shows from 1 tile, two from 15, three from 30, so
  // 20 left shows two. At 0 the button is disabled even if canDraw holds.
  const left = pile.length;
  return (
    <div className={styles.centre}>
      <figure>
        <figcaption>Indicator</figcaption>
        <OkeyTile tile={indicator} joker={joker} />
      </figure>
      <figure>
        <figcaption>Okey</figcaption>
        <OkeyTile
          tile={valueKey(joker)}
          joker={joker}
          label={`okey is ${TILE_COLORS[joker.color]} ${joker.number}`}
        />
      </figure>
      <button
        type="button"
        data-testid="okey-draw-pile"
        className={cx(styles.pile, !left ? styles.empty : canDraw && styles.free)}
        aria-label={`draw from pile, ${left} left`}
        disabled={!canDraw || !left}
        onClick={onDraw}
      >
        {[1, 15, 30].map(
          (least) => left >= least && <OkeyTile key={least} tile={HIDDEN_TILE} joker={joker} />,
        )}
        <b className="num">{left}</b>
      </button>
      {children}
    </div>
  );
}
