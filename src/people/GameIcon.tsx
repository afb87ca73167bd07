/*
 * Shows the picture of a game, or a controller glyph while there is none to show. What is known of
 * the game is read from gameArtFor on each render, and useGameArt supplies the function that looks
 * it up again. Pictures that fail to load are remembered in state and handed to repairGameArt.
 */
import { Gamepad2 } from 'lucide-react';
import { type CSSProperties, useEffect, useRef, useState } from 'react';
import { gameArtFor, repairGameArt } from '@/core/activity/gameArt';
import { cx } from '@/core/ui/cx';
import { mediaUrl } from '@/core/ui/mediaUrl';
import styles from './GameIcon.module.css';
import { useGameArt } from './useGameArt';

const LOOK_AGAIN_MS = 60_000;
const GLYPH_SHARE = 0.56;

interface GameIconProps {
  game: string;
  /** Side length in px. */
  size?: number;
  /** Looks nothing up, so that the server never learns the name. */
  localOnly?: boolean;
}

/** A game's picture, or a glyph on its colour. The name itself stands beside it. */
export function GameIcon(props: GameIconProps) {
  // Another game or another `localOnly` gets a fresh component, so failed pictures and the time of
  // the last look are not carried over.
  return <GameIconImage key={`${props.localOnly} ${props.game}`} {...props} />;
}

function GameIconImage({ game, size = 32, localOnly }: GameIconProps) {
  const look = useGameArt(game, localOnly);
  const lookedAt = useRef(Date.now());
  const [failed, setFailed] = useState<readonly string[]>([]);

  useEffect(() => {
    if (localOnly) return;
    const lookAgain = () => {
      // Counted from mounting at first: a focus after 59 seconds does nothing, one after 60
      // forgets the failures and looks again.
      if (Date.now() - lookedAt.current < LOOK_AGAIN_MS) return;
      lookedAt.current = Date.now();
      setFailed([]);
      void look();
    };
    window.addEventListener('focus', lookAgain);
    return () => window.removeEventListener('focus', lookAgain);
  }, [localOnly, look]);

  async function repair(image: string) {
    // Noted before the wait, so that the glyph takes the place of the broken picture at once.
    setFailed((images) => [...images, image]);
    if (await repairGameArt(game, image)) void look();
  }

  const { color, image, fit } = gameArtFor(game);
  const style = { '--s': `${size}px`, '--c': color } as CSSProperties;
  return (
    <span className={cx(styles.icon, fit === 'contain' && styles.contain)} aria-hidden style={style}>
      {image && !localOnly && !failed.includes(image) ? (
        <img src={mediaUrl(image)} alt="" draggable={false} onError={() => repair(image)} />
      ) : (
        <Gamepad2 size={Math.round(size * GLYPH_SHARE)} />
      )}
    </span>
  );
}
