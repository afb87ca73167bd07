import type { ComponentProps } from 'react';
import { decodeTile, HIDDEN_TILE, isOkeyTile, type TileValue } from '@/core/tableGames/okey/tiles';
import { cx } from '@/core/ui/cx';
import styles from './OkeyTile.module.css';
import { startTileDrag } from './tileDrag';
import { tileLabel } from './tileLabel';

interface OkeyTileProps extends ComponentProps<'button'> {
  tile: number;
  joker: TileValue;
  selected?: boolean;
  small?: boolean;
  /** In place of the tile's own name. */
  label?: string;
  'data-testid'?: string;
}

/** One tile. With `onClick` it is a button that can also be dragged. */
export function OkeyTile(props: OkeyTileProps) {
  const { tile, joker, selected, small, label, onClick, onDragStart, ...rest } = props;
  const isHidden = tile === HIDDEN_TILE;
  const isWild = !isHidden && isOkeyTile(tile, joker);
  const { color, number, fakeJoker } = isHidden
    ? { color: 3, number: 0, fakeJoker: false }
    : decodeTile(tile);
  const shared = {
    'aria-label': label ?? tileLabel(tile) + (isWild ? ' (okey)' : ''),
    'data-tile': tile,
    className: cx(
      styles.tile,
      isHidden ? styles.back : fakeJoker ? styles.fake : styles[`ink${color}`],
      isWild && styles.wild,
      selected && styles.selected,
      small && styles.small,
    ),
  };
  const face = !isHidden && <b>{fakeJoker ? '♣' : number}</b>;
  if (!onClick) {
    return (
      <span {...shared} role="img" data-testid={rest['data-testid']}>
        {face}
      </span>
    );
  }
  return (
    <button
      type="button"
      draggable
      aria-pressed={selected}
      {...rest}
      {...shared}
      onClick={onClick}
      onDragStart={(event) => {
        startTileDrag(event, tile);
        onDragStart?.(event);
      }}
    >
      {face}
    </button>
  );
}
