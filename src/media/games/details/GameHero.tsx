/*
 * Draws the head of the details sheet from three sources that fill in for each other: the store's
 * answer, the picture the opener had, and the art known by name. It works before the store has
 * answered, showing the name and picture at hand and adding the badges later.
 */
import { Play } from 'lucide-react';
import { type CSSProperties, useState } from 'react';
import { gameArtFor } from '@/core/activity/gameArt';
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { GameStoreDetails } from '@/core/wire/media';
import { GameIcon } from '@/people/GameIcon';
import { GamePrice } from '../GamePrice';
import styles from './GameHero.module.css';

interface GameHeroProps {
  game: string;
  /**
   * Null while there is no store answer to show; the badges are left out then.
   */
  store: GameStoreDetails | null;
  openedImage: string | null;
  /** Missing for games without a trailer. */
  onTrailer?: () => void;
}

/** The game's picture over its own light, with its name and what it costs. */
export function GameHero({ game, store, openedImage, onTrailer }: GameHeroProps) {
  const art = gameArtFor(game);
  // Set by the picture in the capsule when it can't be loaded. The glow uses the same address, so
  // both go at once and the icon takes the capsule.
  const [hasFailed, setHasFailed] = useState(false);
  // The store's picture is preferred, then the opener's, then the art's. An empty string counts as
  // missing at each step.
  const image = store?.headerImage || openedImage || art.image;
  const src = image && !hasFailed ? mediaUrl(image) : undefined;
  // The art's colour reaches the stylesheet as the custom property --c. The cast is needed because
  // CSSProperties does not know such names.
  return (
    <header className={`on-picture ${styles.hero}`} style={{ '--c': art.color } as CSSProperties}>
      {src && <img className={styles.glow} src={src} alt="" aria-hidden />}
      <span className={styles.capsule}>
        {src ? (
          <img src={src} alt="" draggable={false} onError={() => setHasFailed(true)} />
        ) : (
          <GameIcon game={game} size={72} />
        )}
      </span>
      <div className={styles.words}>
        <h2>{store?.name || game}</h2>
        <div className={styles.badges}>
          {store && (
            <>
              {store.isFree ? (
                <span className={`pill ${styles.free}`}>Free to play</span>
              ) : (
                store.price && <GamePrice price={store.price} discount={store.discount} />
              )}
              {store.metacritic !== null && (
                <span className="pill num" title="Metacritic score">
                  Metacritic {store.metacritic}
                </span>
              )}
              {store.comingSoon && <span className="pill">Coming soon</span>}
            </>
          )}
        </div>
        {onTrailer && (
          <button type="button" className={`btn ${styles.trailer}`} onClick={onTrailer}>
            <Play className="s" aria-hidden />
            Watch trailer
          </button>
        )}
      </div>
    </header>
  );
}
