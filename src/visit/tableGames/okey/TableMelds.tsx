/*
 * Shows the melds on the table and reports where a tile is to be laid, by drop or by click. Both
 * ways end in onLay with the meld's index, the tile to lay and, where there is one, the tile
 * pointed at; what that means as a move is left to the caller.
 */
import type { TileValue } from '@/core/tableGames/okey/tiles';
import { cx } from '@/core/ui/cx';
import { OkeyTile } from './OkeyTile';
import styles from './TableMelds.module.css';
import { useTileDrop } from './tileDrag';

interface TableMeldsProps {
  table: readonly (readonly number[])[];
  joker: TileValue;
  /** The tile that a click on a meld lays there. */
  selected: number | null;
  /** `onTile` is the meld's tile that was pointed at. */
  onLay(meld: number, tile: number, onTile?: number): void;
}

export function TableMelds({ table, joker, selected, onLay }: TableMeldsProps) {
  return (
    <section aria-label="table melds" className={cx(styles.melds, table.length > 5 && styles.many)}>
      {!table.length && <small>No melds on the table yet</small>}
      {table.map((meld, place) => (
        <Meld key={place} place={place} meld={meld} joker={joker} selected={selected} onLay={onLay} />
      ))}
    </section>
  );
}

interface MeldProps extends Omit<TableMeldsProps, 'table'> {
  place: number;
  meld: readonly number[];
}

function Meld({ place, meld, joker, selected, onLay }: MeldProps) {
  const { isOver, handlers } = useTileDrop((tile, { target }) => {
    // The drop handlers sit on the whole meld, so the tile under the pointer is looked up from the
    // event's target. A drop beside the tiles finds none and passes undefined. The test is on the
    // element, not on its number, so tile 0 still counts.
    const under = target instanceof Element && target.closest<HTMLElement>('[data-tile]');
    onLay(place, tile, under ? Number(under.dataset.tile) : undefined);
  });
  return (
    <div
      className={cx(styles.meld, isOver && styles.over)}
      data-testid={`okey-table-meld-${place}`}
      {...handlers}
    >
      {meld.map((tile) => (
        <OkeyTile
          key={tile}
          small
          tile={tile}
          joker={joker}
          draggable={false}
          onClick={selected === null ? undefined : () => onLay(place, selected, tile)}
        />
      ))}
    </div>
  );
}
