/*
 * Draws a store game as a button with its art, name and price. A press hands name, app id and
 * image to the details store, which is read only at that moment, so opening a game doesn't render
 * every tile again.
 */
import { useGameDetailsStore } from '@/core/activity/gameDetailsStore';
import { usePicture } from '@/core/ui/hooks/usePicture';
import type { GameCard } from '@/core/wire/media';
import { GameIcon } from '@/people/GameIcon';
import { GamePrice } from './GamePrice';
import styles from './GameTile.module.css';

/** A game in the store. */
export function GameTile({ card }: { card: GameCard }) {
  const { appId, name, image, price, discount, free } = card;
  // Without a usable picture the game's icon takes its place; otherwise the result is spread onto
  // the image as its attributes.
  const picture = usePicture(image);
  return (
    <button
      type="button"
      className={styles.tile}
      onClick={() => useGameDetailsStore.getState().open(name, appId, image)}
    >
      <span className={styles.art}>
        {picture ? (
          <img {...picture} alt="" loading="lazy" decoding="async" draggable={false} />
        ) : (
          <GameIcon game={name} size={48} />
        )}
      </span>
      <b className="cut" title={name}>
        {name}
      </b>
      <GamePrice price={price} discount={discount} free={free} />
    </button>
  );
}
