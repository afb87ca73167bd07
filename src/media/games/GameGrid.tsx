/*
 * Lays out game tiles, and placeholders in the same grid for the time before they arrive. Tiles
 * are keyed by app id, so a list should hold a game only once.
 */
import type { GameCard } from '@/core/wire/media';
import styles from './GameGrid.module.css';
import { GameTile } from './GameTile';

export function GameGrid({ cards }: { cards: readonly GameCard[] }) {
  return (
    <div className={styles.grid}>
      {cards.map((card) => (
        <GameTile key={card.appId} card={card} />
      ))}
    </div>
  );
}

/** The shape of tiles that are on their way. */
export function GameBones({ count }: { count: number }) {
  // Hidden from screen readers, so the caller has to say in words that something is loading.
  return (
    <div className={styles.grid} aria-hidden>
      {Array.from({ length: count }, (_, index) => (
        <span key={index} className={styles.bones}>
          <span className="bone" />
          <span className="bone" />
          <span className="bone" />
        </span>
      ))}
    </div>
  );
}
