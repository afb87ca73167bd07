import type { TileValue } from '@/core/tableGames/okey/tiles';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { OkeyTile } from './OkeyTile';
import styles from './Staging.module.css';
import type { StagedOpening } from './stagedMelds';

interface StagingProps {
  staged: readonly (readonly number[])[];
  opening: StagedOpening;
  joker: TileValue;
  hasOpened: boolean;
  canPlay: boolean;
  canStage: boolean;
  onStage(): void;
  onUnstage(tile: number): void;
  onOpen(): void;
}

/** Where a player puts melds together before they are laid on the table. */
export function Staging({ staged, opening, joker, hasOpened, canPlay, canStage, ...on }: StagingProps) {
  const { ordered, points, pairs, move, reason } = opening;
  return (
    <div className={styles.staging}>
      <Button size="s" disabled={!canStage} onClick={on.onStage}>
        Stage selected
      </Button>
      <div className={styles.groups}>
        {staged.map((group, place) => (
          <span
            key={group[0]}
            className={cx(styles.group, !ordered[place] && styles.bad)}
            title={ordered[place] ? undefined : 'Not a meld'}
          >
            {(ordered[place] ?? group).map((tile) => (
              <OkeyTile key={tile} small tile={tile} joker={joker} onClick={() => on.onUnstage(tile)} />
            ))}
          </span>
        ))}
      </div>
      <p className="num">
        {points} / 101 pts or {pairs} / 5 pairs{staged.length > 0 && reason && ` - ${reason}`}
      </p>
      <Button
        size="s"
        variant={canPlay && move ? 'primary' : 'plain'}
        data-testid="okey-open-button"
        disabled={!canPlay || !move}
        onClick={on.onOpen}
      >
        {hasOpened ? 'Lay melds' : 'Open'}
      </Button>
    </div>
  );
}
