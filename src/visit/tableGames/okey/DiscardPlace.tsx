import type { TileValue } from '@/core/tableGames/okey/tiles';
import { cx } from '@/core/ui/cx';
import styles from './DiscardPlace.module.css';
import { OkeyTile } from './OkeyTile';
import { useTileDrop } from './tileDrag';
import { tileLabel } from './tileLabel';

interface DiscardPlaceProps {
  player: number;
  name: string;
  discards: readonly number[];
  joker: TileValue;
  /** Present where the player here may take from, in time. */
  take?: { enabled: boolean; onTake(): void };
  /** Present at the player's own place. */
  own?: { canPlay: boolean; onDiscard(tile: number): void };
}

/** Where a player lays off tiles, with the newest on top. */
export function DiscardPlace({ player, name, discards, joker, take, own }: DiscardPlaceProps) {
  const { isOver, handlers } = useTileDrop((tile) => own?.onDiscard(tile));
  const top = discards.at(-1);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would name it as part of a form
    <div
      role="group"
      aria-label={`Discards of ${name}`}
      data-testid={`okey-discard-${player}`}
      className={cx(
        styles.place,
        !!take?.enabled && top !== undefined && styles.free,
        isOver && styles.over,
        discards.length > 1 && styles.many,
      )}
      {...(own && handlers)}
    >
      {top === undefined ? (
        <small>{own?.canPlay ? 'drop to discard' : 'empty'}</small>
      ) : take ? (
        <button
          key={top}
          type="button"
          className={styles.take}
          aria-label={`take ${tileLabel(top)} from discard`}
          disabled={!take.enabled}
          onClick={take.onTake}
        >
          <OkeyTile tile={top} joker={joker} />
        </button>
      ) : (
        <OkeyTile key={top} tile={top} joker={joker} />
      )}
    </div>
  );
}
