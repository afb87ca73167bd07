import { useState } from 'react';
import { useGameDetailsStore } from '@/core/activity/gameDetailsStore';
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { GameCard } from '@/core/wire/media';
import { GameIcon } from '@/people/GameIcon';
import { GamePrice } from './GamePrice';
import styles from './GameTile.module.css';

/** A game in the store. */
export function GameTile({ card }: { card: GameCard }) {
  const { appId, name, image, price, discount, free } = card;
  const [broken, setBroken] = useState(false);
  return (
    <button
      type="button"
      className={styles.tile}
      onClick={() => useGameDetailsStore.getState().open(name, appId, image)}
    >
      <span className={styles.art}>
        {image && !broken ? (
          <img
            src={mediaUrl(image)}
            alt=""
            loading="lazy"
            decoding="async"
            draggable={false}
            onError={() => setBroken(true)}
          />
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
